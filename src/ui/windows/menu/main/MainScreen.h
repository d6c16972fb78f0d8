#pragma once

#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "ui/hud/menu/MenuScreen.h"

class BasicButton;
class LocationQuestsButton;
class RoyalLeagueButton;
class StartLevelButton;

/// The middle tab of the menu, behind which the location is visible.
class MainScreen : public MenuScreen {
    COMPONENT(MainScreen, MenuScreen)
public:
    Ref<LocationQuestsButton> BtnTasksNew;
    Ref<RoyalLeagueButton> buttonRoyalLeague;
    StartLevelButton* BtnPlay() const;

    /// Updates the buttons. With `fakeLocation`, the button for tasks shows the progress as it was before the
    /// last finished task.
    void UpdateButtons(bool fakeLocation = false);
    /// Updates the buttons, and animates the progress of the tasks. Resolved at the end of this animation.
    Promise<> UpdateButtonsAnim();
    /// Makes `UpdateButtons` do nothing while `locked`. Otherwise the buttons would show the result of a
    /// finished task before its animation does.
    void SetUpdateLock(bool locked);
    /// Does the same as a tap on the button for tasks or on that for the league, whichever is visible.
    void ClickWayOn();

    void OnEnabled() override { UpdateButtons(); }
    void OnStart() override;

private:
    /// Shows either the button for tasks or that for the league. True if this call has shown the one for
    /// tasks.
    bool ArrangeButtons();
    void UpdatePlayLock();
    void OnTasksClick();

    Ref<StartLevelButton> _btnPlay;
    Ref<BasicButton> _btnSettings;
    bool _updateLock = false;
    DelayedCall _change;
    bool _isHeld = false; ///< true if the input is locked; ignores changes shorter than NoticedSeconds
};
