#pragma once

#include "events/EventRatingData.h"
#include "net/records/ServerEventData.h"

/// The group of players with whom the player competes in a race, a cup, a league or a contest. Each of those
/// has one, and hands it its record; what it means to have left the room is their own affair.
class EventRoom {
public:
    int RoomId = -1;
    std::int64_t RoomTimeStart = 0;
    std::int64_t RoomTimeEnd = 0;
    Maybe<ServerSocketChannel> Channel; ///< over which the others' scores come
    EventRatingData RatingData;
    OrderedMap<int, std::vector<ItemCount>> Rewards; ///< by place

    /// The record says that the player no longer takes part.
    static bool IsLeft(const ServerEventData& record) { return record.Id.value_or(1) < 1; }
    /// What the record leaves out stays; scores and times are replaced as a whole.
    void Update(const ServerEventData& record, const RewardsByPlace& rewards, bool byServer = true);

    bool IsJoined() const { return RoomId > 0; }
    std::int64_t TimeLeft() const { return GameTime::Until(RoomTimeEnd); }
    /// The player's; 0 for none.
    int Place() const { return RatingData.Rank; }
    int Scores() const { return RatingData.GetCurrentUserScores(); }
    /// Empty for a place that wins nothing.
    std::vector<ItemCount> RewardFor(int place) const { return Rewards.Get(place); }

    /// Takes over from the object of the former run; the channel stays with that one.
    void CopyFrom(const EventRoom& other);
    /// Lets go of the channel and of the other players.
    void Dispose();

private:
    void Listen(Maybe<ServerSocketChannel> channel);
};
