#pragma once

#include "net/operations/LevelOperations.h"

/// Counts the end of a level in most of the player's events, and copies their changed records into the
/// answer.
class EventsAtLevelEnd {
public:
    EventsAtLevelEnd(BaseApiResponse& profile, const LevelEndOperation::Request& request,
                     LevelEndOperation::Response& response)
        : _profile(profile)
        , _request(request)
        , _response(response) {}

    /// Counts a won level in the events. `points` is its value in those events where harder levels count
    /// more.
    void OnWin(int points);
    void OnLoss();

    /// True if the event had ended when the level was played.
    bool IsOver(const ServerEventData& event) const;

private:
    void UpdatePasses();
    void UpdateTeamChest(int points);
    void UpdateTeamBattle(int points);
    void UpdateCups(int points);
    void UpdateTemples(int points);
    void UpdateRaces(bool isWin);
    /// Counts the level in a race, by the rule for that kind of race. True if the race may have changed.
    bool Score(ServerRaceEventData& race, bool isWin) const;
    bool Score(ServerMouseRaceData& race, bool isWin) const;
    bool Score(ServerMidnightRaceData& race, bool isWin) const;
    void UpdateContests();
    void UpdateHunger(bool isWin);
    /// True if the team event had ended when the level was played.
    bool HasRunOut(const ServerCommunityEventData& event) const;

    BaseApiResponse& _profile;
    const LevelEndOperation::Request& _request;
    LevelEndOperation::Response& _response;
};
