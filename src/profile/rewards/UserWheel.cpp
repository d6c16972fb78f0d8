/*
 * Counts won levels towards a token for the wheel. The progress is kept in the user's settings,
 * and `WheelLevels` gives the count needed at each step. A won level adds one, and full progress
 * leads to a request for the token. Before any counting, `InitTimeOnce` deals with what an earlier
 * session left behind.
 */
#include "profile/rewards/UserWheel.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "foundation/GameTime.h"
#include "gameplay/level/UserLevelData.h"
#include "net/operations/WheelOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/UserSettings.h"

UserWheel::UserWheel(UserData* user)
    : MinLevel(Game::Settings ? Game::Settings->LevelNeedWheel : 0)
    , _user(user) {
    // A new level may be the first that allows the wheel. `LevelData` must already exist when the
    // wheel is created.
    user->LevelData->LevelIdReactive.SubscribeChanges(this, [this](int) { InitTimeOnce(); });
}

bool UserWheel::CanGetByLevel() const {
    return _user->Level() >= MinLevel;
}

int UserWheel::WheelProgress() const {
    return _user->Settings->LastWheelProgress;
}

void UserWheel::SetWheelProgress(int progress) {
    _user->Settings->LastWheelProgress = progress;
}

int UserWheel::WheelProgressStep() const {
    return _user->Settings->LastWheelProgressStep;
}

int UserWheel::WheelProgressNeed() const {
    if (!Game::Settings || Game::Settings->WheelLevels.empty()) return 0;
    const auto& steps = Game::Settings->WheelLevels;
    // Keeps the step within the list: of three entries, step -1 uses the first and step 5 the
    // third.
    return steps[std::min(static_cast<std::size_t>(std::max(WheelProgressStep(), 0)), steps.size() - 1)]
        .Count;
}

bool UserWheel::CanGetWheelToken() const {
    // Without the first test, a needed count of 0 would make a token due at once.
    return WheelProgressNeed() > 0 && WheelProgress() >= WheelProgressNeed();
}

void UserWheel::InitTimeOnce() {
    // The flag is set last, so a call that comes too early doesn't use up the only run.
    if (!CanGetByLevel() || WheelProgressNeed() < 1 || std::exchange(_timeInited, true)) return;
    // Makes up for a token that was earned but not received, for example after a failed request.
    TryGetTokenOperation();
    // Resets old progress. The noted time may also lie in the future, if the device's clock was wrong then.
    if (std::abs(GameTime::Now() - _user->Settings->LastWheelStartTime) > Game::Settings->WheelRefreshTime)
        RefreshProgress();
}

void UserWheel::OnLevelWon() {
    if (!CanGetByLevel()) return;
    InitTimeOnce();
    const Item* token = Game::Static->Items->WheelToken();
    // Wins don't count while the progress is full or the player still holds a token. With 4 of 5
    // reached, the next win gives 5 and sends the request.
    if (WheelProgress() >= WheelProgressNeed() || !token || _user->Items->GetCount(token, true) > 0) return;
    SetWheelProgress(WheelProgress() + 1);
    TryGetTokenOperation();
}

Promise<> UserWheel::TryGetTokenOperation() {
    if (!CanGetByLevel() || !CanGetWheelToken()) co_return;
    co_await SendAndApply(WheelGetTokenOperation());
    TriggerUpdate();
}

Promise<> UserWheel::RefreshProgress() {
    // Noted before the request, so a new period starts even if the request fails.
    _user->Settings->LastWheelStartTime = GameTime::Now();
    co_await SendAndApply(WheelRefreshDataOperation());
    TriggerUpdate();
}
