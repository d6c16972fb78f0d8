#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class UserEventMidnightRace;

/// One player's upright lane in a race of wins in a row. It knows when its player has risen or fallen; how
/// that looks is up to its kinds. A player who has fallen stays down.
class StageRaceLane : public ParticipantView {
    COMPONENT(StageRaceLane, ParticipantView)
public:
    /// As a lane that nobody has yet.
    virtual void Init(UserEventMidnightRace* race);
    /// Stands where the player was last seen.
    void SetUser(const EventUserData& user);
    Promise<> UpdateProgress(EventUserData user);

    int Place() const { return _user.Place; }
    /// What a hint at the winner's prize points at.
    virtual Object* MedalRect() const { return _infoPanel; }

protected:
    virtual void ShowFigure(bool isOwn) = 0;
    virtual void ShowLeader(bool leads) = 0;
    /// Of one who wasn't seen before.
    virtual int FirstValue(int score) const = 0;
    /// At once; below 0 as one who has fallen.
    virtual void StandAt(int value) = 0;
    /// From the value below.
    virtual Promise<> RiseTo(int value) = 0;
    virtual Promise<> FallFrom(int value) = 0;

    Keep<UserEventMidnightRace> _race;
    Ref<Object> _infoPanel;

private:
    bool IsOwnLoss() const;

    float _startSpread = 0.15f; ///< seconds, so that the lanes don't move in step
    EventUserData _user;
    int _currentValue = 0;
    bool _wasFailed = false;
};
