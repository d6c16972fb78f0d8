#pragma once

#include "ui/framework/controls/buttons/BasicButton.h"

class Text;
struct LeagueState;

/// The button of the league, which replaces the button of the tasks when nothing is left to rebuild, or when
/// the player is in a league. While the player's league runs, shows the player's rank and the time left.
class RoyalLeagueButton : public BasicButton {
    COMPONENT(RoyalLeagueButton, BasicButton)
public:
    void UpdateState();
    void Show(const LeagueState& league);
    void OnBtnClick();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnAwake() override;

private:
    void ShowTexts(const LeagueState& league);

    Ref<Object> progressView;
    Ref<Text> timerText;
    Ref<Text> textRank;
    Ref<Text> textSolo;

    Subscription _countdown;
};
