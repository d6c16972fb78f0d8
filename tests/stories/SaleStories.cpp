/*
 * Buys things in windows and level panels and compares three values: the text on the button, the
 * price named in the store's question, and what the player has afterwards. `SaleStory` answers the
 * store's questions and notes the price in `charged`; `MeetNextPlayer` ends each round, so that
 * the next begins with a new player. The stories are driven by tables, with one purchase or one
 * chain of purchases to a row. `SlowStore` holds its prices back until a story resolves `IsReady`.
 */
#include "stories/LevelWindowStory.h"

#include "config/items/Item.h"
#include "engine/device/SimulatedStore.h"
#include "events/passes/GlobalPasses.h"
#include "foundation/Format.h"
#include "gameplay/level/UserLevelData.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "offers/bank/UserBank.h"
#include "profile/UserState.h"
#include "ui/windows/reward/TextRewardWindow.h"

// What a window shows is what is charged for, and what the player has afterwards.

namespace {
/// Of a country with another currency.
class SlowStore : public SimulatedStore {
public:
    // Suspends until the story resolves `IsReady`; until then no position has been described and
    // no price is known. A position of tier 4 is then described as "4,49 €", and only after that
    // does the simulated store itself start.
    Promise<> Start() override {
        co_await IsReady;
        for (const auto& [id, position] : Game::User->Bank->All)
            Describe({.id = position->ProductId(),
                      .available = true,
                      .priceText = Format("{},49 €", position->Tier)});
        co_await SimulatedStore::Start();
    }
    const Promise<> IsReady = Promise<>::Pending();
};

class SaleStory : public LevelWindowStory {
protected:
    void StartInMenu() {
        hand.Start();
        // Each question gets the default answer at once, so purchases go through without a wait.
        // For "buy" the second detail is kept as the price; `at` throws if the question has fewer
        // than two.
        Simulation::SetPerson([this](const Simulation::Question& question) {
            if (question.kind == "buy") charged = question.details.at(1);
            return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer());
        });
        hand.ReachMenu();
    }
    /// Whose purchases are over.
    void MeetNextPlayer() {
        // Has to come before `Quit`, because the positions are read from the running game. A
        // purchase that is still open would otherwise reach into the next player's round.
        hand.WaitUntil("the end of all purchases", [] {
            return std::ranges::none_of(Game::User->Bank->All, [](const auto& entry) {
                return SimulatedStore::IsOpen(entry.second->ProductId());
            });
        });
        hand.Quit();
        hand.ForgetAllButServer();
    }

    std::string charged; ///< the price that the store has named last
};
} // namespace

TEST_F(SaleStory, MovesThatComeWithSomethingElseAreAsManyAsItsPanelShows) {
    const struct {
        const char* panel;
        std::vector<std::string> taps; ///< the last one pays
    } ways[] = {{"CafePassPanel", {"CafePassPanel/BuyButton"}},
                {"CafePassPanel", {"CafePassPanel/InfoButton", "BuyCafePassWindow/BuyButton"}},
                {"FirstAidPanel", {"FirstAidPanel/BuyButton"}},
                {"SmallFirstAid", {"SmallFirstAid/BuyButton"}}};
    // Three cases by four ways make twelve purchases. In level 32 the number depends on the tries
    // lost before: 5 of them bring 7 moves, none brings 5.
    for (const auto& [level, lostBefore, moves] : {std::tuple{32, 5, 7}, {32, 0, 5}, {38, 2, 36}})
        for (const auto& [panel, taps] : ways) {
            SCOPED_TRACE(Format("{} by {} in level {}", moves, taps.back(), level));
            hand.SkipTo(level);
            StartInMenu();
            // Gives the difference, so the player has exactly 100 coins whatever the start
            // brought: 70 are added to 30, and 150 are taken from 250.
            hand.Give(Item::MONEY1, 100 - Count(Item::MONEY1));
            if (taps.front().starts_with("CafePass"))
                GlobalPasses::CurrentCafe()->StartEvent();
            else
                hand.Offer("fa");
            hand.EnterLevel();
            // Set between entering the level and running out of moves, because the panels that
            // then appear show a number that depends on it.
            Attempt().UserLevel->TryAgainSeenCount = lostBefore;
            OutOfMoves();
            EXPECT_EQ(hand.TextOf(Format("{}/MovesCount", panel)), Format("+{}", moves));
            // With one tap the panel's own button pays. With two, the first only opens the window
            // whose button pays.
            if (taps.size() > 1) hand.Tap(taps.front());
            hand.WaitUntil("the price", [&] { return Hand::CanTap(taps.back()); });
            // Read before the tap, while the button still shows what the player agrees to.
            const std::string price = hand.TextOf(taps.back());
            hand.Tap(taps.back());
            hand.WaitUntil("the moves", [] { return Attempt().Moves > 0; });
            EXPECT_EQ(Attempt().Moves, moves);
            EXPECT_EQ(charged, price);
            MeetNextPlayer();
        }
}

TEST_F(SaleStory, WhoIsShortOfCoinsForSpoonsGetsAsManyAsWereShownBefore) {
    for (const auto& [state, spoons] : {std::pair{"fan", 4}, {"lost_guest", 4}}) {
        SCOPED_TRACE(state);
        hand.SkipTo(25);
        StartInMenu();
        // The state is written both to the provider's data and to the live user, so that the two
        // agree.
        Game::ServiceProvider->Data()->GetUserStateData().State = Game::User->StateData->State = state;
        // Giving the negative count empties the purse, and the next line does the same for the
        // spoons. The sums at the end can therefore be exact.
        hand.Give(Item::MONEY1, -Count(Item::MONEY1));
        hand.Give(Item::BOOST_CHIP_REMOVE, -Count(Item::BOOST_CHIP_REMOVE));
        hand.EnterLevel();
        // The first pass finds no coins, so the tap on the price leads to the coin packs, where
        // the fifth is bought. The second pass can pay and leaves the loop. Both must show the
        // same number of spoons and the same price of 180.
        for (const bool hasCoins : {false, true}) {
            hand.Tap("Boost1");
            hand.WaitUntil("the price", [] { return Hand::CanTap("BuyBoostWindow/BtnBuy"); });
            EXPECT_EQ(hand.TextOf("BuyBoostWindow/BoostCount"), Format("x{}", spoons));
            EXPECT_EQ(hand.TextOf("BuyBoostWindow/BtnBuy"), "180");
            hand.Tap("BuyBoostWindow/BtnBuy");
            if (hasCoins) break;
            hand.Tap("Pack5/BtnBuy");
            const Ref<TextRewardWindow> coins = hand.WaitFor<TextRewardWindow>();
            while (coins) hand.TapAt(), hand.Wait(0.3);
        }
        hand.Wait(1);
        // The pack brought 500 coins and the spoons cost 180, which leaves 320.
        EXPECT_EQ(Saved(Item::MONEY1), 500 - 180);
        EXPECT_EQ(Saved(Item::BOOST_CHIP_REMOVE), spoons);
        MeetNextPlayer();
    }
}

TEST_F(SaleStory, WhoLooksWhileTheStoreIsStartingReadsWhatItWillCharge) {
    const struct {
        const char* offer;
        std::vector<const char*> taps; ///< the last one pays
        std::string_view goods;
    } windows[] = {
        {"to", {"OfferTeamHUDIcon/Button", "Pack1/BtnBuy"}, Item::MONEY1},
        {"noads", {"OfferNoAdvHUDIcon/Button", "BtnWithReward"}, Item::MONEY1},
        {"pb2", {"OfferMoneyBoxHUDIcon/Button", "BuyBtn"}, Item::MONEY1},
        {"", {"PassCafeIcon/Button", "ActivatePassBtn", "BuyCafePassWindow/BuyButton"}, Item::GOLDEN_NAME},
        {"", {"CafePassPanel/BuyButton"}, Item::GOLDEN_NAME},
        {"fa", {"FirstAidPanel/BuyButton"}, Item::MONEY1},
        {"fa", {"SmallFirstAid/BuyButton"}, Item::MONEY1},
    };
    for (const auto& [offer, taps, goods] : windows) {
        SCOPED_TRACE(taps.back());
        hand.SkipTo(33);
        const auto store = Make<SlowStore>();
        // Must be in place before `StartInMenu`, since the game starts with the store it finds
        // here.
        OutsideServices::All().store = store;
        StartInMenu();
        // An empty offer stands for the café pass, which is started as an event instead.
        if (*offer)
            hand.Offer(offer);
        else
            GlobalPasses::CurrentCafe()->StartEvent();
        if (std::string_view(offer) == "pb2") hand.PlayLevel();
        // A first button that ends in "Icon/Button" is tapped in the menu. The other rows need a
        // level without moves, and a player without coins.
        if (!std::string_view(taps.front()).ends_with("Icon/Button")) {
            hand.Give(Item::MONEY1, -Count(Item::MONEY1));
            hand.EnterLevel();
            OutOfMoves();
        }
        for (const char* button : taps) {
            hand.WaitUntil(button, [&] { return Hand::CanTap(button); });
            // Compares pointers, not texts. The last element is the same pointer as `taps.back()`,
            // so it is waited for but not tapped yet.
            if (button != taps.back()) hand.Tap(button);
        }
        // The store hasn't named a price yet, so the button shows a placeholder. Resolving
        // `IsReady` must replace it in the window that is already open.
        EXPECT_EQ(hand.TextOf(taps.back()), "…");
        store->IsReady.Resolve();
        hand.WaitUntil("the price", [&] { return Hand::TextOf(taps.back()).ends_with("€"); });
        const std::string price = hand.TextOf(taps.back());
        const int before = Saved(goods);
        hand.Tap(taps.back());
        hand.WaitUntil("the goods", [&] { return Saved(goods) > before; });
        EXPECT_EQ(charged, price);
        MeetNextPlayer();
    }
}
