#include "devtools/wander/watches/DeviceWatch.h"

#include "foundation/Format.h"
#include "profile/UserData.h"
#include "service/IServiceProvider.h"
#include "service/SaveChoice.h"
#include "standin/StandInServer.h"

void DeviceWatch::AfterStep() {
    if (!Game::IsLoaded || !_walk.Counts() || Game::IsSskError() || SaveChoice::IsOpen()) return;
    if (!Game::ServiceProvider->IsValid() || !Game::ServiceProvider->OnConnect().IsResolved()) return;
    const StandInAccount* account = _walk.device.Server().Accounts.Find(Game::User->Uid());
    if (account && !account->IsLowerChosen && Game::User->Level() < account->SavedLevel())
        _walk.Fail(Format("The server has level {}, and level {} is played", account->SavedLevel(),
                          Game::User->Level()));
}
