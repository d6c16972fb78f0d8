#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class UserEventMidnightRace;

/// The base of one player's lane in a race in which players must win levels in a row. The derived class shows
/// how the player's figure rises and falls.
class StageRaceLane : public ParticipantView {
    COMPONENT(StageRaceLane, ParticipantView)
public:
    /// Prepares an empty lane, before it gets a player.
    virtual void Init(UserEventMidnightRace* race);
    /// Gives the lane to a player, and places the figure where its next move begins.
    void SetUser(const EventUserData& user);
    Promise<> UpdateProgress(EventUserData user);

    int Place() const { return _user.Place; }
    /// Returns the object at which a bubble shows the winner's prize.
    virtual Object* MedalRect() const { return _infoPanel; }

protected:
    virtual void ShowFigure(bool isOwn) = 0;
    virtual void ShowLeader(bool leads) = 0;
    /// The score from which a figure starts if no earlier score of its player is known.
    virtual int FirstValue(int score) const = 0;
    /// Moves the figure to this score at once. A score below 0 shows a figure that has fallen.
    virtual void StandAt(int value) = 0;
    /// Moves the figure from the score `value` - 1 to the score `value`.
    virtual Promise<> RiseTo(int value) = 0;
    virtual Promise<> FallFrom(int value) = 0;

    Keep<UserEventMidnightRace> _race;
    Ref<Object> _infoPanel;

private:
    bool IsOwnLoss() const;

    float _startSpread = 0.15f; ///< longest random delay before a figure begins to rise, in seconds
    EventUserData _user;
    int _currentValue = 0;
    bool _wasFailed = false;
};
