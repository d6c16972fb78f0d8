#pragma once

#include "engine/core/FieldTable.h"

#include <string>
#include <vector>

struct ServerRemoteUser;
struct ServerUser;

/// The uploads that a saved game has grown from, as a branch has commits. The list travels with the game,
/// among the player's settings, and says which of two games goes on: docs/saved-game.md has the rule.
struct SaveHistory {
    /// So many ids stay when a device cuts its list. The server never cuts one.
    static constexpr std::size_t LeastKept = 50;

    std::vector<std::string> Saves; ///< the uploads' ids, the newest last
    /// The last upload before which somebody had played, and not only looked at the game. Empty when somebody
    /// has played since the newest.
    std::string PlayedSave;

    static SaveHistory Of(const ServerUser& game);
    static SaveHistory Of(const ServerRemoteUser& game);
    void WriteTo(ServerUser& game) const;
    bool operator==(const SaveHistory&) const = default;

    /// Empty for a game that was never uploaded.
    std::string Newest() const { return Saves.empty() ? "" : Saves.back(); }
    bool Has(const std::string& id) const;
    /// The other game is an earlier state of this one, or has given way to it.
    bool HasGrownFrom(const SaveHistory& other) const { return Has(other.Newest()); }

    /// Adds the id of the next upload. The same content after the same upload has the same id, so a repeated
    /// upload is no new one.
    void Add(const std::string& content);
    /// The device's game goes on in place of the server's, and the server takes its next upload. That counts
    /// as played: on a device that has won something in the server's game, the player is asked.
    void Supersede(const SaveHistory& servers);
    /// The player has chosen another game, which has yet to come.
    void GiveUp();
    bool IsGivenUp() const;
    /// The server has sent this game in place of the device's, whose uploads it may still hold.
    void AddFormer(const SaveHistory& devices);
    /// Cuts a list that has grown long. Only for a game whose last upload has arrived: until then the server
    /// may hold a game whose id would be cut off.
    void ForgetOldest();
};
