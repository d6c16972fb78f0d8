#pragma once

#include "core/UpCall.h"
#include "offers/UserOffer.h"

struct ServerNewEvent;

/// Asks the player to update the game, by an icon and a window, because the server runs an event that this
/// version of the game doesn't know.
class UserNewEvent final : public UserOffer {
public:
    static constexpr const char* TYPE = "soft_update";
    using UserOffer::UserOffer;

    std::string Version;

    std::string Type() const override { return TYPE; }
    std::int64_t TimeLeft() const override { return 1; }
    bool IsAvailable() const override { return true; }
    std::string IconTemplateName() const override { return "Events/SoftUpdateIcon"; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::Left; }
    bool NeedWindowShow() const override { return true; }
    void ShowMainWindow(const LogParams& addLogParams) override { ShowWindow(addLogParams); }
    static inline ScreenCall<void(const LogParams&)> ShowWindow;
};

/// Lists the events for which the player should update the game. Each entry stays until the game loads anew.
class UserNewEvents : public Counted {
public:
    OrderedMap<int, Keep<UserNewEvent>> All;

    void Update(const OrderedMap<int, ServerNewEvent>& data);
    UserNewEvent* Current() const { return All.Empty() ? nullptr : All.At(0).second.Get(); }
};
