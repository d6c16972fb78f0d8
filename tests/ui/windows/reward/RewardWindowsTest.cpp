/*
 * Opens reward windows, taps through them and compares the counters on screen with the profile.
 * The rewards are mostly in the profile before a window opens, while the counter must keep its old
 * number until the reward flies to it. Tests therefore open a window, let time run or hammer its
 * buttons, and end with a check that nothing is left over: no lock, no window, no flying item, no
 * wrong counter. A second fixture adds a fake advert network, whose adverts end only when the test
 * says so, to cover doubled rewards and the bonus chest.
 */
#include "config/collections/StaticCardCollection.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/core/LogRecorder.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"
#include "events/IconData.h"
#include "net/operations/BankOperations.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/HiddenRewards.h"
#include "ui/MenuTest.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/windows/menu/cards/CardCollectionView.h"
#include "ui/windows/menu/cards/TokenDoubleItemCountView.h"
#include "ui/windows/reward/CardCollectionGetRewardWindow.h"
#include "ui/windows/reward/CardRewardWindow.h"
#include "ui/windows/reward/ChestRewardWindow.h"
#include "ui/windows/reward/ObjectRewardWindow.h"
#include "ui/windows/reward/PassRewardWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/reward/YouGotWindow.h"

namespace {
using Rewards = std::vector<ItemCount>;
constexpr int Tnt = 11, QuarterOfLives = 33, HourOfLives = 34, NoAds = 91, Token = 94, Owl = 106, Card = 201,
              ThreeStarCard = 209;

struct CafePass final : IconData {
    std::string Type() const override { return "cafe"; }
    bool NeedWindowShow() const override { return false; }
    void OnIconClick(const LogParams&) override {}
};

// One common signature for all openers lets a test run the same scenario over each window. The
// name only tells in a failure message which one it was.
const struct {
    const char* name;
    AbstractWindow* (*open)(const Rewards&);
} Windows[] = {
    {"text", [](const Rewards& r) -> AbstractWindow* { return TextRewardWindow::Of(r); }},
    {"early tap",
     [](const Rewards& r) -> AbstractWindow* {
         return TextRewardWindow::OfYouGotWithAds(r, UserAdType::AD_BATTLE_PASS_DOUBLE, OtherWindows::Close);
     }},
    {"chest", [](const Rewards& r) -> AbstractWindow* { return ChestRewardWindow::Of({.Items = r}); }},
    {"pass",
     [](const Rewards& r) -> AbstractWindow* { return PassRewardWindow::Of(Make<CafePass>(), r, true); }},
    {"cashbox",
     [](const Rewards& r) -> AbstractWindow* {
         return ObjectRewardWindow::Of(ObjectRewardWindow::ObjectType::Cashbox, r);
     }},
    {"collection",
     [](const Rewards& r) -> AbstractWindow* {
         return CardCollectionGetRewardWindow::Of(r, Game::Static->StaticCardCollections->Get(1),
                                                  OtherWindows::Close);
     }},
    {"cards",
     [](const Rewards& r) -> AbstractWindow* { return CardRewardWindow::Of(r, OtherWindows::Close); }},
    {"list", [](const Rewards& r) -> AbstractWindow* { return YouGotWindow::Of(r); }},
};

class RewardWindowsTest : public MenuTest {
protected:
    /// Taps twice a frame, even through the input lock.
    static void Hammer(const Ref<AbstractWindow>& window, int frames) {
        // The reference turns false once the window is gone, so a large number such as 900 means
        // "until it closes". Buttons are looked up anew for each tap, because an earlier tap may
        // have removed them.
        for (; frames > 0 && window; --frames) {
            for (const char* name : {"Press", "Press", "ButtonConfirm", "ButtonConfirm"})
                if (const Object* button = window->Owner()->FindBelow(name))
                    button->Get<BasicButton>()->onClick().Raise();
            Engine::Frame();
        }
    }

    // The final check of most tests. It waits for flights and closing animations first; checked
    // sooner, a counter could still rightly lag behind the profile.
    static void ExpectAtRest() {
        Engine::RunSeconds(3.5);
        for (const auto& [id, item] : Game::Static->Items->All)
            EXPECT_EQ(Count(id), Profile().GetItems().Get(id)) << item->ModelId;
        EXPECT_EQ(Game::Locker->GetAllLocksString(), "");
        EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
        // A child left here would be a flying item that never landed.
        EXPECT_EQ(Game::HUD->HudTopLayer()->ChildCount(), 0u);
    }

    // Covers the kinds that are treated differently: money, a plain item, a card, and two pieces
    // of time that can fold into one entry.
    const Rewards mixed{{Coins, 300}, {Tnt, 2}, {Card, 1}, {QuarterOfLives, 1}, {HourOfLives, 1}};
    const Keep<LogRecorder> log = Make<LogRecorder>();
};

// Gives the game an advert network under the test's control. A test first calls LoadAdvert, then
// opens its window and passes it to Watch, which presses the doubling button and ends the advert
// in one of three ways.
class RewardAdvertsTest : public RewardWindowsTest {
protected:
    static constexpr UserAdType Point = UserAdType::AD_BATTLE_PASS_DOUBLE;
    enum class Ending { Watched, Skipped, Refused };

    struct Network : AbstractMobileAdvertising {
        Network() { Inited = true; }
        std::string Name() const override { return "test"; }
        void UpdateData(const ServerSettings&) override {}
        // Only counts. The advert stays open until the test raises the closing callback itself.
        void StartShowReward() override { ++shown; }
        void StartShowInterstitial() override {}
        using AbstractMobileAdvertising::OnRewardClosed, AbstractMobileAdvertising::OnRewarded;

        int shown = 0;
    };

    RewardAdvertsTest() {
        Game::AdvertisingController = Make<AdvertisingController>();
        // The key has to match the partner named in the server data of LoadAdvert.
        Game::AdvertisingController->Partners = {{"test", network}};
    }

    // Prepares both sides: the network reports a loaded video, and the server data lists the
    // partner as available for this advert point. Needed again before each further advert, as the
    // tests do in their loops.
    void LoadAdvert() {
        network->CurrentRewardState = Network::State::LOADED;
        Receive(R"({"user":{"adverts":{")" + std::to_string(static_cast<int>(Point)) +
                R"(":{"type":"reward","partners":[{"partner":"test","available":true}]}}}})");
    }

    void Watch(const Ref<AbstractWindow>& window, Ending ending) {
        Engine::RunSeconds(1.5);
        const int shown = network->shown;
        // The second tap must not start another advert, so the count may grow by one only.
        for (int tap = 0; tap < 2; ++tap)
            window->Owner()->FindBelow("BtnDouble")->Get<BasicButton>()->onClick().Raise();
        Hammer(window, 10); // nothing goes on under an advert
        EXPECT_EQ(network->shown, shown + 1);

        // Removes answers set earlier, so that the server turns the advert down only for the
        // refused ending.
        server->Answers.clear();
        if (ending == Ending::Refused) server->Answers["adshow"] = R"({"error":"no"})";
        // The reward is reported before the closing. A skipped advert is closed without it, while
        // a refused one was watched to the end but not accepted by the server.
        if (ending != Ending::Skipped) network->OnRewarded("", {});
        network->OnRewardClosed({});
        Engine::RunSeconds(2.5);
    }

    const Keep<Network> network = Make<Network>();
};
} // namespace

TEST_F(RewardWindowsTest, HastyTapsPayOnceAndReachTheEnd) {
    // The empty list matters too: a window with nothing to show must still reach its end.
    for (const Rewards& rewards : {mixed, Rewards{{Coins, 40}}, Rewards{{Tnt, 1}}, Rewards{}})
        for (const auto& [name, open] : Windows) {
            SCOPED_TRACE(name + (" with " + std::to_string(rewards.size())));
            const Ref<AbstractWindow> window = open(Got(rewards));
            // Read and discarded, so that the check below sees only what the window itself sends.
            // It must send nothing, since the rewards are already in the profile.
            server->Sent();
            Hammer(window, 900);
            ASSERT_FALSE(window);
            ExpectAtRest();
            EXPECT_EQ(server->Sent(), "");
        }
    EXPECT_EQ(log->Count(LogKind::Error) + log->Count(LogKind::Exception), 0);
}

TEST_F(RewardWindowsTest, AWindowThatGoesMidwayLeavesTheCountersRightAndInputFree) {
    for (const auto& [name, open] : Windows)
        for (int frames = 0; frames < 560; frames += 37) {
            SCOPED_TRACE(name + (" after " + std::to_string(frames)));
            const Ref<AbstractWindow> window = open(Got(mixed));
            // Taken beforehand, because the window may be gone by the time it is checked. Whoever
            // waits for it must be released even if the window is destroyed.
            const Promise<> closed = window->ClosePromise;
            Hammer(window, frames);
            if (frames % 2)
                Game::Windows->CloseAllScreensPromise("test", true);
            else if (window)
                window->Owner()->DestroyNow();
            ExpectAtRest();
            EXPECT_TRUE(closed.IsResolved());
        }
    EXPECT_EQ(log->Count(LogKind::Error) + log->Count(LogKind::Exception), 0);
}

TEST_F(RewardWindowsTest, ThoseOfAPassFollowEachOtherEveryTwoSeconds) {
    const Ref<AbstractWindow> window =
        PassRewardWindow::Of(Make<CafePass>(), Got({{Coins, 300}, {Tnt, 2}, {HourOfLives, 1}}), true);
    const auto* description = window->Owner()->FindBelow("ItemDescriptionText")->Get<Text>();
    for (int reward = 0; reward < 3; ++reward) {
        // A changed description marks the next reward, so the three need different texts. The
        // limit of 5 seconds keeps a window that stands still from hanging the test.
        const double since = Clock::Time();
        const std::string former = description->Get();
        while (description->Get() == former && Clock::Time() < since + 5) Engine::Frame();
        if (reward > 1) EXPECT_NEAR(Clock::Time() - since, 2, 0.1); // nobody makes way for the first
    }
}

TEST_F(RewardWindowsTest, EachOfAPassIsLargeInTheMiddleAndThenMovesToAPlaceOfItsOwn) {
    // The hour and the quarter are not folded here: each of the five has to get a view of its own.
    const Rewards five{{Coins, 300}, {Tnt, 2}, {HourOfLives, 1}, {QuarterOfLives, 1}, {Owl, 1}};
    for (int count = 2; count <= 5; ++count) {
        SCOPED_TRACE(count);
        const Ref<AbstractWindow> window =
            PassRewardWindow::Of(Make<CafePass>(), Got({five.begin(), five.begin() + count}), true);
        std::vector<const Object*> shown; // the newest last
        // Collects the views and compares each new one with all before it. Two boxes are apart if
        // on at least one axis their distance reaches half the sum of their scaled sizes: widths
        // of 200 and 400 need 300 sideways.
        const auto look = [&] {
            shown.clear();
            for (const auto* view : window->Owner()->AllBelow<ItemCountViewWithTape>()) {
                const Object* newer = view->Owner();
                for (const Object* older : shown) {
                    const Vector2 apart = newer->LocalPosition() - older->LocalPosition();
                    const Vector2 room =
                        (newer->Size() * newer->Scale().x + older->Size() * older->Scale().x) / 2;
                    EXPECT_TRUE(std::abs(apart.x) >= room.x || std::abs(apart.y) >= room.y) << "they overlap";
                }
                shown.push_back(newer);
            }
        };
        // From here on each look comes 2 seconds after the last, in step with the rewards, so it
        // finds the newest one at rest in the middle.
        Engine::RunSeconds(1.5);
        for (int reward = 1; reward <= count; ++reward) {
            look();
            ASSERT_EQ(shown.size(), reward);
            EXPECT_EQ(shown.back()->LocalPosition().x, 0);
            EXPECT_GT(shown.back()->Scale().x, 1.5f);
            Engine::RunSeconds(2);
        }
        look();
        // Places that mirror each other around the middle add up to 0.
        float balance = 0;
        for (const Object* view : shown) {
            EXPECT_NEAR(view->Scale().x, 1, 0.01);
            balance += view->LocalPosition().x;
        }
        EXPECT_NEAR(balance, 0, 0.1);
        Hammer(window, 900);
    }
}

TEST_F(RewardWindowsTest, TheCounterKeepsItsOldNumberUntilTheRewardLands) {
    const int before = Count(Tnt);
    const Ref<AbstractWindow> window = TextRewardWindow::Of(Got({{Tnt, 2}, {Coins, 10}}));
    Hammer(window, 20); // too early
    Engine::RunSeconds(3);
    EXPECT_EQ(Count(Tnt), before);

    // The only tap that counts. The reward lands between 1 and 1.5 seconds after it, and the
    // window outlives the landing but is gone at 2 seconds.
    Hammer(window, 1);
    Engine::RunSeconds(1);
    EXPECT_EQ(Count(Tnt), before);
    Engine::RunSeconds(0.5);
    EXPECT_EQ(Count(Tnt), before + 2);
    EXPECT_TRUE(window);
    Engine::RunSeconds(0.5);
    EXPECT_FALSE(window);
}

// The profile holds all 370 coins from the start, so a window that simply brought the counter up
// to date would also show the other's. The upper one may add only its 70.
TEST_F(RewardWindowsTest, EachOfTwoWindowsFliesItsOwnCoins) {
    const int before = Count(Coins);
    const Ref<AbstractWindow> lower = TextRewardWindow::Of(Got({{Coins, 300}}));
    const Ref<AbstractWindow> upper = TextRewardWindow::OfYouGot(Got({{Coins, 70}}), OtherWindows::Minimize);
    Hammer(upper, 900);
    EXPECT_EQ(Count(Coins), before + 70);
    Hammer(lower, 900);
    ExpectAtRest();
}

TEST_F(RewardWindowsTest, AWindowThatOpensBeforeTheCoinsTakeOffKeepsItsOwn) {
    const int before = Count(Coins);
    const Ref<AbstractWindow> tapped = TextRewardWindow::Of(Got({{Coins, 300}}));
    Engine::RunSeconds(3);
    Hammer(tapped, 1);
    // Opened between the tap and the take-off of the 300 coins. Its own 70 must neither fly with
    // them nor appear on the counter before its turn.
    const Ref<AbstractWindow> opened = TextRewardWindow::OfYouGot(Got({{Coins, 70}}), OtherWindows::Minimize);
    while (tapped) Engine::Frame();
    Engine::RunSeconds(1);
    EXPECT_EQ(Count(Coins), before + 300);
    Hammer(opened, 900);
    ExpectAtRest();
}

TEST_F(RewardWindowsTest, WhatThePlayerHadAlreadyIsToldAsWhatCameInItsPlace) {
    for (const int item : {Owl, NoAds})
        for (const bool isFirst : {true, false}) {
            SCOPED_TRACE(ItemOf(item)->ModelId + (isFirst ? ", the first" : ", again"));
            ItemCount reward(item, 1);
            // What the player gets in place of an item he already owns.
            reward.AlternativeItemCount = std::make_shared<ItemCount>(Coins, 70);
            const int coins = Count(Coins);
            EXPECT_TRUE(SendAndApply(AdShowOperation(0, 0, {reward}, true, {})).IsResolved());

            const Ref<TextRewardWindow> window = TextRewardWindow::Of({reward});
            const ItemCount told = window->ShownRewards().front();
            EXPECT_EQ(told.Item()->Id, isFirst ? item : Coins);
            EXPECT_EQ(told.Count, isFirst ? 1 : 70);
            // The counters must not move yet: the item still shows 0 in the first round and 1 from
            // it in the second, and the coins are unchanged.
            EXPECT_EQ((std::pair{Count(item), Count(Coins)}), (std::pair{isFirst ? 0 : 1, coins}));

            Hammer(window, 900);
            ExpectAtRest();
            EXPECT_EQ(Count(Coins), coins + (isFirst ? 0 : 70));
        }
}

TEST_F(RewardWindowsTest, ACardThatThePlayerHadTurnsIntoItsTokens) {
    // Makes the three-star card an owned one, so that its second copy below is a duplicate while
    // the other card is new.
    Hammer(TextRewardWindow::Of(Got({{ThreeStarCard, 1}})), 900);
    const Ref<AbstractWindow> window = TextRewardWindow::Of(Got({{Card, 1}, {ThreeStarCard, 1}}));
    Engine::RunSeconds(1);
    Hammer(window, 1);
    Engine::RunSeconds(3);

    const auto cards = window->Owner()->AllBelow<CardCollectionView>();
    const auto tokens = window->Owner()->AllBelow<TokenDoubleItemCountView>();
    ASSERT_EQ(cards.size(), 1u);
    ASSERT_EQ(tokens.size(), 1u);
    // The duplicate becomes 3 tokens, and only the new card is still shown as a card. The counters
    // wait for the next tap to send both off.
    EXPECT_EQ(tokens.front()->Count(), 3);
    EXPECT_EQ((std::vector{Count(Card), Count(ThreeStarCard), Count(Token)}), (std::vector{0, 1, 0}));

    Hammer(window, 1);
    ExpectAtRest();
    EXPECT_EQ((std::vector{Count(Card), Count(ThreeStarCard), Count(Token)}), (std::vector{1, 1, 3}));
}

TEST_F(RewardWindowsTest, WhatTheCardsLeaveBehindMovesToTheMiddle) {
    const Ref<AbstractWindow> window = TextRewardWindow::Of(Got({{Card, 1}, {Coins, 40}}));
    // The first tap brings on the cards, the second sends them away.
    for (const float seconds : {1.f, 3.f}) {
        Engine::RunSeconds(seconds);
        Hammer(window, 1);
    }
    Engine::RunSeconds(2.3f); // the card has landed, and the coins are shown once more
    const auto views = window->Owner()->AllBelow<ItemCountViewWithTape>();
    ASSERT_EQ(views.size(), 1u);
    EXPECT_TRUE(views.front()->GetItem()->IsMoney1());
    EXPECT_NEAR(views.front()->Owner()->LocalPosition().x, 0, 1);
    Hammer(window, 900);
    ExpectAtRest();
}

TEST_F(RewardWindowsTest, ACardIsStillNewWhenItsChestHasBeenOpenedBefore) {
    HiddenRewards chest = HiddenRewards::Of(Got({{Card, 1}}));
    Engine::RunSeconds(1);
    // The card is no longer held back and has been in the profile for a second. The window must
    // still show the counter at 0 and treat the card as new, not as a duplicate that turns into
    // tokens.
    chest.Release();
    const Ref<AbstractWindow> window = TextRewardWindow::Of({{Card, 1}});
    EXPECT_EQ(Count(Card), 0);
    Engine::RunSeconds(1);
    Hammer(window, 1);
    Engine::RunSeconds(3);
    EXPECT_TRUE(window->Owner()->AllBelow<TokenDoubleItemCountView>().empty());
    Hammer(window, 900);
    ExpectAtRest();
}

TEST_F(RewardAdvertsTest, OnlyAnAdvertThatWasPaidForDoublesTheReward) {
    // Pairs each ending with the factor expected for the rewards.
    for (const auto& [ending, times] :
         {std::pair{Ending::Watched, 2}, {Ending::Skipped, 1}, {Ending::Refused, 1}}) {
        SCOPED_TRACE(static_cast<int>(ending));
        LoadAdvert();
        const int before = Count(Coins);
        const Ref<TextRewardWindow> window =
            TextRewardWindow::OfYouGotWithAds(Got(mixed), Point, OtherWindows::Close);
        Watch(window, ending);
        EXPECT_EQ(Count(Coins), before);
        // With a factor of 2 the coins go from 300 to 600, Tnt from 2 to 4 and the rest from 1 to
        // 2. The counter on screen has not moved by then.
        for (const ItemCount& shown : window->ShownRewards())
            EXPECT_EQ(shown.Count, times * (shown.Item()->IsMoney1()  ? 300
                                            : shown.Item()->Id == Tnt ? 2
                                                                      : 1));
        // The button goes after any ending, so a skipped or refused advert gives no second try.
        EXPECT_FALSE(window->Owner()->FindBelow("BtnDouble")->Active());

        Hammer(window, 900);
        ExpectAtRest();
        EXPECT_EQ(Count(Coins), before + times * 300);
    }
}

TEST_F(RewardAdvertsTest, DoubledRewardsLookTheSameAfterTheCards) {
    LoadAdvert();
    const Ref<TextRewardWindow> window = TextRewardWindow::OfYouGotWithAds(
        Got({{Coins, 300}, {HourOfLives, 1}, {Card, 1}}), Point, OtherWindows::Close);
    Watch(window, Ending::Watched);
    // Joins the texts of all active labels of the item's view, so a stale label left visible
    // beside the right one would fail the comparison as well.
    const auto textOf = [&](int id) {
        std::string text;
        for (const auto* view : window->Owner()->AllBelow<ItemCountViewWithTape>())
            if (view->GetItem() && view->GetItem()->Id == id)
                for (const auto* label : view->Owner()->AllBelow<Text>())
                    if (label->Owner()->Active()) text += label->Get();
        return text;
    };
    EXPECT_EQ(textOf(HourOfLives), "2h");
    // The amounts have to survive this: the views shown afterwards must carry the doubled values,
    // not the original ones.
    for (const float seconds : {1.f, 3.f}) { // the cards come, and go
        Hammer(window, 1);
        Engine::RunSeconds(seconds);
    }
    EXPECT_EQ(textOf(HourOfLives), "2h");
    EXPECT_EQ(textOf(Coins), "600");
    Hammer(window, 900);
    ExpectAtRest();
}

TEST_F(RewardAdvertsTest, TheBonusChestOpensForAnAdvertAndOtherwiseGoes) {
    for (const auto& [ending, paid] :
         {std::pair{Ending::Watched, 70}, {Ending::Skipped, 0}, {Ending::Refused, 0}}) {
        SCOPED_TRACE(static_cast<int>(ending));
        LoadAdvert();
        const int before = Count(Coins);
        // Unlike elsewhere these rewards are not put into the profile first, since nothing is owed
        // until the advert has been paid for.
        const Ref<AbstractWindow> window =
            ChestRewardWindow::OfBonusChest({{Coins, 70}, {Card, 1}}, 4, static_cast<int>(Point));
        Watch(window, ending);
        EXPECT_EQ(Count(Coins), before);
        // Without a paid advert the window has already closed by itself. Hammer then does nothing,
        // as its loop ends at once on an empty reference.
        EXPECT_EQ(window != nullptr, paid > 0);

        Hammer(window, 900);
        ExpectAtRest();
        EXPECT_EQ(Count(Coins), before + paid);
    }
}

TEST_F(RewardAdvertsTest, ABonusChestWithoutAnAdvertCanBeLeft) {
    const Ref<AbstractWindow> window =
        ChestRewardWindow::OfBonusChest({{Coins, 70}}, 4, static_cast<int>(Point));
    Engine::RunSeconds(1.5);
    // No advert was loaded, so this tap cannot open the chest. The window must neither get stuck
    // nor lock the input, and going back has to close it.
    window->Owner()->FindBelow("BtnDouble")->Get<BasicButton>()->onClick().Raise();
    Hammer(window, 60);
    window->Back();
    ExpectAtRest();
}
