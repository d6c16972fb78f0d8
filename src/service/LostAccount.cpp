#include "service/LostAccount.h"

#include "config/store/FileResourcesLoader.h"
#include "core/Game.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "service/MobileServiceProvider.h"
#include "service/local/LocalServiceProvider.h"
#include "social/SocialNetwork.h"
#include "social/adapters/AbstractSocialAdapter.h"

namespace {
struct Found {
    bool isInstallKnown;
};
std::optional<Found> found;
const bool KNOWN = RegisterReset([] { found.reset(); });

/// Whatever the new account's server may hold, the player is asked before it takes this game's place.
void KeepGame() {
    LocalServiceProvider& local = *MobileServiceProvider::Current()->Local;
    if (!ProfileStore::IsUsable(local.Data.User.Get())) return;
    local.Data.IsAtServer = false;
    local.Commit();
}
} // namespace

void LostAccount::NoteFound(bool isInstallKnown) {
    found = {isInstallKnown};
}

bool LostAccount::IsFound() {
    return found.has_value();
}

bool LostAccount::LeaveBehind() {
    FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    RegisterDataFile& keys = Game::User->RegisterData->DataFile;
    auto former = files.TryLoadJsonFromFile<std::vector<RegisterDataFile>>(FormerKeysFile)
                      .value_or(std::vector<RegisterDataFile>());
    former.push_back(keys);
    if (!files.SaveJson(FormerKeysFile, former)) return false;

    KeepGame();
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter()) adapter->Logout();
    keys.Uid.clear();
    keys.AuthKey.clear();
    if (!found->isInstallKnown) keys = {};
    using Data = UserRegisterData;
    for (const auto& [key, value] : {std::pair{Data::UID_KEY, keys.Uid},
                                     {Data::AUTH_KEY_KEY, keys.AuthKey},
                                     {Data::MOBILE_UID_KEY, keys.MobileUid},
                                     {Data::MOBILE_AUTH_KEY_KEY, keys.MobileAuthKey}})
        Preferences::SetText(key, value);
    Preferences::Flush();
    files.SaveJson(Data::REGISTER_DATA_FILE, keys);
    found.reset();
    return true;
}
