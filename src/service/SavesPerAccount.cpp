/*
 * Swaps the saved game in use with files that are named after a player. A game consists of the
 * profile, the journal and the record of the last level. PutAside() gathers the three into one
 * file and then clears their places; BringBack() clears the places, fills them from the file and
 * then deletes it.
 */
#include "service/SavesPerAccount.h"

#include "config/store/FileResourcesLoader.h"
#include "engine/data/Digest.h"
#include "gameplay/level/GameStats.h"
#include "service/Journal.h"

RECORD_FIELDS(SavesPerAccount, KEY("profile", Profile), KEY("journal", Journaled),
              KEY("last_level", LastLevel));

namespace {
/// Returns the name of a player's file. It has a hash of the uid, because a uid from a web page may be any
/// text.
std::string FileOf(const std::string& uid) {
    return "player_" + Md5Text(uid);
}

void ClearPlace() {
    ProfileStore::Delete();
    Journal().Clear();
    FileResourcesLoader::NoGroup().RemoveJson(GameStats::SavedRecord);
}
} // namespace

void SavesPerAccount::PutAside(const std::string& uid) {
    FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    // An existing file may be left from a BringBack() that failed halfway. What is in use may then
    // be incomplete and must not overwrite it, so it is just cleared.
    if (!Files::Exists(files.GetJsonPath(FileOf(uid)))) {
        SavesPerAccount game{.Profile = ProfileStore().Load().profile};
        Journal journal;
        if (ProfileStore::IsUsable(game.Profile.User.Get()))
            journal.Read(game.Profile.Sequence);
        else
            journal.Read();
        game.Journaled = journal.Oldest(journal.Count());
        game.LastLevel = files.TryLoadJsonFromFile<RawJson>(GameStats::SavedRecord).value_or(RawJson());
        if (!files.SaveJson(FileOf(uid), game)) throw ExpectedError("The last player's game can't be stored");
    }
    ClearPlace();
}

void SavesPerAccount::BringBack(const std::string& uid) {
    FileVersionsByGroup& files = FileResourcesLoader::NoGroup();
    const std::string path = files.GetJsonPath(FileOf(uid));
    if (!Files::Exists(path)) return;
    const auto game = files.TryLoadJsonFromFile<SavesPerAccount>(FileOf(uid));
    if (!game) return void(Files::PutAside(path)); // the file is damaged
    // Clears after the file has proved readable. It also lets a failed attempt be repeated:
    // without it, the journal records would be added twice.
    ClearPlace();
    Journal journal;
    for (const RawJson& record : game->Journaled) journal.Add(record.text);
    if (!game->LastLevel.text.empty()) files.SaveJson(GameStats::SavedRecord, game->LastLevel);
    ProfileStore().Save(game->Profile);
    // The file may go only when the disk has the profile.
    if (!ProfileStore::WaitForDisk()) throw ExpectedError("The player's game can't be stored");
    Files::Delete(path);
}
