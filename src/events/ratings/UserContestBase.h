#pragma once

#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A room of players in which each won level is a point, and the best places take a prize when the time is
/// up. It has no icon: the ratings tab shows it, joins it and ends it.
class UserContestBase : public UserRoomEvent {
public:
    std::string Title() const override;
    std::string Desc() const override;

    bool IsCompleted() const { return IsInited() && !IsAvailable(); }
    bool CanTakeReward() const { return Room.Rewards.Has(Room.Place()); }
    /// There is something to do: to join, or to end it.
    bool NeedShowNotification() const { return HaveLevel() && (!IsInited() || IsCompleted()); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    /// The same for who only looks at it: nobody waits, and nobody is told when it fails.
    Promise<> Join();
    /// See EventRewards::Fetch.
    Promise<EventPrize> EndEvent();

    bool NeedShowIcon() const override { return false; }
    bool NeedShowWindowOnAdd() const override { return false; }
    void ShowMainWindow(const LogParams&) override {}

private:
    Promise<> AskForRoom();
    Promise<EventPrize> AskForEnd();
    void Dispose();

    Promise<> _joining;
};

class UserEventWeeklyContest final : public UserContestBase {
public:
    static constexpr const char* TYPE = "weekly";

    std::string Type() const override { return TYPE; }
};
