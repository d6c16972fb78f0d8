#pragma once

#include "events/races/UserRaceBase.h"

/// The simplest kind of race: a won level brings a point, and the first players at the finish get prizes.
class UserEventDeliveryRace : public UserRaceBase {
public:
    std::string Type() const override { return "delivery"; }
    std::string IconTemplateName() const override { return "Events/RaceDeliveryIcon"; }

    bool NeedWindowShow() const override { return IsInited() ? IsCompleted() : IsAvailable(); }
    bool NeedWindowShowOnEnd() const override { return true; }
    void OnIconClick(const LogParams& addLogParams) override;
    virtual void ShowInfoWindow() { ShowInvitation(this); }
};

class UserEventTipRace final : public UserEventDeliveryRace {
public:
    std::string Type() const override { return "tip"; }
    std::string IconTemplateName() const override { return "Events/RaceTipIcon"; }
    FrameColor EnterWindowColor() const override { return FrameColor::Purple; }
};

/// A race in which the points for a won level equal the stage that the mouse bonus had at the level's
/// beginning.
class UserEventMouseRace final : public UserEventDeliveryRace {
public:
    static constexpr const char* DropIconPath = "img/races/mouse/key_icn";

    int DropCount = 0;

    std::string Type() const override { return "mouse"; }
    std::string IconTemplateName() const override { return "Events/RaceMouseIcon"; }
    std::string InfoDesc() const;

    void Update(const ServerEventData& record) override;
    bool NeedShowDrop() const override;

private:
    int PointsOfWin() const override { return DropCount; }
};
