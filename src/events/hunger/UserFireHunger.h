#pragma once

#include "events/hunger/UserHungerBase.h"

/// The hot kitchen. Its window shows players who jump from shelf to shelf while the fire rises.
class UserFireHunger final : public UserHungerBase {
public:
    static constexpr const char* TYPE = "fire";

    /// The hot kitchen; null if there is none.
    static UserFireHunger* Current();
    /// True while the player's round in the hot kitchen is running.
    static bool IsBeingPlayed() { return Current() && Current()->CanPlay(); }

    std::string Type() const override { return TYPE; }
    std::string IconTemplateName() const override { return "Events/FireHungerIcon"; }
    FrameColor EnterWindowColor() const override { return FrameColor::Red; }
    bool HasGenericRewardData() const override { return true; }
    std::vector<ItemCount> GenericRewardToShow() const override { return _scheduleReward; }
    std::vector<std::string> GenericTextsToShow() const override { return {"offer_collect_main_prize"}; }

    using UserHungerBase::ShowMainWindow;
    Promise<> ShowMainWindow(bool firstOpen, bool forShowProgress) override {
        return ShowWindow(this, firstOpen, forShowProgress);
    }
    void ShowInfoWindow(bool withAnimation) override { ShowRules(this, withAnimation); }

    static inline ScreenCall<Promise<>(UserFireHunger*, bool firstOpen, bool forShowProgress)> ShowWindow;
    static inline ScreenCall<void(UserFireHunger*, bool withAnimation)> ShowRules;
};
