#include "profile/rewards/UserBonusChestData.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

const BonusChestSettings* UserBonusChestData::Current() const {
    for (const BonusChestSettings& option : Game::Settings->BonusChestOptions)
        if (option.IsAvailable()) return &option;
    return nullptr;
}

void UserBonusChestData::TryShowBalloonView() {
    Current() ? ShowBalloonView() : HideBalloonView();
}

void UserBonusChestData::ShowBalloonView() {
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
        const Ref<UserSettings> saved = Game::User->Settings.Get();
        co_await RewardScreens::ShowBonusChest(settings->Reward(), ChestReward::BonusChestLook,
                                               settings->AdPoint);
        saved->LastBonusChestShowTime = GameTime::Now();
    }
    HideBalloonView();
}
