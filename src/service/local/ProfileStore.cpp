#include "service/local/ProfileStore.h"

#include "config/store/FileResourcesLoader.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"
#include "foundation/Format.h"

#include <filesystem>

RECORD_FIELDS_FROM(SavedProfile, BaseApiResponse, KEY("seq", Sequence).OmitDefault());

namespace {
constexpr const char* TAG = "[LocalServiceProvider] ";

bool hasFailed = false;
const bool known = RegisterReset([] { hasFailed = false; });

void Complain(ProfileStore::Loaded& loaded, const std::string& text, const std::string& cause = "") {
    LogMessage(TAG + text + cause);
    loaded.troubles.push_back(cause.empty() ? text : cause);
}

/// False when the text that `read` gives, or fails to, is no usable profile.
template <class Read>
bool TryCopy(ProfileStore::Loaded& loaded, const std::string& name, Read read) {
    try {
        SavedProfile profile = ReadJson<SavedProfile>(read());
        if (ProfileStore::IsUsable(profile.User.Get())) {
            loaded.profile = std::move(profile);
            return true;
        }
        Complain(loaded, "No " + name + " data");
    } catch (const std::runtime_error& error) {
        Complain(loaded, "Cant load " + name + ", ex = ", error.what());
    }
    return false;
}

bool TryFile(ProfileStore::Loaded& loaded, const char* name) {
    return TryCopy(loaded, Format("{}.json", name),
                   [&] { return Files::ReadText(ProfileStore::PathOf(name)); });
}

bool TryPreferences(ProfileStore::Loaded& loaded) {
    const std::string key = ProfileStore::DATA_FILE_PLAYER_PREFS;
    if (Preferences::Has(key))
        return TryCopy(loaded, "user_data from prefs " + key, [&] { return Preferences::GetText(key); });
    Complain(loaded, "No user_data in " + key);
    return false;
}

/// Not every file system knows links.
void LinkOrCopy(const std::string& from, const std::string& to) {
    std::error_code error;
    std::filesystem::create_hard_link(from, to, error);
    if (error && !std::filesystem::copy_file(from, to, error)) std::filesystem::remove(to, error);
}
} // namespace

bool ProfileStore::IsUsable(const ServerUser* user) {
    return user && user->LevelData && user->LevelData->LevelId >= 1;
}

std::string ProfileStore::PathOf(const char* name) {
    return FileResourcesLoader::NoGroup().GetJsonPath(name);
}

ProfileStore::Loaded ProfileStore::Load() {
    Loaded loaded;
    if (hasFailed && TryPreferences(loaded)) return loaded;
    if (TryFile(loaded, DATA_FILE_NAME)) return loaded;
    for (const auto& [name, what] :
         {std::pair{DATA_FILE_NAME_BACKUP, "backup"}, {DATA_FILE_NAME_LAST_SESSION, "last session"}}) {
        if (!TryFile(loaded, name)) continue;
        LogError(Format("{}Loaded data from {}", TAG, what));
        loaded.isFromBackup = true;
        return loaded;
    }
    if (TryPreferences(loaded)) return loaded;
    if (const std::string uid = Preferences::GetText("uid", "-1"); uid != "-1")
        Complain(loaded, "Was UID " + uid + " but no user data");
    return loaded;
}

bool ProfileStore::HasFailed() {
    return hasFailed;
}

void ProfileStore::Save(const SavedProfile& profile) {
    const ServerUser* user = profile.User.Get();
    if (!IsUsable(user))
        return LogMessage(Format("Trying save null data. This will kill the user! Data = null: False, "
                                 "Data.User = null: {}, Data.User.LevelData.LevelId = null: {}",
                                 !user,
                                 user && user->LevelData ? std::to_string(user->LevelData->LevelId) : ""));

    FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    std::string json = WriteJson(profile);
    // The old file becomes the backup under a second name, which spares a write and a wait for the disk.
    const std::string backup = PathOf(DATA_FILE_NAME_BACKUP), previous = backup + ".new";
    std::error_code unheeded; // without a newer backup the older one stays
    std::filesystem::remove(previous, unheeded);
    if (_hasSaved) LinkOrCopy(PathOf(DATA_FILE_NAME), previous);
    hasFailed = !files.SaveJsonString(DATA_FILE_NAME, json);
    if (!hasFailed) {
        if (std::exchange(_hasSaved, true)) std::filesystem::rename(previous, backup, unheeded);
        if (!_savedFirstOfRun) _savedFirstOfRun = files.SaveJsonString(DATA_FILE_NAME_LAST_SESSION, json);
    } else {
        std::filesystem::remove(previous, unheeded);
    }
    Preferences::SetText(DATA_FILE_PLAYER_PREFS, std::move(json));
}

void ProfileStore::Delete() {
    for (const char* name : {DATA_FILE_NAME, DATA_FILE_NAME_BACKUP, DATA_FILE_NAME_LAST_SESSION})
        FileResourcesLoader::NoGroup().RemoveJson(name);
    Preferences::Delete(DATA_FILE_PLAYER_PREFS);
    hasFailed = false;
}
