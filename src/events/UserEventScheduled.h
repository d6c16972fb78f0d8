#pragma once

#include "core/Service.h"
#include "events/UserEvent.h"

#include <optional>

class UserBankItem;
struct ServerEventData;
struct ServerScheduleItem;

/// An event that takes its times and its level from an item of the server's timetable.
class UserEventScheduled : public UserEvent {
public:
    /// Its run is over: the next item of the timetable gets a new object.
    bool IsDisposed = false;
    int ScheduleId = 0;
    std::int64_t StartTime = 0;
    int ScheduleNeedLevel = 0;
    Service<UserBankItem> ScheduleBankPosition;
    /// For joining.
    virtual std::optional<ItemCount> StartReward() const { return _startReward; }
    virtual void SetStartReward(std::optional<ItemCount> reward) { _startReward = std::move(reward); }

    int LevelNeed() const override { return ScheduleNeedLevel; }

    // Both get what their family's record holds, so a kind may cast it to that.
    virtual void UpdateSchedule(const ServerScheduleItem& schedule);
    virtual void Update(const ServerEventData& record) {}

protected:
    // For an end that comes by itself: the player has no button to try it again with.
    bool CanTellEnd() const;
    /// Called where telling has failed. A server that failed is told again after a while; its refusal is
    /// final, and thrown on.
    void TellEndLater();

private:
    double _endWaitsUntil = 0;
    std::optional<ItemCount> _startReward;
};
