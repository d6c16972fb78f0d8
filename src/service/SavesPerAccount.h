#pragma once

#include "engine/data/Json.h"
#include "service/local/ProfileStore.h"

/// Several people may play at one browser, each under the account that their page names. While one plays, the
/// games of the others lie in files of their own, as the server may not have heard of all their levels.
///
/// Such a file is written whole before the saved game is cleared for the next player, and deleted only when
/// the game is back in its place. So if the program ends in between, the file is the copy that counts.
struct SavesPerAccount {
    SavedProfile Profile;
    std::vector<RawJson> Journaled;
    RawJson LastLevel; ///< one that was cut off
    RECORD(SavesPerAccount);

    /// The game that is in its place is this player's. Throws, with nothing changed, when the disk doesn't
    /// take it.
    static void PutAside(const std::string& uid);
    /// Nothing happens for one who has no such file.
    static void BringBack(const std::string& uid);
};
