#include "config/items/Item.h"
#include "engine/device/SimulatedAdverts.h"
#include "profile/UserSettings.h"
#include "stories/LevelWindowStory.h"
#include "ui/windows/reward/TextRewardWindow.h"

class AdvertStory : public LevelWindowStory {
protected:
    static SimulatedAdverts& Network() {
        return dynamic_cast<SimulatedAdverts&>(*OutsideServices::All().adverts);
    }
};

TEST_F(AdvertStory, ARewardThatFollowsTheCloseIsPaidHoweverImpatientThePlayer) {
    WithAdvertsAt(20, UserAdType::AD_LIVES_REFILL);
    Network().rewardAfterClose = 1.9f;
    const auto watch = [&](const char* button) {
        hand.Tap(button);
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
