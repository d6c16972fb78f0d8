#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/events/races/RaceWindow.h"

class ButtonTextIcon;
class ChestView;
class Image;
class StageRaceLane;
class UserEventMidnightRace;

/// The lanes of a race of wins in a row, the player's first, under the winner's chest. When somebody has won
/// or the time is up it says so, and its button, or closing it, ends the stage.
class MidnightRaceWindow : public RaceWindow {
    COMPONENT(MidnightRaceWindow, RaceWindow)
public:
    /// The window of the race's own kind.
    static MidnightRaceWindow* Of(UserEventMidnightRace* race);

    /// At the leader's lane, once the window has come up.
    Promise<> ShowRewardHint();

private:
    UserEventMidnightRace& StageRace() const;
    bool IsEventCompleted() const;

    void Init(UserEventMidnightRace* race);
    /// The player first. New ones take the free lanes.
    std::vector<EventUserData> Racers() const;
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
