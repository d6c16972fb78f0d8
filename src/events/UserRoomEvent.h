#pragma once

#include "events/EventRoom.h"
#include "events/UserEventScheduled.h"

/// An event in which the player competes with the other players of a room.
class UserRoomEvent : public UserEventScheduled {
public:
    EventRoom Room;
    /// Raised when a record has updated the room. Another record may follow at once, so a window must wait
    /// for a frame before it animates a change.
    Event<> Updated;

    bool IsInited() const override { return Room.IsJoined(); }
    /// The time at which the player's room ends, or the event if the player hasn't joined. An override of
    /// TimeLeft may count to another time.
    std::int64_t RunEnd() const { return Room.RoomTimeEnd > 0 ? Room.RoomTimeEnd : EndTime; }
    std::int64_t TimeLeft() const override { return GameTime::Until(RunEnd()); }
    virtual bool IsActive() const { return HaveLevel() && IsAvailable() && GameTime::Now() >= StartTime; }
    bool NeedShowIcon() const override { return !_isDropped && (IsActive() || IsInited()); }
    void Free() override;

protected:
    /// Shows the gift for joining that the server's answer has brought, if there is one.
    Promise<> ShowStartReward(const BaseApiResponse& answer);

private:
    bool _isDropped = false; ///< true after Free: another object may show the event's icon then
};
