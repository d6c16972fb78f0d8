#pragma once

#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A contest in a room of players: won levels bring points, and the best places win a prize at the end. The
/// contest has no icon. The menu's tab with the rankings shows it.
class UserContestBase : public UserRoomEvent {
public:
    std::string Title() const override;
    std::string Desc() const override;

    bool IsCompleted() const { return IsInited() && !IsAvailable(); }
    bool CanTakeReward() const { return Room.Rewards.Has(Room.Place()); }
    /// True if the player can join the contest, or must end it because its time is up.
    bool NeedShowNotification() const { return HaveLevel() && (!IsInited() || IsCompleted()); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    /// Joins the contest. Unlike StartEvent, it doesn't lock the input, and shows no message if joining
    /// fails.
    Promise<> Join();
    /// Ends the contest, and fetches the prize: see EventRewards::Fetch.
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
