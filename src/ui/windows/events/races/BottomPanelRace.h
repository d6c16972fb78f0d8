#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class ButtonText;
class ItemCountView;
class UserRaceBase;
class UserRoomEvent;

/// One player in the panels below: a small card.
class BottomPanelRaceView final : public ParticipantView {
    COMPONENT(BottomPanelRaceView, ParticipantView)
public:
    /// With `needScores` below 1 the score stands alone.
    void Init(const EventUserData& user, const EventRatingData& rating, int needScores, bool forceShowPlace);
};

/// Under the start window: how the race stands, the leader at the right; or an invitation to it. It goes with
/// the race.
class BottomPanelRace final : public Component {
    COMPONENT(BottomPanelRace, Component)
public:
    /// Puts one into the holder, if a race is active.
    static void ShowCurrent(Object* holder);
    void Init(UserRaceBase* race);

private:
    void Invite(UserRaceBase* race);
    void PlayAppearSound(const std::string& type);

    Ref<Text> _title, _initText;
    Ref<BottomPanelRaceView> _viewTemplate;
    Ref<Object> _initPanel;
    Ref<Image> _picture;
    Ref<ButtonText> _initBtn;
    Ref<ItemCountView> _startReward;
};

/// Under the win window: the best five of a contest, the player always among them. The template is
/// Races/BottomPanelContest.
class BottomPanelContest final : public Component {
    COMPONENT(BottomPanelContest, Component)
public:
    void Init(UserRoomEvent* contest);

private:
    Ref<Text> _title, _timerText;
    Ref<BottomPanelRaceView> _viewTemplate;
};
