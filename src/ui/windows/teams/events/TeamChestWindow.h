#pragma once
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/events/common/EventWindow.h"

class CheckpointChest;
class CommunityView;
class TeamStandings;
class TweenSliderFloat;
class UserCommunityEventTeamChest;

/// A progress bar of the team's points, with a chest at each threshold. It is grey for a player who is locked
/// out of the event after changing teams.
class TeamChestProgressView final : public Component {
    COMPONENT(TeamChestProgressView, Component)
public:
    void Show(UserCommunityEventTeamChest* event);
    /// The value that the bar shows for a score. A score just above 0 is raised, so that the player sees the
    /// bar filled a little.
    static int ShownScore(int score, int total);

private:
    Ref<TweenSliderFloat> _progressBar;
    Ref<Text> _textTotal;
    Ref<Object> _filler;
    Ref<CheckpointChest> _chestTemplate;
    PrototypeList<CheckpointChest> _chests;
    std::vector<int> _thresholds;
};

/// The window of the team chest, an event: the progress bar with its chests, and a ranking of the team's
/// members. If the event has ended, the player gets all remaining rewards on closing the window.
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
