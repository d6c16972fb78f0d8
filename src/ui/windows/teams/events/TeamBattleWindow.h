#pragma once
#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/windows/events/common/EventWindow.h"

class ButtonText;
class CommunityView;
class TeamStandings;
class UserCommunityEventTeamBattle;

/// The window of the team battle, an event. One tab ranks the teams, the other one the members of the
/// player's team. After the battle, the player takes the rewards here.
class TeamBattleWindow final : public EventWindow {
    COMPONENT(TeamBattleWindow, EventWindow)
public:
    enum class TeamBattleRatingType { Clans, Players };

    static TeamBattleWindow* Of();

private:
    void Init(UserCommunityEventTeamBattle* event);
    void Draw();
    void DrawResult();
    void DrawStandings();
    void OnTimer() override;
    void OnClose() override;

    void SelectTab(TeamBattleRatingType type) { _tabs.SelectTab(static_cast<int>(type)); }
    bool IsRewardDue() const;
    void OnBtnInfoClick();
    void OnBtnPlayClick();
    void OnBtnContinueClick();
    void OnBtnTakeRewardClick();
    UserCommunityEventTeamBattle* Battle() const;

    TabPages _tabs;
    Ref<TeamStandings> _ratingView;
    Ref<Object> _animContainer, _endContainer, _closeButton;
    Ref<CommunityView> _team;
    Ref<Text> _placeText;
    Ref<ItemCountView> _teamReward;
    Ref<BasicButton> _infoButton;
    Ref<ButtonText> _playButton, _continueButton, _takeButton;

    TeamBattleRatingType _ratingType = TeamBattleRatingType::Clans;
    bool _hasTakingFailed = false; ///< a reward couldn't be taken: the player may close the window
    Subscription _updates, _states;
};
