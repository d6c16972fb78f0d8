#pragma once

#include "engine/core/FieldTable.h"

#include <string>
#include <vector>

struct ServerRemoteUser;
struct ServerUser;

/// The uploads from which a saved game has grown, like the commits of a branch. By these lists the device
/// decides which of two saved games goes on: see docs/saved-game.md.
struct SaveHistory {
    /// The number of ids that are left when a device shortens its list.
    static constexpr std::size_t LeastKept = 50;

    std::vector<std::string> Saves; ///< the uploads' ids, the newest last
    /// The id of the first upload after somebody last played. Empty until there is such an upload.
    std::string PlayedSave;

    static SaveHistory Of(const ServerUser& game);
    static SaveHistory Of(const ServerRemoteUser& game);
    void WriteTo(ServerUser& game) const;
    bool operator==(const SaveHistory&) const = default;

    /// The last entry of the list: the id of the newest upload, or a mark after `GiveUp`. "" if the list is
    /// empty.
    std::string Newest() const { return Saves.empty() ? "" : Saves.back(); }
    bool Has(const std::string& id) const;
    /// True if this game has replaced the other one, or has grown from it.
    bool HasGrownFrom(const SaveHistory& other) const { return Has(other.Newest()); }

    /// Adds the id of the next upload, unless it only repeats the newest one.
    void Add(const std::string& content);
    /// Called when the device's game replaces the server's. Adds the newest id of the server's game, so that
    /// the server accepts the next upload.
    void Supersede(const SaveHistory& servers);
    /// Notes that the player has chosen another saved game, which the device hasn't received yet.
    void GiveUp();
    bool IsGivenUp() const;
    /// Called when this game, which the server has sent, replaces the device's. Adds the uploads of the
    /// device's game, because the server may still hold one of them.
    void AddFormer(const SaveHistory& devices);
    /// Shortens a long list. Call this only after the last upload has arrived: until then, the server may
    /// hold a game whose id would be removed.
    void ForgetOldest();
};
