/*
 * Offers the bonus chest in the menu and notes when the player last saw it. A check every second
 * shows the balloon; from then on, updates of the user decide whether it stays. The two answers at
 * the top tell the chest's settings about the last showing and the advert.
 */
#include "profile/rewards/UserBonusChestData.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "profile/adverts/UserAds.h"

static const bool showingKnown = BonusChestSettings::LastShowing.Answer([] {
    return Game::User && Game::User->Settings ? Game::User->Settings->LastBonusChestShowTime.Get() : 0;
});
// Both sides must agree: the advertising controller has an advert, and the user's own advert data
// permits it.
static const bool advertKnown = BonusChestSettings::IsAdvertThere.Answer([](int point) {
    return Game::AdvertisingController && Game::AdvertisingController->IsRewardAvailable(point) &&
           Game::User && Game::User->Ads && Game::User->Ads->IsRewardAdAvailable(point, true);
});

// The order in the settings decides if several chests are available.
const BonusChestSettings* UserBonusChestData::Current() const {
    for (const BonusChestSettings& option : Game::Settings->BonusChestOptions)
        if (option.IsAvailable()) return &option;
    return nullptr;
}

void UserBonusChestData::FollowMenu() {
    _menuLook = GameTime::EverySecond(this, [this] {
        if (Game::IsInMenu() && !Game::AfterLevelStuffPromise.IsPending()) ShowBalloonView();
    });
}

void UserBonusChestData::TryShowBalloonView() {
    Current() ? ShowBalloonView() : HideBalloonView();
}

void UserBonusChestData::ShowBalloonView() {
    // The check runs every second, so without this test a visible balloon would be shown again
    // each time.
    if (IsBalloonVisible() || !Current()) return;
    ShowBalloon(Current());
    Free();
    _recheck = Game::User->Updated.Add(this, &UserBonusChestData::TryShowBalloonView);
}

void UserBonusChestData::HideBalloonView() {
    if (IsBalloonVisible()) HideBalloon();
    Free();
}

Promise<> UserBonusChestData::TryShowBonusWindow(const BonusChestSettings* settings) {
    if (settings && settings->IsAvailable()) {
        // Fetched before the wait, so that the time is noted for the user for whom the window was
        // opened.
        const Ref<UserSettings> saved = Game::User->Settings.Get();
        co_await RewardScreens::ShowBonusChest(settings->Reward(), ChestReward::BonusChestLook,
                                               settings->AdPoint);
        saved->LastBonusChestShowTime = GameTime::Now();
    }
    // Also reached if the offer has run out, so an outdated balloon disappears when it is used.
    HideBalloonView();
}
