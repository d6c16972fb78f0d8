/*
 * Covers two things about the profile window: when a newly won picture stops counting as new, and
 * that a changed name reaches a window that is already open.
 */
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "engine/ui/Text.h"
#include "ui/MenuTest.h"
#include "ui/windows/menu/profile/ChangeProfileWindow.h"

using ProfileItemsTest = MenuTest;

TEST_F(ProfileItemsTest, APictureIsNewUntilItsLockHasBeenSeenToOpen) {
    constexpr int Owl = 106;
    Got({{Owl, 1}});
    const auto* owl = static_cast<StaticProfileItem*>(ItemOf(Owl));
    // Closed after 0.7 seconds, the window has not shown the lock opening, so the picture stays
    // new for the second round; after 2 seconds it is seen.
    for (const auto& [seconds, isStillNew] : {std::pair(0.7, true), {2.0, false}}) {
        const Ref<ChangeProfileWindow> window = ChangeProfileWindow::Of();
        Engine::RunSeconds(seconds);
        window->Owner()->DestroyNow();
        Engine::RunSeconds(1);
        EXPECT_EQ(owl->IsUnseen(), isStillNew) << seconds;
    }
}

TEST_F(ProfileItemsTest, ANewNameFromAnotherDeviceIsShownInTheOpenWindow) {
    const Ref<ChangeProfileWindow> window = ChangeProfileWindow::Of();
    Engine::RunSeconds(1);
    Game::User->SetFirstName("Mo");
    Engine::RunSeconds(1.1);
    EXPECT_EQ(window->Owner()->FindBelow("Username")->Get<Text>()->Get(), "Mo");
}
