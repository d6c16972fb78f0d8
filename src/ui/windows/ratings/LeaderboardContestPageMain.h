#pragma once
#include "engine/core/Promise.h"
#include "engine/time/Easing.h"
#include "events/ratings/UserContestBase.h"
#include "ui/framework/controls/lists/KeyedList.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class EventPlayerView;
class ItemCountList;
class Text;
class VerticalGroup;

/// The page of the week's contest: the best three players on a podium with their prizes, and the others in
/// rows below. When the contest is over, the player takes the prize here.
class LeaderboardContestPageMain final : public Component {
    COMPONENT(LeaderboardContestPageMain, Component)
public:
    struct LeaderView {
        Ref<EventPlayerView> Player;
        Ref<ItemCountList> Reward;
        RECORD(LeaderView);
    };

    void UpdateVisual();

    void OnCreated() override;
    void OnEnabled() override { UpdateVisual(); }
    void OnUpdate() override;

private:
    void FollowCurrent();
    void UpdatePlayers();
    void ShowFirstPrize() const;
    void Claim();
    Promise<> TakePrizeAndGoOn(Keep<UserContestBase> ended);
    /// Moves the podium and the rows sideways. The upper ones start first.
    Promise<> Slide(float from, float to, Easing easing);

    Ref<Text> _title;
    Ref<BasicButton> _infoButton, _chestButton;
    Ref<ButtonText> _startButton, _claimButton;
    Ref<AbstractAnimationController> _chest;
    Ref<Object> _scroll, _eventPanel, _invitation;
    Ref<VerticalGroup> _column;
    std::vector<LeaderView> _leaders;
    Ref<EventPlayerView> _rowTemplate;
    float _rowDelay = 0.1f, _rowDuration = 0.3f;

    KeyedList<EventPlayerView, int> _rows; ///< the rows below the podium, by the players' ranks
    Keep<UserContestBase> _contest;
    Subscription _updates;
    bool _isUpdateLocked = false;
};
