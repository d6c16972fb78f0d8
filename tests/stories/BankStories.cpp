/*
 * Drives the bank window from the opening tap to the changed coin count, through purchases that
 * are cancelled, paid, delayed or cut off by the end of the game, and through offers that appear
 * and end while the bank is open. Answers from outside come either from the simulation, which is
 * told what to reply, or from dialogs on the screen that a story has to answer itself. Whichever
 * is used is set up ahead of the tap that needs it, and where the start of the game depends on it,
 * before hand.Start. Coins are read before a purchase and again after the return to the menu,
 * since the count does not move while the reward window is still up.
 */
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Utils.h"
#include "devtools/OutsideDialog.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/Simulation.h"
#include "engine/device/Store.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "offers/UserOffers.h"
#include "offers/bank/UserBank.h"
#include "offers/bank/UserBankItem.h"
#include "offers/kinds/UserOfferNoAds.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/windows/bank/BankWindow.h"
#include "ui/windows/reward/TextRewardWindow.h"
#include "ui/windows/reward/YouGotWindow.h"

using Ending = SimulatedAnswer::Ending;

namespace {
class BankStory : public StoryTest {
protected:
    /// The game's own input is locked meanwhile, and the hand would wait for that.
    void Pay() {
        // Returns right after the tap on Yes, so callers have to wait for the thanks or the reward
        // themselves.
        hand.Tap("BtnPlus");
        hand.Tap("Pack5/BtnBuy");
        hand.Wait(1);
        EXPECT_TRUE(hand.SeesText("“A handful of coins” for $0.99"));
        // TapAt takes fractions of the screen, so the button's world position is turned into
        // pixels and divided by the screen size: 270 pixels on a width of 1080 become 0.25.
        const Vector2 button = Camera::Main().WorldToScreen(hand.FindAll("Yes").at(0)->ToWorld({}));
        hand.TapAt({button.x / static_cast<float>(Screen::Width()),
                    button.y / static_cast<float>(Screen::Height())});
    }
};
} // namespace

TEST_F(BankStory, APackIsRefusedThenBoughtAndReachesTheCounter) {
    hand.StartAt(12);
    hand.ReachMenu();
    const int before = Count(Item::MONEY1);
    hand.Tap("BtnPlus");
    const Ref<BankWindow> bank = hand.WaitFor<BankWindow>();
    EXPECT_FALSE(hand.Sees("Pack10"));
    hand.Tap("BtnMore");
    EXPECT_FALSE(hand.Sees("BtnMore"));
    EXPECT_EQ(hand.TextOf("Pack10/BtnBuy"), "$19.99");

    // Answer serves a single request, so this cancel is used up by the first tap and the second
    // tap on the same pack goes through.
    Simulation::Answer("buy", {Ending::Cancel, "", 2});
    hand.Tap("Pack10/BtnBuy");
    hand.Back();
    hand.Wait(3);
    // The very same window must be in front again: neither the back key nor the refusal may have
    // closed it, and the next tap needs it.
    ASSERT_EQ(hand.ReadyWindow(), bank.Get());

    hand.Tap("Pack10/BtnBuy");
    hand.WaitFor<TextRewardWindow>();
    // The reward window is already up, but the counter must not change until it has been left.
    EXPECT_EQ(Count(Item::MONEY1), before);
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), before + 14000);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(BankStory, WhoStopsTheSwingingListBuysNothing) {
    hand.StartAt(12);
    hand.ReachMenu();
    hand.Tap("BtnPlus");
    const Ref<BankWindow> bank = hand.WaitFor<BankWindow>();
    hand.Tap("BtnMore");
    const int before = Count(Item::MONEY1);
    // Each round flings the list and taps 0.1 seconds after the swipe, while it should still be
    // moving. The first four heights go with a swipe from 0.6 to 0.3, the last three, from 0.5 on,
    // with one from 0.3 to 0.6. A tap that stops the list must not count as a tap on the buy
    // button under it.
    for (const float y : {0.3f, 0.35f, 0.4f, 0.45f, 0.5f, 0.55f, 0.6f}) {
        const bool goesUp = y > 0.45f;
        hand.Swipe({0.75f, goesUp ? 0.3f : 0.6f}, {0.75f, goesUp ? 0.6f : 0.3f}, 0.1);
        hand.Wait(0.1);
        hand.TapAt({0.75f, y});
        hand.Wait(1);
        EXPECT_EQ(hand.ReadyWindow(), bank.Get());
    }
    EXPECT_EQ(Count(Item::MONEY1), before);
}

TEST_F(BankStory, OnlyAWatchedAdvertPays) {
    hand.SkipTo(8);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel();
    const int before = Count(Item::MONEY1);
    Simulation::Answer("advert", {Ending::Cancel});
    // The numbers are the expected gain of each round: the queued cancel spoils the first advert
    // and pays 0, the second is watched and pays 20. Only the paid round has a YouGotWindow to
    // wait for.
    for (const int coins : {0, 20}) {
        hand.WaitUntil("an advert", [] { return RewardedAdvert::IsOffered(UserAdType::AD_BANK_MONEY); }, 120);
        hand.Tap("BtnPlus");
        hand.Tap("Pack7/BtnBuy");
        if (coins > 0) hand.WaitFor<YouGotWindow>();
        hand.ReachMenu();
        EXPECT_EQ(Count(Item::MONEY1), before + coins);
        EXPECT_TRUE(IsAtRest());
    }
}

TEST_F(BankStory, WithoutAStoreItStaysShut) {
    hand.SkipTo(5);
    // Set before the start, so that the store already fails when the game first brings it up.
    Simulation::AlwaysAnswer("store start", {Ending::Failure});
    hand.Start();
    hand.ReachMenu();

    hand.Tap("BtnPlus");
    hand.Wait(1);
    EXPECT_TRUE(Game::Loader->IsShowing());
    // A tap during the wait gives up on it. After 6 more seconds no message may have appeared,
    // whereas the second try, left alone, has to end in the NoConnectionWindow.
    hand.TapAt();
    hand.Wait(6);
    EXPECT_TRUE(IsAtRest()) << "who gives up is told nothing";

    hand.Tap("BtnPlus");
    hand.WaitFor<NoConnectionWindow>();
    hand.ReachMenu();
    EXPECT_FALSE(Game::Loader->IsShowing());

    // From here on the store may start, and the next tap on the plus must open the bank without a
    // restart of the game.
    Simulation::AlwaysAnswer("store start", {});
    hand.Tap("BtnPlus");
    hand.WaitFor<BankWindow>();
}

TEST_F(BankStory, APersonAtTheDesktopPaysWithPlayMoney) {
    hand.SkipTo(5);
    OutsideDialog::SwitchOn();
    hand.Start();
    hand.ReachMenu();
    const int before = Count(Item::MONEY1);
    Pay();
    hand.WaitFor<TextRewardWindow>();
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), before + 500);
}

TEST_F(BankStory, WhatIsShownAsPaidOutlastsTheGamesEnd) {
    hand.SkipTo(5);
    int coins = 0;
    // One round leaves the game by quitting, the other by killing it, both at the moment the
    // thanks are on the screen. The coins are read anew in each round, because the first has
    // already added its 500.
    for (const bool isKilled : {false, true}) {
        OutsideDialog::SwitchOn();
        hand.Start();
        hand.ReachMenu();
        coins = Count(Item::MONEY1);
        Pay();
        hand.WaitUntil("the thanks", [] { return Hand::SeesText("Paid, with play money!"); });
        isKilled ? hand.Kill() : hand.Quit();
        hand.Start();
        hand.ReachMenu();
        EXPECT_EQ(Count(Item::MONEY1), coins + 500);
        hand.Quit();
    }
}

TEST_F(BankStory, TheWorldOutsideSpeaksThePlayersLanguage) {
    hand.SkipTo(5);
    OutsideDialog::SwitchOn();
    hand.Start();
    hand.ReachMenu();
    GameLocalization::SetLocale("ru");
    // The change of language is over only when the game is loaded again and a known word comes
    // back in Russian.
    hand.WaitUntil("Russian", [] { return Game::IsLoaded && Game::Localize("yes") == "Да"; }, 60);
    hand.ReachMenu();
    const UserBankItem& position = *UserBank::Position(1);
    EXPECT_EQ(OutsideServices::All().store->Product(position.ProductId())->title, position.Name());
    for (const char* kind : {"buy", "sign in", "share", "review", "advert", "advert", "advert"}) {
        OutsideDialog::Ask({kind, {"Робин", "99"}, 0.5f});
        hand.Wait(1);
        Object* dialog = Scene::First<OutsideDialog>()->Owner();
        // The texts handed to the dialog hold no Latin letters, so a small Latin letter or an @
        // found in it must be wording that was not translated. Capitals pass, as the pattern does
        // not cover them.
        for (const Object* part : Utils::GetAllObjectsInTransformList(dialog))
            if (const Text* text = part->Get<Text>())
                EXPECT_THAT(text->Get(), testing::Not(testing::ContainsRegex("[a-z@]"))) << kind;
        // Destroyed at once, so that Scene::First finds the dialog of the next kind and not this
        // one.
        dialog->DestroyNow();
    }
}

TEST_F(BankStory, WhileTheWorldOutsideAsksTheBackKeyAnswersItAlone) {
    hand.StartAt(5);
    hand.ReachMenu();
    const Promise<SimulatedAnswer> answer = OutsideDialog::Ask({"sign in", {"Robin"}});
    hand.Wait(0.5);
    Keyboard::Press(Key::Back);
    hand.Wait(0.5);
    ASSERT_TRUE(answer.IsResolved());
    EXPECT_EQ(answer.Get().ending, SimulatedAnswer::Ending::Cancel);
    // The key must have been used up by the dialog: had the game beneath also reacted to it, the
    // menu would not be at rest.
    EXPECT_TRUE(IsAtRest());
}

TEST_F(BankStory, OffersHaveTheirPlacesInIt) {
    hand.StartAt(40);
    hand.ReachMenu();
    UserOffers& offers = *Game::User->Offers.Get();
    hand.Tap("BtnPlus");
    hand.WaitFor<BankWindow>();
    hand.Tap("BtnMore");
    for (const char* type : {"to", "noads"}) hand.Offer(type); // while it is open
    hand.Wait(1.1);
    EXPECT_TRUE(hand.Sees("OfferPack") && hand.Sees("TeamOffer") && hand.Sees("Pack4/NoAdsBubble"));
    offers.GetByType("to")->ForceOfferEndByTime(false);
    hand.Wait(1.1);
    EXPECT_FALSE(hand.Sees("TeamOffer"));

    hand.Tap("Pack4/BtnBuy");
    hand.ReachMenu();
    // An offer that is gone and one that is merely unavailable both count as ended, and the first
    // test keeps a null from being followed.
    EXPECT_FALSE(offers.GetByType("noads") && offers.GetByType("noads")->IsAvailable());
}

TEST_F(BankStory, NoOfferThatEndsMovesTheRowThatIsBeingPressed) {
    hand.StartAt(40);
    hand.ReachMenu();
    // Each offer is paired with a buy button in a row below its own. Writing out the first pair
    // settles the type for the second.
    for (const auto& [type, below] : {std::pair("to", "Pack12/BtnBuy"), {"noads", "Pack5/BtnBuy"}}) {
        SCOPED_TRACE(type);
        hand.Offer(type);
        hand.ReachMenu();
        const int coins = Saved(Item::MONEY1);
        hand.Tap("BtnPlus");
        hand.WaitUntil("the row below", [&] { return Hand::CanTap(below); });
        hand.Wait(1);
        // The press is held while the offer ends and for 1.5 seconds after. If the rows closed up
        // in the meantime, the release would no longer land on the button that was pressed and the
        // coins would not grow.
        Pointer::Press(*Hand::PointOn(*Hand::FindAll(below).front()));
        hand.Wait(0.1);
        Game::User->Offers->GetByType(type)->ForceOfferEndByTime(false);
        hand.Wait(1.5);
        Pointer::Release();
        hand.Wait(1);
        hand.ReachMenu();
        EXPECT_GT(Saved(Item::MONEY1), coins);
    }
}

TEST_F(BankStory, ItClosesOnTheEndOfAdvertsEvenIfThereIsNothingToUnpack) {
    hand.StartAt(40);
    hand.Offer("noads");
    hand.ReachMenu();
    // With its items removed, the purchase has nothing to unpack and only ends the adverts, so the
    // bank cannot rely on a reward to make it close.
    Game::User->Offers->GetByType<UserOfferNoAds>()->BankPosition->BuyItems.clear();
    hand.Tap("BtnPlus");
    hand.Tap("OfferPack/BtnBuy");
    hand.WaitUntil("the menu", [] { return !Hand::Sees("OfferPack"); });
    EXPECT_TRUE(IsAtRest()) << "its row would have sold it again";
}

TEST_F(BankStory, WhatIsPaidForAndOnItsWayLeavesTheOpenShelf) {
    hand.StartAt(40);
    hand.Offer("noads");
    hand.ReachMenu();
    hand.Tap("BtnPlus");
    // Only the next payment check is late, which leaves the purchase paid but undecided while the
    // bank stays open. The row has to go, the window has to stay.
    hand.Connection().Once(Mischief::Late, "check_payment");
    hand.Tap("OfferPack/BtnBuy");
    hand.WaitUntil("word of it", [] { return Hand::SeesText("on its way"); });
    hand.Wait(1.1);
    EXPECT_TRUE(hand.Sees("BankWindow") && !hand.Sees("OfferPack"));
}

TEST_F(BankStory, OnlyItsCloseButtonLeadsToALastOffer) {
    hand.StartAt(40);
    hand.Offer("bp");
    hand.ReachMenu();
    Game::User->Offers->GetByType("bp")->Update(Json::Map{{"money_limit", 99999}});
    hand.ReachMenu();
    hand.Tap("BtnPlus");
    hand.WaitFor<BankWindow>();
    // The back key is tried first and must lead straight to the menu. The same bank left by its
    // close button then has to bring up the offer, which shows that the offer was there to be
    // made.
    hand.Back();
    hand.Wait(1);
    EXPECT_TRUE(IsAtRest());

    hand.Tap("BtnPlus");
    hand.Tap("BankWindow/BtnClose");
    hand.WaitUntil("the offer", [] { return Hand::Sees("OfferBoostersPackWindow"); });
}
