#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "net/records/ServerRating.h"

#include <memory>

/// The entries of a ranking that the server has sent so far.
template <class Key, class Record>
struct RatingPages {
    using Entries = std::vector<std::shared_ptr<const Record>>;

    OrderedMap<Key, std::shared_ptr<const Record>> Held;
    Entries New; ///< the entries that the last page has added

    Entries ByPlace() const {
        Entries all;
        for (const auto& [key, entry] : Held) all.push_back(entry);
        Sort(all);
        return all;
    }
    static void Sort(Entries& entries) {
        std::ranges::stable_sort(entries, {}, [](const auto& entry) { return entry->Place; });
    }
};

/// The rankings of players and of teams, each for the whole world and for the player's country. The server
/// sends a ranking page by page.
class GlobalRating : public Counted {
public:
    using UserPages = RatingPages<std::string, ServerUserByRating>;
    using TeamPages = RatingPages<int, ServerCommunityByRating>;

    // --- The entries of a ranking, sorted by their places ---
    UserPages::Entries UserByRating(bool world) const { return _scopes[world].users.ByPlace(); }
    const UserPages::Entries& NewUserByRating(bool world) const { return _scopes[world].users.New; }
    TeamPages::Entries CommunityByRating(bool world) const { return _scopes[world].teams.ByPlace(); }
    const TeamPages::Entries& NewCommunityByRating(bool world) const { return _scopes[world].teams.New; }
    /// The team with this number, if the server has sent it with a ranking of players; null otherwise.
    const ServerCommunityBySearch* GetCommunityBySearchById(bool world, int id) const;

    /// Asks the server for the places `from` to `to` of a ranking. Without a connection, no entries are
    /// added.
    Promise<> GetData(bool isCommunity, bool isGlobal, int from, int to);
    void Update(const ServerRating* rating);
    Event<> Updated;

    void ClearUsers(bool world) { _scopes[world].users = {}; }
    void ClearCommunities(bool world) { _scopes[world].teams = {}; }
    void Dispose();

private:
    struct Scope {
        UserPages users;
        TeamPages teams;
        OrderedMap<int, ServerCommunityBySearch> teamsOfUsers;

        void Add(const ServerUserRatingData* page);
        void Add(const ServerRatingData* page);
    };

    Scope _scopes[2]; ///< the rankings of the player's country, and those of the world
};
