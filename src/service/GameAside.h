#pragma once

#include "engine/data/Json.h"
#include "service/local/ProfileStore.h"

/// Several people may play at one browser, each under the account that their page names. Whoever's turn it
/// isn't has their game in a file of its own: it may hold levels of which the server has never heard.
///
/// Such a file is written whole before the game is taken from its place, and deleted only when that has it
/// again, so wherever the game is ended on the way, the file is what counts.
struct GameAside {
    SavedProfile Profile;
    std::vector<RawJson> Journaled;
    RawJson LastLevel; ///< one that was cut off
    RECORD(GameAside);

    /// The game that is in its place is this player's. Throws, with nothing changed, when the disk doesn't
    /// take it.
    static void PutAside(const std::string& uid);
    /// Nothing happens for one who has no such file.
    static void TakeUp(const std::string& uid);
};
