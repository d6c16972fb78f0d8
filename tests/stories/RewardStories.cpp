#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "engine/device/OutsideServices.h"
#include "platform/adverts/RewardedAdvert.h"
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
    RewardScreens::ShowChest({.Items = {{Game::Static->Items->Money1(), 250}},
                              .DoubledAt = UserAdType::AD_REWARD_LOCATION_DOUBLE});

    hand.Tap("ChestRewardWindow/Press");
    hand.Tap("ChestRewardWindow/BtnDouble");
    hand.WaitUntil("the doubled coins", [] { return Hand::SeesText("500"); });
    EXPECT_EQ(Count(Item::MONEY1), before);

    hand.ReachMenu();
    EXPECT_EQ(Saved(Item::MONEY1), before + 500);
    EXPECT_TRUE(IsAtRest());
}
