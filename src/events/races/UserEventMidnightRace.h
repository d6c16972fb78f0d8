#pragma once

#include "events/races/UserRaceBase.h"

/// A race with one winner, who must win several levels in a row. After losing a level, a player must wait for
/// the end of a pause (the cooldown) before joining a new room.
class UserEventMidnightRace : public UserRaceBase {
public:
    /// The stage whose pictures the race's window shows.
    static constexpr int Stage = 1;

    int PlayersNeed = 0; ///< number of lanes that the race's window shows at least
    OrderedMap<int, Items> AllStagesReward;
    std::int64_t CooldownEndTime = 0;
    std::int64_t CooldownTime = 0;
    bool NeedShowEnd = false; ///< true if the race's window must still show the player's loss
    bool NeedReinit = false;

    std::string Type() const override { return "midnight"; }
    std::string IconTemplateName() const override { return "Events/RaceMidnightIcon"; }

    /// True while the player must wait before joining a new room.
    bool IsLose() const { return WaitLeft(CooldownEndTime, CooldownTime) > 0; }
    /// Seconds until the end of the player's pause or, if there is none, until the end of the race.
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
    /// Shows the race's window after the player has joined, with the winner's prize in a bubble.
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
