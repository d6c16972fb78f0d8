#pragma once

#include "events/EventRoom.h"
#include "events/UserEventScheduled.h"

/// A scheduled event in which the player joins a room of others. Once joined, it runs until the room's end,
/// and keeps its icon after that until the player has ended it.
class UserRoomEvent : public UserEventScheduled {
public:
    EventRoom Room;
    /// After a record was applied. The server's is followed at once by the device's, which knows the player's
    /// own points better: who animates a change waits a frame.
    Event<> Updated;

    bool IsInited() const override { return Room.IsJoined(); }
    /// Of the player's room, or else of the event; a race may count another time first.
    std::int64_t RunEnd() const { return Room.RoomTimeEnd > 0 ? Room.RoomTimeEnd : EndTime; }
    std::int64_t TimeLeft() const override { return GameTime::Until(RunEnd()); }
    virtual bool IsActive() const { return HaveLevel() && IsAvailable() && GameTime::Now() >= StartTime; }
    bool NeedShowIcon() const override { return !_isDropped && (IsActive() || IsInited()); }
    void Free() override;

protected:
    /// What the answer to joining has brought, if anything.
    Promise<> ShowStartReward(const BaseApiResponse& answer);

private:
    bool _isDropped = false; ///< another object has the icon by now
};
