#pragma once

#include "events/UserRoomEvent.h"

/// A room of players in which each won level is a point, and the best places take a prize when the time is
/// up. It has no icon: the ratings tab shows it, joins it and ends it.
class UserContestBase : public UserRoomEvent {
public:
    /// How it ended for the player, who owns the reward already.
    struct Outcome {
        int Place = 0;
        std::vector<ItemCount> Reward;
    };

    std::string Title() const override;
    std::string Desc() const override;

    bool IsCompleted() const { return IsInited() && !IsAvailable(); }
    bool CanTakeReward() const { return Room.Rewards.Has(Room.Place()); }
    /// There is something to do: to join, or to end it.
    bool NeedShowNotification() const { return HaveLevel() && (!IsInited() || IsCompleted()); }

    void Update(const ServerEventData& record) override;
    Promise<> StartEvent() override;
    /// Rejected without a connection, which the player is told.
    Promise<Outcome> EndEvent();

    bool NeedShowIcon() const override { return false; }
    bool NeedShowWindowOnAdd() const override { return false; }
    void ShowMainWindow(const LogParams&) override {}

private:
    void Dispose();
};

class UserEventWeeklyContest final : public UserContestBase {
public:
    static constexpr const char* TYPE = "weekly";

    std::string Type() const override { return TYPE; }
};
