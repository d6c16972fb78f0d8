#include "service/local/ProfileStore.h"

#include "config/store/FileResourcesLoader.h"
#include "engine/data/DiskSync.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/ReadablePart.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "foundation/Format.h"
#include "net/rules/SaveHistory.h"

#include <filesystem>

RECORD_FIELDS_FROM(SavedProfile, BaseApiResponse, KEY("seq", Sequence).OmitDefault(),
                   KEY("save", Save).OmitDefault(), KEY("losses", HasLosses).OmitDefault(),
                   KEY("at_server", IsAtServer).OmitDefault(), KEY("other_save", OtherSave).OmitNull());

namespace {
constexpr const char* TAG = "[LocalServiceProvider] ";

bool hasFailed = false;
const bool KNOWN = RegisterReset([] { hasFailed = false; });

/// Returns the numbers of a copy's last operation and last save, which say how new it is.
std::pair<std::int64_t, std::int64_t> AgeOf(std::string_view text) {
    std::pair<std::int64_t, std::int64_t> age;
    try {
        JsonReader reader(text);
        reader.BeginMap();
        for (std::string_view key; age.second == 0 && reader.NextKey(key);)
            if (key == "seq")
                age.first = reader.ReadNumber().integer;
            else if (key == "save")
                age.second = reader.ReadNumber().integer;
            else
                reader.Skip();
    } catch (const JsonError&) {
        // Damage is ignored here, because ReadWhole() checks a copy before it is loaded.
    }
    return age;
}

/// Gives a file a second name. Where the file system has no hard links, the file is copied.
void LinkOrCopy(const std::string& from, const std::string& to) {
    std::error_code error;
    std::filesystem::create_hard_link(from, to, error);
    if (error && !std::filesystem::copy_file(from, to, error)) std::filesystem::remove(to, error);
}
} // namespace

/// One copy of the profile: a file, or the text among the preferences.
struct ProfileStore::Copy {
    std::string name;
    std::string path; ///< empty for the copy among the preferences
    const char* what = "";
    std::string text;
    std::string fault; ///< why the copy can't be read whole
    std::pair<std::int64_t, std::int64_t> age;

    static Copy OfFile(const char* name, const std::string& path, const char* what) {
        Copy copy{.name = Format("{}.json", name), .path = path, .what = what};
        try {
            copy.text = Files::ReadText(path);
        } catch (const FileError& error) {
            copy.fault = error.what();
            copy.isThere = !error.IsMissing();
            return copy;
        }
        copy.Weigh();
        return copy;
    }
    static Copy OfPreference() {
        const std::string key = DATA_FILE_PLAYER_PREFS;
        Copy copy{.name = "user_data from prefs " + key, .what = "preferences"};
        copy.text = Preferences::GetText(key);
        if (Preferences::Has(key))
            copy.Weigh();
        else
            copy.fault = "No user_data in " + key;
        return copy;
    }
    void Weigh() {
        isThere = true;
        age = AgeOf(text);
    }

    bool ReadWhole(SavedProfile& profile) {
        if (!fault.empty()) return false;
        try {
            profile = ReadJson<SavedProfile>(text);
            if (IsUsable(profile.User.Get())) return true;
            fault = "No " + name + " data";
        } catch (const std::runtime_error& error) {
            fault = error.what();
        }
        return false;
    }
    bool ReadSound(SavedProfile& profile, std::vector<std::string>& lost) const {
        if (text.empty()) return false;
        try {
            profile = ReadablePart<SavedProfile>(text, lost);
            return IsUsable(profile.User.Get());
        } catch (const std::runtime_error&) {
            return false;
        }
    }

    bool isThere = false;
};

/// All copies of the profile, beginning with DATA_FILE_NAME, and the one that was chosen to be loaded.
struct ProfileStore::Copies {
    std::vector<Copy> all;
    const Copy* chosen = nullptr;
    bool isWhole = false;          ///< true if the chosen copy has no damage
    std::vector<std::string> lost; ///< damaged values that ReadSound() left out

    Copies() {
        for (const auto& [name, path, what] :
             {std::tuple{DATA_FILE_NAME, PathOf(DATA_FILE_NAME), "the newest file"},
              {DATA_FILE_NAME_BACKUP, PathOf(DATA_FILE_NAME_BACKUP), "backup"},
              {DATA_FILE_NAME, SafePath(), "the last file that was on the disk"},
              {DATA_FILE_NAME_LAST_SESSION, PathOf(DATA_FILE_NAME_LAST_SESSION), "last session"}})
            all.push_back(Copy::OfFile(name, path, what));
        all.push_back(Copy::OfPreference());
    }

    /// Loads the newest copy that can be read whole. If there is none, loads the undamaged parts of a damaged
    /// copy.
    void ChooseInto(SavedProfile& profile) {
        std::vector<Copy*> newestFirst;
        for (Copy& copy : all) newestFirst.push_back(&copy);
        std::ranges::stable_sort(newestFirst, std::greater(), &Copy::age);
        const auto choose = [&](const auto& reads) {
            const auto found = std::ranges::find_if(newestFirst, reads);
            if (found != newestFirst.end()) chosen = *found;
            return chosen != nullptr;
        };
        isWhole = choose([&](Copy* copy) { return copy->ReadWhole(profile); });
        if (isWhole || choose([&](Copy* copy) { return lost.clear(), copy->ReadSound(profile, lost); }))
            return;
        profile = SavedProfile();
    }
};

bool ProfileStore::IsUsable(const ServerUser* user) {
    return user && user->LevelData && user->LevelData->LevelId >= 1;
}

std::string ProfileStore::PathOf(const char* name) {
    return FileResourcesLoader::NoGroup().GetJsonPath(name);
}

std::string ProfileStore::SafePath() {
    return PathOf(DATA_FILE_NAME) + ".safe";
}

ProfileStore::Loaded ProfileStore::Load() {
    _damaged.clear();
    _damagedPreference.clear();
    _hasOnlyDamaged = false;

    Loaded loaded;
    Copies copies;
    copies.ChooseInto(loaded.profile);
    if (copies.isWhole && copies.chosen == &copies.all.front()) return loaded;

    NoteDamaged(copies, loaded);
    for (const std::string& value : copies.lost) LogWarning(TAG + ("Left out of the saved game: " + value));
    if (!copies.lost.empty()) {
        loaded.profile.HasLosses = true;
        // What is left of a damaged saved game gets an empty list of uploads. With the old list, it could
        // replace an undamaged game on the server.
        if (copies.chosen) SaveHistory().WriteTo(*loaded.profile.User);
    }
    if (const Copy* chosen = copies.chosen) {
        const std::string line = Format("{}Loaded data from {}", TAG, chosen->what);
        // If the disk was full, the preferences may have the newest copy. That is no error.
        chosen->path.empty() ? LogMessage(line) : LogError(line);
        loaded.isFromBackup = true;
        return loaded;
    }
    _hasOnlyDamaged = !_damaged.empty() || !_damagedPreference.empty();
    if (const std::string uid = Preferences::GetText("uid", "-1"); uid != "-1") {
        const std::string reason = TAG + ("Was UID " + uid + " but no user data");
        LogWarning(reason);
        loaded.troubles.push_back(reason); // adds the text with `TAG`, unlike `Complain`
        loaded.profile.HasLosses = true;
    }
    return loaded;
}

void ProfileStore::Loaded::Complain(const std::string& text, const std::string& cause, bool isExpected) {
    isExpected ? LogMessage(TAG + text + cause) : LogWarning(TAG + text + cause);
    troubles.push_back(cause.empty() ? text : cause);
}

void ProfileStore::NoteDamaged(Copies& copies, Loaded& loaded) {
    for (Copy& copy : copies.all) {
        SavedProfile unheeded;
        if (&copy == copies.chosen && copies.lost.empty()) continue;
        if (copy.path == SafePath() || copy.ReadWhole(unheeded)) continue;
        const bool isPlain = copy.fault.starts_with("No ");
        loaded.Complain(isPlain ? copy.fault : "Cant load " + copy.name + ", ex = ",
                        isPlain ? "" : copy.fault, !copy.isThere);
        if (!copy.isThere) continue;
        if (copy.path.empty())
            _damagedPreference = copy.text;
        else
            _damaged.push_back(copy.path);
        // Progress may be lost if a damaged copy is newer than the chosen one. If its age can't be read, only
        // DATA_FILE_NAME and the copy in the preferences count as newer.
        const bool mayBeNewest = copy.age.first == 0 && (copy.path.empty() || &copy == &copies.all.front());
        loaded.profile.HasLosses |= !copies.chosen || copy.age > copies.chosen->age || mayBeNewest;
    }
}

bool ProfileStore::HasFailed() {
    return hasFailed;
}

bool ProfileStore::WaitForDisk() {
    hasFailed |= !DiskSync::Finish();
    return !hasFailed;
}

bool ProfileStore::IsUnderWay() {
    if (Clock::IsSimulated()) return WaitForDisk(), false;
    DiskSync::Begin();
    return DiskSync::IsBusy();
}

void ProfileStore::KeepDamaged() {
    std::erase_if(_damaged, [](const std::string& path) {
        return Files::PutAside(path) || !std::filesystem::exists(std::filesystem::symlink_status(path));
    });
    if (_damagedPreference.empty()) return;
    const std::string path = PathOf(DATA_FILE_PLAYER_PREFS);
    if (FileResourcesLoader::WriteTextToFile(path, _damagedPreference) && Files::PutAside(path))
        _damagedPreference.clear();
}

/// Keeps the newest file under a second name once it is on the disk for good. Saves don't wait for the disk,
/// so a power cut could otherwise take several of them at once.
void ProfileStore::KeepSafe() {
    if (DiskSync::IsDue(PathOf(DATA_FILE_NAME))) return;
    std::error_code unheeded;
    std::filesystem::remove(SafePath(), unheeded);
    LinkOrCopy(PathOf(DATA_FILE_NAME), SafePath());
}

void ProfileStore::Save(const SavedProfile& profile) {
    const ServerUser* user = profile.User.Get();
    if (!IsUsable(user))
        return LogMessage(Format("Trying save null data. This will kill the user! Data = null: False, "
                                 "Data.User = null: {}, Data.User.LevelData.LevelId = null: {}",
                                 !user,
                                 user && user->LevelData ? std::to_string(user->LevelData->LevelId) : ""));

    std::string json = WriteJson(profile);
    KeepDamaged();
    KeepSafe();
    // The backup is replaced only after the new file is written.
    const std::string backup = PathOf(DATA_FILE_NAME_BACKUP), previous = backup + ".new";
    std::error_code unheeded; // if the backup can't be replaced, the older one stays
    std::filesystem::remove(previous, unheeded);
    if (_hasSaved) LinkOrCopy(PathOf(DATA_FILE_NAME), previous);
    const auto write = [&](const char* name) {
        return FileResourcesLoader::WriteTextToFile(PathOf(name), json, Sync::Later);
    };
    hasFailed = !write(DATA_FILE_NAME);
    if (!hasFailed) {
        if (std::exchange(_hasSaved, true)) std::filesystem::rename(previous, backup, unheeded);
        if (!_savedFirstOfRun) _savedFirstOfRun = write(DATA_FILE_NAME_LAST_SESSION);
        DiskSync::Begin();
    } else {
        std::filesystem::remove(previous, unheeded);
    }
    Preferences::SetText(DATA_FILE_PLAYER_PREFS, std::move(json));
}

void ProfileStore::Delete() {
    for (const char* name : {DATA_FILE_NAME, DATA_FILE_NAME_BACKUP, DATA_FILE_NAME_LAST_SESSION})
        FileResourcesLoader::NoGroup().RemoveJson(name);
    std::error_code unheeded;
    std::filesystem::remove(SafePath(), unheeded);
    Preferences::Delete(DATA_FILE_PLAYER_PREFS);
    hasFailed = false;
}
