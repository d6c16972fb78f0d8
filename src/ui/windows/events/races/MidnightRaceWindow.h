#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/events/races/RaceWindow.h"

class ButtonTextIcon;
class ChestView;
class Image;
class StageRaceLane;
class UserEventMidnightRace;

/// The window of a race in which players must win levels in a row: a lane for each player, and the winner's
/// chest above the lanes.
class MidnightRaceWindow : public RaceWindow {
    COMPONENT(MidnightRaceWindow, RaceWindow)
public:
    /// Opens the window that belongs to the race's kind. Null if no window can open now.
    static MidnightRaceWindow* Of(UserEventMidnightRace* race);

    /// Shows the winner's prize in a bubble at the leader's lane, after the window's opening animation.
    Promise<> ShowRewardHint();

private:
    UserEventMidnightRace& StageRace() const;
    bool IsEventCompleted() const;

    void Init(UserEventMidnightRace* race);
    /// The race's players: the current player first, the others in the order of their uids.
    std::vector<EventUserData> Racers() const;
    /// Gives each new player a free lane, or a new lane if none is free.
    void FillLanes();
    Promise<> MoveRows() override;
    std::string Description() const override;
    void OnInfoClick() override;

    void CheckEnd() override;
    void GetReward();
    Promise<> EndStage();
    static void ShowNext(const std::string& type, bool isWon, bool wasLastStage);
    void OnClose() override;

    Ref<Object> _timerContainer, _panelComplete;
    Ref<StageRaceLane> _viewTemplate;
    Ref<Image> _background, _tile;
    Ref<BasicButton> _rewardBtn;
    Ref<ChestView> _rewardBox;
    Ref<Text> _result;
    Ref<ButtonTextIcon> _buttonGetRwrd, _buttonEndEvent;

    PrototypeList<StageRaceLane> _lanes;
    std::map<std::string, Ref<StageRaceLane>> _viewList;
};

class PicnicRaceWindow final : public MidnightRaceWindow {
    COMPONENT(PicnicRaceWindow, MidnightRaceWindow)
};
