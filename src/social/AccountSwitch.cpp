#include "social/AccountSwitch.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "net/operations/LocalSaveOperations.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/ProfileStore.h"

RECORD_FIELDS(AccountSwitch, KEY("uid", Uid), KEY("auth_key", AuthKey), KEY("profile", Profile),
              KEY("serv_global", Global));

void AccountSwitch::Apply() const {
    if (Uid.empty() || AuthKey.empty() || !ProfileStore::IsUsable(Profile.Get()))
        throw std::runtime_error("The account is not whole");
    if (!FileResourcesLoader::NoGroup().SaveJson(FileName, *this))
        throw std::runtime_error("The account can't be stored");
    Complete();
}

void AccountSwitch::CompleteInterrupted() {
    const auto waiting = FileResourcesLoader::NoGroup().TryLoadJsonFromFile<AccountSwitch>(FileName);
    if (!waiting) return;
    // One of its own: a gateway that has cleared its journal keeps none.
    Game::ServiceProvider = Make<MobileServiceProvider>();
    waiting->Complete();
}

void AccountSwitch::Complete() const {
    Game::ServiceProvider->ClearLogs(); // or what the old account did would be uploaded as the new one's
    Game::ServiceProvider->RequestPromise(LocalSaveServerProfileOperation(Profile, Global, false)).Close();
    Game::User->RegisterData->ChangeUid(Uid, AuthKey);
    Preferences::Flush();
    FileResourcesLoader::NoGroup().RemoveJson(FileName);
}
