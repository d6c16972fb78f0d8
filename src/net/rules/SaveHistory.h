#pragma once

#include "engine/core/FieldTable.h"

#include <string>
#include <vector>

struct ServerRemoteUser;
struct ServerUser;

/// The uploads from which a saved game has grown, like the commits of a branch. The device compares the lists
/// of two saved games to decide which one goes on: see docs/saved-game.md.
struct SaveHistory {
    /// The number of ids that are left when a device shortens its list.
    static constexpr std::size_t LeastKept = 50;

    std::vector<std::string> Saves; ///< the uploads' ids, the newest last
    /// The id of the first upload after the player last played; empty until that upload gets its id.
    std::string PlayedSave;

    static SaveHistory Of(const ServerUser& game);
    static SaveHistory Of(const ServerRemoteUser& game);
    void WriteTo(ServerUser& game) const;
    bool operator==(const SaveHistory&) const = default;

    /// The last entry of the list: the id of the newest upload, or a mark after `GiveUp`. "" if the list is
    /// empty.
    std::string Newest() const { return Saves.empty() ? "" : Saves.back(); }
    bool Has(const std::string& id) const;
    /// True if this saved game has grown from the other one, or has replaced it.
    bool HasGrownFrom(const SaveHistory& other) const { return Has(other.Newest()); }

    /// Adds the id of the next upload, unless it only repeats the newest one.
    void Add(const std::string& content);
    /// Called when the device's game replaces the server's. Adds the newest id of the server's game, so that
    /// the server accepts the next upload.
    void Supersede(const SaveHistory& servers);
    /// Notes that the player has chosen another saved game, which the device hasn't received yet.
    void GiveUp();
    bool IsGivenUp() const;
    /// Adds the upload ids of the device's game, which this game replaces.
    void AddFormer(const SaveHistory& devices);
    /// Shortens a long list. Call this only after the last upload has arrived: until then, the server may
    /// hold a game whose id would be removed.
    void ForgetOldest();
};
