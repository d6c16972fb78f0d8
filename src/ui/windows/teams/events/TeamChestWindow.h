#pragma once
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/events/common/EventWindow.h"

class CheckpointChest;
class CommunityView;
class TeamStandings;
class TweenSliderFloat;
class UserCommunityEventTeamChest;

/// The team's points on a bar, with a chest at each threshold. All grey for a player who is locked out.
class TeamChestProgressView final : public Component {
    COMPONENT(TeamChestProgressView, Component)
public:
    void Show(UserCommunityEventTeamChest* event);
    /// What the bar shows for a score: the first points are a sliver that can be seen.
    static int ShownScore(int score, int total);

private:
    Ref<TweenSliderFloat> _progressBar;
    Ref<Text> _textTotal;
    Ref<Object> _filler;
    Ref<CheckpointChest> _chestTemplate;
    PrototypeList<CheckpointChest> _chests;
    std::vector<int> _thresholds;
};

/// The team chest: its bar over the members' points. Closed after the end, it hands out what is left.
class TeamChestWindow final : public EventWindow {
    COMPONENT(TeamChestWindow, EventWindow)
public:
    static TeamChestWindow* Of();

private:
    void Init(UserCommunityEventTeamChest* event);
    void Show();
    void OnTimer() override;
    void OnClose() override;
    UserCommunityEventTeamChest* Chest() const;

    Ref<TeamChestProgressView> _progressView;
    Ref<TeamStandings> _playersView;
    Ref<CommunityView> _team;
    Subscription _updates;
};
