/*
 * Plays two reward scenes through a simulated player, `hand`, and checks what has reached the
 * save. `Count` is read while a window may still hold coins back, `Saved` once they have arrived.
 * The first story doubles a chest through an advert; the second spoils the server's answers and
 * looks for a payment that is missing or comes twice.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "engine/device/OutsideServices.h"
#include "platform/adverts/RewardedAdvert.h"
#include "profile/UserData.h"
#include "profile/rewards/UserTimeRewards.h"
#include "standin/InProcessTransport.h"
#include "ui/windows/reward/ChestRewardWindow.h"

using RewardStory = StoryTest;

TEST_F(RewardStory, AChestIsOpenedAndDoubledAndItsCoinsReachTheCounterOnce) {
    hand.SkipTo(8);
    OutsideServices::Simulate();
    hand.Start();
    hand.ReachMenu();
    hand.PlayLevel(); // the server offers adverts once it has heard how far the player is
    hand.WaitUntil(
        "an advert", [] { return RewardedAdvert::IsOffered(UserAdType::AD_REWARD_LOCATION_DOUBLE); }, 120);
    const int before = Count(Item::MONEY1);
    hand.Give(Item::MONEY1, 250);
    hand.Give("ava_owl", 1);
    RewardScreens::ShowChest(
        {.Items = {{Game::Static->Items->Money1(), 250}, {Game::Static->Items->Get("ava_owl"), 1}},
         .DoubledAt = UserAdType::AD_REWARD_LOCATION_DOUBLE});

    hand.Tap("ChestRewardWindow/Press");
    hand.Tap("ChestRewardWindow/BtnDouble");
    hand.WaitUntil("the doubled coins", [] { return Hand::SeesText("500"); });
    // The 250 given and the 250 from the advert stay out of the count while the window is open.
    // Back in the menu the save has both, 250 + 250 = 500.
    EXPECT_EQ(Count(Item::MONEY1), before);
    EXPECT_FALSE(Hand::SeesText("x2")) << "nobody has a picture twice";

    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::MONEY1), before + 500);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(RewardStory, WhatTheServerPaysComesOnceAlsoWhenItsAnswerIsLost) {
    hand.StartAt(8);
    hand.ReachMenu();
    const int coins = Saved(Item::MONEY1);
    for (const char* words : {"Query Error", "can't be read"}) Expect(words);
    // `paid` is the sum so far: 100 after the daily chest, 110 after the hourly one, which adds
    // 10.
    for (const auto& [chest, mischief, paid] :
         {std::tuple{"daily", Mischief::Garbling, 100}, {"hourly", Mischief::LosingAnswer, 110}}) {
        hand.Connection().Once(mischief, "time_rwrd_get");
        // A failure becomes an empty list here, so the coins have to come by another way than this
        // answer.
        Game::User->TimeRewards->GetReward(chest).Catch(
            [](const Failure&) { return std::vector<ItemCount>(); });
        hand.Give(Item::BOOST_GLOVE, 1); // the journal has something to tell
        hand.Wait(10);
        EXPECT_EQ(Saved(Item::MONEY1), coins + paid);
    }
    // Time away must not bring the same payments again: the sum is still 110.
    hand.LeaveFor(Hand::Minutes(5));
    hand.Wait(10);
    EXPECT_EQ(Saved(Item::MONEY1), coins + 110);
}
