#pragma once

#include "ui/windows/events/common/EventEnterWindow.h"

class UserEventMidnightRace;
class UserEventMouseRace;
class UserRaceBase;

/// Invites to a race of any kind, also to the next one after a result. For a player who runs already its
/// button leads to the next level.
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

/// How the mouse's bonus counts in its race.
class MouseRaceInfoWindow final : public EventEnterWindow {
    COMPONENT(MouseRaceInfoWindow, EventEnterWindow)
public:
    static MouseRaceInfoWindow* Of(UserEventMouseRace* race);

private:
    void OnPlayButtonClicked() override;
};

/// Counts down the rest after a lost stage.
class MidnightRaceCooldownWindow final : public EventEnterWindow {
    COMPONENT(MidnightRaceCooldownWindow, EventEnterWindow)
public:
    static MidnightRaceCooldownWindow* Of(UserEventMidnightRace* race);

private:
    void OnTimer() override;

    Ref<Object> _skeletonLoseGraphicHolder;
};
