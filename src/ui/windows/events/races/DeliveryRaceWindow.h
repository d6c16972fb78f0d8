#pragma once

#include "ui/windows/events/races/RaceWindow.h"

class ChestView;
class DeliveryRaceUserView;

/// The window of a race: a lane for each player, and the chests for the first places above the lanes. When
/// the time is up or others have won all prizes, the window ends the race by itself.
class DeliveryRaceWindow : public RaceWindow {
    COMPONENT(DeliveryRaceWindow, RaceWindow)
public:
    /// Opens the window that belongs to the race's kind. Null if no window can open now.
    static DeliveryRaceWindow* Of(UserRaceBase* race);

protected:
    void OnInfoClick() override;

private:
    template <class Window>
    static Window* Open(UserRaceBase* race);
    void Init(UserRaceBase* race);
    /// The race's players in the order of their uids.
    std::vector<EventUserData> Racers() const;
    /// Adds a lane for each player who has none yet.
    void AddLanes();
    Promise<> MoveRows() override;
    void CheckEnd() override;
    void OnGetRewardClick(ChestView* chest);
    Promise<> End(Ref<ChestView> chest);
    Promise<> ShowLoss() override;
    static void ShowNext(const UserRaceBase& ended);

    Ref<DeliveryRaceUserView> _viewTemplate;
    std::vector<Ref<BasicButton>> _rewardBtns; ///< one button for each place with a prize, the winner's first
    std::map<std::string, Ref<DeliveryRaceUserView>> _viewList;
};

class TipRaceWindow final : public DeliveryRaceWindow {
    COMPONENT(TipRaceWindow, DeliveryRaceWindow)
};

class MouseRaceWindow final : public DeliveryRaceWindow {
    COMPONENT(MouseRaceWindow, DeliveryRaceWindow)

    void OnInfoClick() override;
};
