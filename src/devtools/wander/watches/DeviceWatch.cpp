#include "devtools/wander/watches/DeviceWatch.h"

#include "core/Game.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/ItemOperations.h"
#include "net/operations/OperationWatch.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "standin/InProcessTransport.h"

namespace {
constexpr double SecondsToFindOut = 60;
/// The setting that stores in each saved game how many gifts and prizes from the server have come into it.
/// Their items can't be counted, because the player may have spent them.
constexpr const char* Prizes = "wanderer_prizes";
} // namespace

DeviceWatch::DeviceWatch(Walk& walk)
    : Watch(walk) {
    OperationWatch::Answered.Add(this, [this](const Operation& operation, const BaseResponse& answer) {
        if (!operation.Is<AddServerDropOperation>() || !_walk.Counts() || !answer.Error.empty()) return;
        Json& prizes = Game::ServiceProvider->Data()->GetSettings()[Prizes];
        prizes = prizes.Integer() + 1;
        MobileServiceProvider::Current()->Local->Commit();
    });
}

std::string DeviceWatch::Difference() const {
    if (!Game::IsLoaded || !_walk.Counts() || Game::IsSskError()) return "";
    if (!_walk.device.Connection().Reachable()) return "";
    // It isn't decided yet which of two saved games goes on.
    if (!MobileServiceProvider::MayUpload()) return "";
    if (!Game::ServiceProvider->IsValid() || !Game::ServiceProvider->OnConnect().IsResolved()) return "";
    const StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    return account && account->Profile ? DifferenceTo(*account) : "";
}

std::string DeviceWatch::DifferenceTo(const StandInAccount& account) const {
    // A server that refuses uploads reports its newer saved game only when the device connects or asks for
    // the player's data.
    const bool takesGames = _walk.device.Connection().Unknown.empty();
    const int level = account.SavedLevel();
    if (takesGames && Game::User->Level() < level)
        return Format("The server has level {}, and level {} is played", level, Game::User->Level());
    const Json* saved = account.Profile->Settings.Find(Prizes);
    const std::int64_t known = saved ? saved->Integer() : 0;
    const std::int64_t here = Game::ServiceProvider->Data()->Setting(Prizes).Integer();
    if (here < known) return Format("The server has {} prizes, and this game {}", known, here);
    // During a level, a failed upload may be repeated late. Until then, it is no fault if the server lacks a
    // prize.
    return here > known && takesGames && !Game::PlayField ? "Prizes are only on this device" : "";
}

void DeviceWatch::AfterStep() {
    const std::string difference = Difference();
    if (std::exchange(_difference, difference) != difference) _since = _walk.Seconds();
    if (!difference.empty() && _walk.Seconds() - std::max(_since, _walk.ExcusedUntil()) > SecondsToFindOut)
        _walk.Fail(difference);
}
