#pragma once

#include "net/records/BaseApiResponse.h"

/// Merges the server's data of the player's team, and of the team's two events, into the profile. For
/// `lastWordAt`, see LocalSaveServerGlobalDataOperation.
class TeamMerge {
public:
    TeamMerge(BaseApiResponse& profile, BaseApiResponse& response, std::int64_t lastWordAt)
        : _profile(profile)
        , _response(response)
        , _lastWordAt(lastWordAt) {}

    void Merge(const ServerCommunity& newer);

private:
    using Chest = ServerCommunityEventTeamChestData;
    using Battle = ServerCommunityEventTeamBattleData;

    int TeamId() const { return _profile.GetUserCommunity().Id.value_or(0); }
    void MergeTeam(const ServerCommunity& newer);
    void MergeChest(Chest& own, const Chest& newer) const;
    void MergeBattle(Battle& own, const Battle& newer) const;
    void MergeScores(const ServerCommunityEventData& event, MaybeMap<std::string, int>& own,
                     const MaybeMap<std::string, int>& newer) const;
    void LeaveEvents();

    BaseApiResponse& _profile;
    BaseApiResponse& _response;
    const std::int64_t _lastWordAt;
};
