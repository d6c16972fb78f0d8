#pragma once

#include "net/operations/LevelOperations.h"

/// What the end of a level does to the live events that the player takes part in. Each record that it touches
/// is copied into the answer.
class EventsAtLevelEnd {
public:
    EventsAtLevelEnd(BaseApiResponse& profile, const LevelEndOperation::Request& request,
                     LevelEndOperation::Response& response)
        : _profile(profile)
        , _request(request)
        , _response(response) {}

    /// `points` is what the level is worth where harder ones count more.
    void OnWin(int points);
    void OnLoss();

    /// A room stays in the profile until its prize is fetched, but its places are settled when its time is
    /// up.
    bool IsOver(const ServerEventData& event) const;

private:
    void UpdatePasses();
    void UpdateTeamChest(int points);
    void UpdateTeamBattle(int points);
    void UpdateCups(int points);
    void UpdateTemples(int points);
    void UpdateRaces(bool isWin);
    /// By the record's own rule. False when the level has changed nothing.
    bool Score(ServerRaceEventData& race, bool isWin) const;
    bool Score(ServerMouseRaceData& race, bool isWin) const;
    bool Score(ServerMidnightRaceData& race, bool isWin) const;
    void UpdateContests();
    void UpdateHunger(bool isWin);
    /// The places are settled then, though the player may not have fetched the prizes yet.
    bool HasRunOut(const ServerCommunityEventData& event) const;

    BaseApiResponse& _profile;
    const LevelEndOperation::Request& _request;
    LevelEndOperation::Response& _response;
};
