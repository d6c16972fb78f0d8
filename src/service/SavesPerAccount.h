#pragma once

#include "engine/data/Json.h"
#include "service/local/ProfileStore.h"

/// Keeps the saved games of several people who play in the same browser, each under the account that the web
/// page names. While one of them plays, the games of the others are in files of their own.
///
/// Such a file is written before the saved game is cleared for the next player, and deleted after the game
/// has been restored from it. So as long as the file exists, it is the copy that counts.
struct SavesPerAccount {
    SavedProfile Profile;
    std::vector<RawJson> Journaled;
    RawJson LastLevel; ///< the last attempt at a level, if its end hasn't been reported yet
    RECORD(SavesPerAccount);

    /// Moves the present saved game, which belongs to the player `uid`, into that player's file. Throws if
    /// the disk refuses the file, and then leaves the saved game as it is.
    static void PutAside(const std::string& uid);
    /// Restores the saved game of the player `uid` from that player's file. Does nothing if there is no such
    /// file.
    static void BringBack(const std::string& uid);
};
