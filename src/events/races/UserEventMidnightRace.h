#pragma once

#include "events/races/UserRaceBase.h"

/// A race of wins in a row, with one winner. A lost level, or a stage that somebody else has won, is followed
/// by a cooldown; after it the player joins a new room.
class UserEventMidnightRace : public UserRaceBase {
public:
    /// The one that the windows show.
    static constexpr int Stage = 1;

    int PlayersNeed = 0; ///< so many lanes at least
    OrderedMap<int, Items> AllStagesReward;
    std::int64_t CooldownEndTime = 0;
    std::int64_t CooldownTime = 0;
    bool NeedShowEnd = false; ///< the player hasn't seen the fall yet
    bool NeedReinit = false;

    std::string Type() const override { return "midnight"; }
    std::string IconTemplateName() const override { return "Events/RaceMidnightIcon"; }

    /// The cooldown runs.
    bool IsLose() const { return WaitLeft(CooldownEndTime, CooldownTime) > 0; }
    /// Of the cooldown, while it runs.
    std::int64_t TimeLeft() const override { return GameTime::Until(IsLose() ? CooldownEndTime : RunEnd()); }
    bool IsAvailable() const override { return GameTime::Now() < RunEnd(); }
    bool IsActive() const override { return UserRaceBase::IsActive() && !IsLose(); }
    bool NeedShowIcon() const override { return UserRaceBase::NeedShowIcon() && CooldownEndTime < RunEnd(); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    void AfterInit() override;
    Promise<> SendShowedEndRequest();
    Promise<> SetNoNeedReinitRequest(bool needClearData);
    void Free() override;

    bool AwaitsPlay() const override { return NeedReinit || UserRaceBase::AwaitsPlay(); }
    std::string Desc() const override { return CheckAnyRewards() ? UserRaceBase::Desc() : DescFail(); }
    std::string StartDesc() const override { return IsLose() ? LoseDesc() : UserRaceBase::StartDesc(); }
    bool NeedWindowShow() const override;
    void OnIconClick(const LogParams& addLogParams) override;
    Promise<> ShowMainWindowWaitClose() { return ShowWindow(this); }

    static inline ScreenCall<void(UserEventMidnightRace*)> ShowCooldown;
    /// Its window, with a hint at the winner's prize.
    static inline ScreenCall<void(UserEventMidnightRace*)> ShowJoined;

protected:
    Promise<EventPrize> AskForEnd() override;

private:
    bool CanEndCooldown() const;
    void OnCooldownEnd();
    Promise<> EndCooldown();

    Subscription _cooldownTimer;
    Promise<> _cooldownEnd;
};

class UserEventPicnicRace final : public UserEventMidnightRace {
public:
    std::string Type() const override { return "picnic"; }
    std::string IconTemplateName() const override { return "Events/RacePicnicIcon"; }
};
