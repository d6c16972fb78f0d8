#pragma once

#include "core/UpCall.h"
#include "events/passes/PassCafeCash.h"
#include "events/passes/UserPassBase.h"

/// The café pass: a pass with a cash box behind its last step. The first level that ends in a season starts
/// it, and after later ones it reminds the player of its rewards and of the premium pass.
class UserPassCafe final : public UserPassBase {
public:
    static constexpr const char* TYPE = "cafe";

    UserPassCafe() { CheckStaticData(); }

    PassCafeCash Cashbox{*this};

    std::string Type() const override { return TYPE; }
    std::string IconTemplateName() const override { return "Events/PassCafeIcon"; }
    bool NeedShowIcon() const override { return IsInited(); }
    void OnAdd() override;
    /// Once the time is over, it closes the pass.
    void OnIconClick(const LogParams& addLogParams) override;
    void ShowMainWindow(const LogParams&) override { ShowWindow(this); }
    Promise<> OnLevelEnd() override;
    /// A level has ended in this season, and the game before it came to OnLevelEnd.
    bool IsInvitationMissed() const;

    bool IsTotalCompleted() const override { return IsAllThresoldsCompleted() && Cashbox.IsFull(); }
    int GetThresholdNeed(int points) const override;
    int GetThresholdProgress(int points) const override;
    /// And hasn't paid for it either.
    bool LacksPremium() const;
    /// Takes the first step's premium reward, which opens the others.
    Promise<> GetPremium() override;

    static inline ScreenCall<void(UserPassCafe*)> ShowWindow;
    static inline ScreenCall<void(UserPassCafe*)> ShowBuyWindow;
    /// All that follows a purchase of these items.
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

    Promise<> _addPromise = Promise<>::Resolved(); ///< the tutorial waits for the icon
};
