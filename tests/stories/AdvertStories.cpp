/*
 * Plays the game against a simulated advert network and checks what a rewarded advert pays when
 * its timing is awkward: the reward follows the close, the advert never ends, comes up late or
 * stays until someone leaves it. The stories set the network's delays or queue an answer before
 * the button is tapped, because the advert started by that tap is meant to run under them. Coins,
 * lives, tokens or wheel spins are then compared with what was there before.
 */
#include "config/StaticData.h"
#include "config/items/Item.h"
#include "config/items/Items.h"
#include "devtools/OutsideDialog.h"
#include "engine/device/SimulatedAdverts.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/WheelOperations.h"
#include "profile/UserSettings.h"
#include "profile/collections/UserCollections.h"
#include "stories/LevelWindowStory.h"
#include "ui/windows/reward/TextRewardWindow.h"

class AdvertStory : public LevelWindowStory {
protected:
    using Ending = SimulatedAnswer::Ending;
    static SimulatedAdverts& Network() {
        // The cast is to a reference, so a story running without simulated adverts stops with
        // std::bad_cast instead of going on with a null pointer.
        return dynamic_cast<SimulatedAdverts&>(*OutsideServices::All().adverts);
    }
};

TEST_F(AdvertStory, ARewardThatFollowsTheCloseIsPaidHoweverImpatientThePlayer) {
    WithAdvertsAt(20, UserAdType::AD_LIVES_REFILL);
    Network().rewardAfterClose = 1.9f;
    const auto watch = [&](const char* button) {
        hand.Tap(button);
        // Six rounds of 0.35 seconds keep pressing and going back for about 2.1 seconds, a little
        // longer than the 1.9 that the reward trails the close.
        for (int tap = 0; tap < 6; ++tap) {
            hand.Wait(0.3);
            Pointer::Press(Pointer::PressPosition());
            hand.Wait(0.05);
            Pointer::Release();
            hand.Back();
        }
    };
    const int coins = Count(Item::MONEY1);
    hand.Tap("BtnPlus");
    watch("Pack7/BtnBuy");
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), coins + 20);

    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.Tap("LivesPanel");
    watch("BtnAds");
    hand.ReachMenu();
    EXPECT_TRUE(Game::User->Lives->IsMax());

    Game::User->Settings->LastWheelProgressStep = 1;
    hand.Tap("ProgressWheelSlider");
    watch("SpinButtonAd");
    hand.WaitFor<TextRewardWindow>(90);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AdvertStory, WhoTapsOnAGameThatNoAdvertCoversGoesOn) {
    hand.SkipTo(33);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.Offer("noads");
    hand.ReachMenu();
    // AlwaysAnswer holds for both adverts of this story, the one before the level and the one
    // after it. Neither ends by itself, so tapAway can only pass if the game stops counting the
    // advert as showing.
    Simulation::AlwaysAnswer("advert", {Ending::Never});
    const auto tapAway = [&] {
        hand.WaitUntil("the advert", [] { return Game::AdvertisingController->IsAdShowing(); });
        for (int second = 0; second < 12; ++second) {
            hand.Wait(1);
            hand.TapAt({0.5f, 0.05f});
        }
        EXPECT_FALSE(Game::AdvertisingController->IsAdShowing());
    };
    hand.Tap("BtnPlay");
    hand.Tap("BtnPlay");
    tapAway();
    hand.EnterLevel();
    hand.WinLevel();
    hand.Wait(2);
    hand.Tap("BtnContinueBig");
    tapAway();
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AdvertStory, AnAdvertThatComesUpAfterAllStillPays) {
    WithAdvertsAt(13, UserAdType::AD_LIVES_REFILL);
    hand.EnterLevel();
    hand.LoseLevel();
    hand.ReachMenu();
    hand.Tap("LivesPanel");
    Simulation::Answer("advert", {.delay = 20});
    hand.Tap("BtnAds");
    // The waits up to the next checks add up to 6 + 3 + 1 = 10 seconds, short of the delay of 20,
    // so no lives may have come yet. The 15 seconds after them reach 25, past the delay.
    hand.Wait(6);
    for (int tap = 0; tap < 4; ++tap) hand.TapAt();
    hand.Wait(3);
    hand.Back();
    hand.Wait(1);
    EXPECT_FALSE(Game::AdvertisingController->IsAdShowing());
    EXPECT_FALSE(Game::User->Lives->IsMax());
    hand.Wait(15);
    EXPECT_TRUE(Game::User->Lives->IsMax());
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AdvertStory, ARewardThatNobodyWaitsForAnyMoreStillPaysForWhatWasChosen) {
    WithAdvertsAt(30, UserAdType::AD_BANK_MONEY);
    WaitForAdvert(UserAdType::AD_REWARD_WHEEL);
    WaitForAdvert(UserCollections::AD_POINT);
    // The waits of 15 seconds below leave room for this delay of 8 on top of the advert itself.
    Network().rewardAfterClose = 8;
    const int coins = Count(Item::MONEY1);
    hand.Tap("BtnPlus");
    hand.Tap("Pack7/BtnBuy");
    hand.Wait(15);
    EXPECT_EQ(Saved(Item::MONEY1), coins + 20);

    // The listener captures by copy, so the counter is shared: both the lambda and the story then
    // see the same number. A plain int would be a const copy inside the lambda and could not be
    // added to.
    const auto spins = std::make_shared<int>(0);
    OperationWatch::Asked.Add(
        log, [=](const Operation& operation) { *spins += operation.Is<WheelSpinOperation>(); });
    hand.ReachMenu();
    Game::User->Settings->LastWheelProgressStep = 1;
    hand.Tap("ProgressWheelSlider");
    hand.Tap("SpinButtonAd");
    hand.Wait(15);
    EXPECT_EQ(*spins, 1);

    hand.ReachMenu();
    Item* token = Game::Static->Items->Get(Item::VIRTUAL_COL_TNT);
    const int tokens = Saved(Item::VIRTUAL_COL_TNT);
    // The count was taken before this gift, so finding it unchanged means one token was spent:
    // with 3 saved, the gift makes 4 and the advert's use brings it back to 3.
    hand.Give(Item::VIRTUAL_COL_TNT, 1);
    Game::User->Collections->AdVirtualItem(token).Catch([](const Failure&) {});
    hand.Wait(15);
    EXPECT_EQ(Saved(Item::VIRTUAL_COL_TNT), tokens);
    hand.ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_F(AdvertStory, TheDesktopsAdvertIsNotEndedByTapsOnIt) {
    WithAdvertsAt(13, UserAdType::AD_BANK_MONEY);
    OutsideDialog::SwitchOn();
    Network().seconds = 12;
    hand.Tap("BtnPlus");
    hand.Tap("Pack7/BtnBuy");
    // Thirteen taps, one second apart, outlast the advert's 12 seconds, and it still has to be
    // showing. The coins are counted only after that, so the 20 must come from leaving it.
    for (int second = 0; second < 13; ++second) {
        hand.Wait(1);
        hand.TapAt();
    }
    EXPECT_TRUE(Game::AdvertisingController->IsAdShowing());
    const int coins = Count(Item::MONEY1);
    hand.Back(); // to the café
    hand.ReachMenu();
    EXPECT_EQ(Count(Item::MONEY1), coins + 20);
}
