/*
 * Remembers a request for the review dialog, prepares the dialog ahead of time, and shows it when
 * a level has been won. ShowRateUs prepares it itself if the early preparation hasn't succeeded by
 * then. _isPrepared links the two steps and is used up by each showing.
 */
#include "ui/hud/RateUsController.h"

#include "config/StaticData.h"
#include "config/levels/LevelProbs.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/core/Log.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/ServiceError.h"
#include "engine/device/Sharing.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"

COMPONENT_FIELDS(RateUsController);

static const bool KNOWN = UserData::ShowRateUsOnNextWin.Answer([](bool show) {
    if (Game::RateUsController) Game::RateUsController->SetShowRateUsOnNextWin(show);
});

namespace {
void LogRefusal(const Failure& error) {
    // A device without the review service is an expected case, not an error.
    if (!error.Is<ServiceAbsent>()) LogError("Cant load requestInfo: " + error.Text());
}
} // namespace

void RateUsController::SetShowRateUsOnNextWin(bool show) {
    _showRateUsOnNextWin = show;
    if (show) PrepareRateUs();
}

void RateUsController::OnLevelEnd(bool isWin, int levelId) {
    // The flag is cleared on a loss as well as on a win, because the exchange is evaluated first.
    if (std::exchange(_showRateUsOnNextWin, false) && isWin) ShowRateUs();
}

Promise<> RateUsController::PrepareRateUs() {
    // The failure handler turns a rejection into a resolved promise, so callers must look at
    // _isPrepared to learn whether it worked.
    return OutsideServices::All().review->Prepare().Then(this, [this] { _isPrepared = true; }, &LogRefusal);
}

Promise<> RateUsController::ShowRateUs() {
    ServerLogs::SendLog("RateUs: call");
    if (!_isPrepared) {
        const Ref<Counted> place = Screens::InFront();
        const Promise<> level = Game::AfterLevelStuffPromise;
        co_await PrepareRateUs();
        // The player may have opened something else meanwhile. The prepared dialog is then kept for a later
        // level.
        if (!Screens::IsStillIn(place) || Game::AfterLevelStuffPromise != level) co_return;
    }
    // Still false if the preparation failed.
    if (!std::exchange(_isPrepared, false)) co_return;
    co_await OutsideServices::All().review->Show().Then(
        this, [] { ServerLogs::SendLog("RateUs: Android, no errors"); }, &LogRefusal);
}

bool RateUsController::NeedRateUsOnLevel(int levelId) {
    const auto* level = StaticData::Find(&StaticData::LevelProbs, levelId);
    return level && level->ShowRateUs;
}
