#include "devtools/wander/watches/DeviceWatch.h"

#include "core/Game.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "profile/UserData.h"
#include "service/SaveChoice.h"
#include "standin/StandInServer.h"

static constexpr double SecondsToFindOut = 60;

void DeviceWatch::AfterStep() {
    if (!Game::IsLoaded || !_walk.Counts() || Game::IsSskError() || SaveChoice::IsOpen())
        return _behindSince.reset();
    if (!Game::ServiceProvider->IsValid() || !Game::ServiceProvider->OnConnect().IsResolved())
        return _behindSince.reset();
    const StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    if (!account || account->IsLowerChosen || Game::User->Level() >= account->SavedLevel())
        return _behindSince.reset();
    if (!_behindSince) _behindSince = _walk.Seconds();
    if (_walk.Seconds() - std::max(*_behindSince, _walk.ExcusedUntil()) > SecondsToFindOut)
        _walk.Fail(Format("The server has level {}, and level {} is played", account->SavedLevel(),
                          Game::User->Level()));
}
