#pragma once

#include "ui/framework/controls/buttons/BasicButton.h"

class Text;
struct LeagueState;

/// Takes the place of the tasks' button when the locations have run out: the player's rank in the league and
/// the time that is left, or an invitation to the next one.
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
