#pragma once

#include "events/races/UserRaceBase.h"
#include "ui/windows/events/common/EventWindow.h"

class BasicButton;

/// The base of the races' own windows. Once it has come up, and after each change, everybody moves on from
/// where they were last seen, with the input locked; changes that come meanwhile are shown afterwards.
class RaceWindow : public EventWindow {
    COMPONENT(RaceWindow, EventWindow)
protected:
    void FollowRace(UserRaceBase* race, const char* lockKey);
    UserRaceBase& Race() const { return static_cast<UserRaceBase&>(*_userEvent); }

    /// Resolved when all have arrived.
    virtual Promise<> MoveRows() = 0;
    /// After each move, and when the time runs out.
    virtual void CheckEnd() = 0;
    virtual void OnInfoClick() = 0;
    virtual std::string Description() const;
    void OnTimer() override;

    /// Ends a race that brings nothing and closes the window, so nobody waits for an answer. Gives whether
    /// the player is still where that has left them: only there do they hear of what is next.
    Promise<bool> LeaveLost();
    /// Before the window closes.
    virtual Promise<> ShowLoss() { return Promise<>::Resolved(); }

    Ref<Text> _desc;
    /// The prize was asked for: nothing moves any more, and nobody asks again.
    bool _isEnding = false;

private:
    void Refresh();
    Promise<> ShowChanges();

    Ref<BasicButton> _infoBtn;
    std::string _lockKey;
    bool _hasChanged = false, _isShowing = false, _wasAvailable = true;
};
