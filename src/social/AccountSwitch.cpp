/*
 * Replaces the account in steps that can be repeated. `Apply` checks the new account, writes it
 * whole into one file, and runs `Complete`, which saves the profile, clears the journal, moves a
 * guest's purchases, changes the uid, and removes the file last. While that file exists,
 * `CompleteInterrupted` can run the same steps at the next start.
 */
#include "social/AccountSwitch.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "net/operations/LocalSaveOperations.h"
#include "offers/store/CreditedPurchases.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "social/MobileSocialConnector.h"

RECORD_FIELDS(AccountSwitch, KEY("uid", Uid), KEY("auth_key", AuthKey), KEY("profile", Profile),
              KEY("serv_global", Global), KEY("guest_uid", GuestUid));

static void SaveProfile(const Maybe<ServerUser>& user, const Maybe<ServerGlobalData>& global) {
    Game::ServiceProvider->RequestPromise(LocalSaveServerProfileOperation(user, global, false));
}

void AccountSwitch::Apply() {
    if (Uid.empty() || AuthKey.empty() || !ProfileStore::IsUsable(Profile.Get()))
        throw std::runtime_error("The account is not whole");
    // Decided before `Complete` changes the uid, because `HasSignIn` compares with the present
    // one. The file keeps the result for a completion after a restart.
    if (!MobileSocialConnector::HasSignIn()) GuestUid = CurrentUid();
    if (!FileResourcesLoader::NoGroup().SaveJson(FileName, *this))
        throw ExpectedError("The account can't be stored");
    // A copy, because `Complete` saves the new profile over this data.
    const BaseApiResponse former = *Game::ServiceProvider->Data();
    try {
        Complete();
    } catch (...) {
        SaveProfile(former.User, former.Global);
        // Otherwise the next start would complete the switch that has just failed.
        FileResourcesLoader::NoGroup().RemoveJson(FileName);
        throw;
    }
}

void AccountSwitch::CompleteInterrupted() {
    const auto waiting = FileResourcesLoader::NoGroup().TryLoadJsonFromFile<AccountSwitch>(FileName);
    if (!waiting) return;
    // This service provider is only for `Complete`, which ends the provider's journal. The loading game then
    // creates another provider.
    Game::ServiceProvider = Make<MobileServiceProvider>();
    waiting->Complete();
}

void AccountSwitch::Complete() const {
    SaveProfile(Profile, Global);
    // Reads the file back, because `SaveProfile` doesn't fail if the disk refuses the file.
    if (Files::ReadText(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME)) !=
        WriteJson(MobileServiceProvider::Current()->Local->Data))
        throw ExpectedError("The account's profile can't be stored");
    // Otherwise, the old account's operations would be uploaded for the new one.
    Game::ServiceProvider->ClearLogs();
    if (!GuestUid.empty()) CreditedPurchases::ChangeOwner(GuestUid, Uid);
    Game::User->RegisterData->ChangeUid(Uid, AuthKey);
    // Comes before the removal of the file, so that a crash in between still leaves the switch
    // repeatable.
    Preferences::Flush();
    FileResourcesLoader::NoGroup().RemoveJson(FileName);
}
