#pragma once

#include "ui/windows/events/races/RaceWindow.h"

class ChestView;
class DeliveryRaceUserView;

/// A lane for each player, under the chests of the first places. A race that can't be won any more is ended
/// by the window itself.
class DeliveryRaceWindow : public RaceWindow {
    COMPONENT(DeliveryRaceWindow, RaceWindow)
public:
    /// The window of the race's own kind.
    static DeliveryRaceWindow* Of(UserRaceBase* race);

protected:
    void OnInfoClick() override;

private:
    template <class Window>
    static Window* Open(UserRaceBase* race);
    void Init(UserRaceBase* race);
    /// In the order of their uids, so that nobody changes lanes.
    std::vector<EventUserData> Racers() const;
    /// For the players who have none yet.
    void AddLanes();
    Promise<> MoveRows() override;
    void CheckEnd() override;
    void OnGetRewardClick(ChestView* chest);
    Promise<> End(Ref<ChestView> chest);
    Promise<> ShowLoss() override;
    static void ShowNext(const UserRaceBase& ended);

    Ref<DeliveryRaceUserView> _viewTemplate;
    std::vector<Ref<BasicButton>> _rewardBtns; ///< by place
    std::map<std::string, Ref<DeliveryRaceUserView>> _viewList;
};

class TipRaceWindow final : public DeliveryRaceWindow {
    COMPONENT(TipRaceWindow, DeliveryRaceWindow)
};

class MouseRaceWindow final : public DeliveryRaceWindow {
    COMPONENT(MouseRaceWindow, DeliveryRaceWindow)

    void OnInfoClick() override;
};
