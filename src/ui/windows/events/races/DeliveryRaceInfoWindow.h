#pragma once

#include "ui/windows/events/common/EventEnterWindow.h"

class UserEventMidnightRace;
class UserEventMouseRace;
class UserRaceBase;

/// Describes a race of any kind, and lets the player join it. After a race, the window also tells the result.
class DeliveryRaceInfoWindow final : public EventEnterWindow {
    COMPONENT(DeliveryRaceInfoWindow, EventEnterWindow)
public:
    static DeliveryRaceInfoWindow* OfPlace(UserRaceBase* race, std::optional<int> place, bool isWon);
    static DeliveryRaceInfoWindow* OfStage(UserRaceBase* race, int stage, bool isWon) {
        return OfPlace(race, stage, isWon);
    }

private:
    void OnPlayButtonClicked() override;

    bool _isClicked = false;
};

/// Explains how many points a won level brings in the mouse race.
class MouseRaceInfoWindow final : public EventEnterWindow {
    COMPONENT(MouseRaceInfoWindow, EventEnterWindow)
public:
    static MouseRaceInfoWindow* Of(UserEventMouseRace* race);

private:
    void OnPlayButtonClicked() override;
};

/// Shows how long a player who has lost must wait before joining the race again.
class MidnightRaceCooldownWindow final : public EventEnterWindow {
    COMPONENT(MidnightRaceCooldownWindow, EventEnterWindow)
public:
    static MidnightRaceCooldownWindow* Of(UserEventMidnightRace* race);

private:
    void OnTimer() override;

    Ref<Object> _skeletonLoseGraphicHolder;
};
