#pragma once

#include "core/UpCall.h"
#include "events/passes/PassCafeCash.h"
#include "events/passes/UserPassBase.h"

/// The Café Pass, which starts by itself after a level. Points that the player gets after the last step fill
/// a till: see PassCafeCash.
class UserPassCafe final : public UserPassBase {
public:
    static constexpr const char* TYPE = "cafe";

    UserPassCafe() { CheckStaticData(); }

    PassCafeCash Cashbox{*this};

    std::string Type() const override { return TYPE; }
    std::string IconTemplateName() const override { return "Events/PassCafeIcon"; }
    bool NeedShowIcon() const override { return IsInited(); }
    void OnAdd() override;
    /// Opens the pass's window, or ends the pass if its time is up.
    void OnIconClick(const LogParams& addLogParams) override;
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    Promise<> OnLevelEnd() override;
    /// True if the player has begun a level in this season, but the pass hasn't started yet.
    bool IsInvitationMissed() const;

    bool IsTotalCompleted() const override { return IsAllThresoldsCompleted() && Cashbox.IsFull(); }
    int GetThresholdNeed(int points) const override;
    int GetThresholdProgress(int points) const override;
    /// True if the golden rewards are locked, and their purchase isn't on its way (see UserBank::IsOnItsWay).
    bool LacksPremium() const;
    /// Takes the golden reward of the first step, which opens the other golden rewards.
    Promise<> GetPremium() override;

    static inline ScreenCall<void(UserPassCafe*)> ShowWindow;
    static inline ScreenCall<void(UserPassCafe*)> ShowBuyWindow;
    /// Tells the player that the golden rewards are open now, and shows the items that came with them.
    static inline ScreenCall<Promise<>(UserPassCafe*, std::vector<ItemCount>)> ShowActivation;
    static inline ScreenCall<bool()> IsTutorNeed;
    static inline ScreenCall<Promise<>()> RunTutor;

private:
    void AfterThresholdsUpdated(const StaticBattlePassData& track) override {
        Cashbox.UpdateThresholdsData(track);
    }
    Promise<> OnEventEnded(Ending ending) override;

    Promise<> StartWithTutor();
    Promise<> StartWithInvitation();
    bool TryOpenMainWindow();
    void TryOpenBuyWindow();

    /// Resolved when the pass's icon has appeared, for which the tutorial waits.
    Promise<> _addPromise = Promise<>::Resolved();
};
