#pragma once

#include "core/Service.h"
#include "events/UserEvent.h"

#include <optional>

class UserBankItem;
struct ServerEventData;
struct ServerScheduleItem;

/// An event whose times and required level come from an entry of the server's timetable.
class UserEventScheduled : public UserEvent {
public:
    /// True if the player no longer takes part in the event. Then the next entry of the timetable gets a new
    /// object. Cups use EndFlag instead.
    bool IsDisposed = false;
    int ScheduleId = 0;
    std::int64_t StartTime = 0;
    int ScheduleNeedLevel = 0;
    Service<UserBankItem> ScheduleBankPosition;
    /// The gift for joining the event, if there is one.
    virtual std::optional<ItemCount> StartReward() const { return _startReward; }
    virtual void SetStartReward(std::optional<ItemCount> reward) { _startReward = std::move(reward); }

    int LevelNeed() const override { return ScheduleNeedLevel; }

    // Functions that read an entry of the timetable, or a record of the event. An override can cast the
    // parameter to the type of its event's family, such as ServerRaceEventData for a race's record.
    virtual void UpdateSchedule(const ServerScheduleItem& schedule);
    virtual void Update(const ServerEventData& record) {}

protected:
    // Functions for an event that tells the server by itself when its time is up. After a failure, the event
    // tries again once CanTellEnd is true.
    bool CanTellEnd() const;
    /// Must be called in the `catch` block after the server couldn't be told of the event's end. CanTellEnd
    /// is then false for ten seconds. If the server has refused, CanTellEnd stays false, and the error is
    /// thrown again.
    void TellEndLater();

private:
    double _endWaitsUntil = 0;
    std::optional<ItemCount> _startReward;
};
