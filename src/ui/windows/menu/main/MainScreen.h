#pragma once

#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "ui/hud/menu/MenuScreen.h"

class BasicButton;
class LocationQuestsButton;
class RoyalLeagueButton;
class StartLevelButton;

/// The middle tab, through which the location is seen. It keeps its buttons in step with the player's level,
/// location and league.
class MainScreen : public MenuScreen {
    COMPONENT(MainScreen, MenuScreen)
public:
    Ref<LocationQuestsButton> BtnTasksNew;
    Ref<RoyalLeagueButton> buttonRoyalLeague;
    StartLevelButton* BtnPlay() const;

    /// With `fakeLocation` the tasks' button shows one finished quest fewer.
    void UpdateButtons(bool fakeLocation = false);
    /// Resolved when the progress has glided in.
    Promise<> UpdateButtonsAnim();
    /// While a quest is being shown, the buttons must not tell its outcome early.
    void SetUpdateLock(bool locked);
    /// Presses whichever stands beside the play button: the league's or the tasks'.
    void ClickWayOn();

    void OnEnabled() override { UpdateButtons(); }
    void OnStart() override;

private:
    /// True when the tasks' button is shown.
    bool ArrangeButtons();
    void UpdatePlayLock();
    void OnTasksClick();

    Ref<StartLevelButton> _btnPlay;
    Ref<BasicButton> _btnSettings;
    bool _updateLock = false;
    DelayedCall _change;
    bool _isHeld = false; ///< input is locked, for long enough to be noticed
};
