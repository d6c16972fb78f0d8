#pragma once

#include "engine/core/Event.h"
#include "engine/core/Promise.h"
#include "net/records/ServerRating.h"

#include <memory>

/// The pages of one leaderboard that have come so far. Entries are shared, so that a list on the screen can
/// keep its rows while the next page arrives.
template <class Key, class Record>
struct RatingPages {
    using Entries = std::vector<std::shared_ptr<const Record>>;

    OrderedMap<Key, std::shared_ptr<const Record>> Held;
    Entries New; ///< what the last page has added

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

/// The leaderboards of players and of teams, each for the world and for the player's country. They grow page
/// by page, and begin anew with a first page.
class GlobalRating : public Counted {
public:
    using UserPages = RatingPages<std::string, ServerUserByRating>;
    using TeamPages = RatingPages<int, ServerCommunityByRating>;

    // --- By place ---
    UserPages::Entries UserByRating(bool world) const { return _scopes[world].users.ByPlace(); }
    const UserPages::Entries& NewUserByRating(bool world) const { return _scopes[world].users.New; }
    TeamPages::Entries CommunityByRating(bool world) const { return _scopes[world].teams.ByPlace(); }
    const TeamPages::Entries& NewCommunityByRating(bool world) const { return _scopes[world].teams.New; }
    /// The team of a listed player; null if it isn't known.
    const ServerCommunityBySearch* GetCommunityBySearchById(bool world, int id) const;

    /// Asks for the places `from` to `to`. Where that can't be, it is resolved at once, and nothing is new.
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

    Scope _scopes[2]; ///< the country, the world
};
