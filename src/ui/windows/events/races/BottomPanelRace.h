#pragma once

#include "ui/windows/events/common/ParticipantView.h"

class ButtonText;
class ItemCountView;
class UserRaceBase;
class UserRoomEvent;

/// A small card that shows one player in a BottomPanelRace or BottomPanelContest.
class BottomPanelRaceView final : public ParticipantView {
    COMPONENT(BottomPanelRaceView, ParticipantView)
public:
    /// Fills the card. The score is shown as "3/10", or as "3" if `needScores` is below 1.
    void Init(const EventUserData& user, const EventRatingData& rating, int needScores, bool forceShowPlace);
};

/// A panel below the window that starts a level. It shows the players of the current race, or invites the
/// player to join. The panel disappears when the race ends.
class BottomPanelRace final : public Component {
    COMPONENT(BottomPanelRace, Component)
public:
    /// Creates a panel in `holder` if the current race is active.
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

/// A panel below the window that tells of a won level. It shows the best players of a contest, and the
/// current player.
class BottomPanelContest final : public Component {
    COMPONENT(BottomPanelContest, Component)
public:
    void Init(UserRoomEvent* contest);

private:
    Ref<Text> _title, _timerText;
    Ref<BottomPanelRaceView> _viewTemplate;
};
