#pragma once

#include "events/races/UserRaceBase.h"
#include "ui/windows/events/common/EventWindow.h"

class BasicButton;

/// The base of the windows of a race. After the window has opened, and after each change of the race, all
/// figures move from where the player last saw them to their present scores, while the input is locked.
/// Changes that arrive during the moves are shown afterwards.
class RaceWindow : public EventWindow {
    COMPONENT(RaceWindow, EventWindow)
protected:
    void FollowRace(UserRaceBase* race, const char* lockKey);
    UserRaceBase& Race() const { return static_cast<UserRaceBase&>(*_userEvent); }

    /// Moves all figures to their players' scores. Resolved when all have arrived.
    virtual Promise<> MoveRows() = 0;
    /// Shows the end of the race if it is over. Called after the figures have moved, and when the time runs
    /// out.
    virtual void CheckEnd() = 0;
    virtual void OnInfoClick() = 0;
    virtual std::string Description() const;
    void OnTimer() override;

    /// Ends a race without a prize for the player, and closes the window without waiting for the server.
    /// Resolved with true if the player is still on the same screen when the server has answered: only then
    /// may the next race be offered.
    Promise<bool> LeaveLost();
    /// Shows that the player has lost. Resolved when the window may close.
    virtual Promise<> ShowLoss() { return Promise<>::Resolved(); }

    Ref<Text> _desc;
    /// True after the window has begun to end the race: figures no longer move, and a second tap does
    /// nothing.
    bool _isEnding = false;

private:
    void Refresh();
    Promise<> ShowChanges();

    Ref<BasicButton> _infoBtn;
    std::string _lockKey;
    bool _hasChanged = false, _isShowing = false, _wasAvailable = true;
};
