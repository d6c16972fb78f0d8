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
bool isAccountLost = false;
const bool KNOWN = RegisterReset([] { isAccountLost = false; });

std::vector<RegisterDataFile> FormerKeys() {
    return FileResourcesLoader::NoGroup()
        .TryLoadJsonFromFile<std::vector<RegisterDataFile>>(LostAccount::FormerKeysFile)
        .value_or(std::vector<RegisterDataFile>());
}

/// Whatever the new account's server may hold, the player is asked before it takes this game's place.
void KeepGame() {
    LocalServiceProvider& local = *MobileServiceProvider::Current()->Local;
    if (!ProfileStore::IsUsable(local.Data.User.Get())) return;
    local.Data.IsAtServer = false;
    local.Commit();
}
} // namespace

void LostAccount::NoteFound() {
    isAccountLost = true;
}

bool LostAccount::IsFound() {
    return isAccountLost;
}

bool LostAccount::LeaveBehind() {
    FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    RegisterDataFile& keys = Game::User->RegisterData->DataFile;
    std::vector<RegisterDataFile> former = FormerKeys();
    former.push_back(keys);
    if (!files.SaveJson(FormerKeysFile, former)) return false;

    KeepGame();
    if (AbstractSocialAdapter* adapter = SocialNetwork::CurrentAdapter()) adapter->Logout();
    keys.Uid.clear();
    keys.AuthKey.clear();
    using Data = UserRegisterData;
    for (const char* key : {Data::UID_KEY, Data::AUTH_KEY_KEY}) Preferences::SetText(key, "");
    Preferences::Flush();
    files.SaveJson(Data::REGISTER_DATA_FILE, keys);
    isAccountLost = false;
    return true;
}

bool LostAccount::WasLeftBehindOn(const std::string& muid) {
    return std::ranges::count(FormerKeys(), muid, &RegisterDataFile::MobileUid);
}
