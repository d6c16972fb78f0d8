#pragma once

#include "events/races/UserRaceBase.h"
#include "ui/windows/events/common/EventWindow.h"

class BasicButton;

/// The base of the windows that show how far the players of a race have come. The players' figures move to
/// their scores when the window has opened, and again when the race has changed.
class RaceWindow : public EventWindow {
    COMPONENT(RaceWindow, EventWindow)
protected:
    void FollowRace(UserRaceBase* race, const char* lockKey);
    UserRaceBase& Race() const { return static_cast<UserRaceBase&>(*_userEvent); }

    /// Moves the figures to their players' scores.
    virtual Promise<> MoveRows() = 0;
    /// Handles the end of the race, if the race is over. Called after `MoveRows`.
    virtual void CheckEnd() = 0;
    virtual void OnInfoClick() = 0;
    virtual std::string Description() const;
    void OnTimer() override;

    /// Ends a race without a prize for the player, and closes the window. Resolved with true if the next race
    /// may be offered, because the player is still on the same screen.
    Promise<bool> LeaveLost();
    /// Shows that the player has lost. Resolved when the window may close.
    virtual Promise<> ShowLoss() { return Promise<>::Resolved(); }

    Ref<Text> _desc;
    /// Keeps the window from ending the race twice.
    bool _isEnding = false;

private:
    void Refresh();
    Promise<> ShowChanges();

    Ref<BasicButton> _infoBtn;
    std::string _lockKey;
    bool _hasChanged = false, _isShowing = false, _wasAvailable = true;
};
