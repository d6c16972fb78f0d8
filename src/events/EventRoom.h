#pragma once

#include "events/EventRatingData.h"
#include "net/records/ServerEventData.h"

/// The room of an event such as a race: the players who compete there, and their prizes.
class EventRoom {
public:
    int RoomId = -1;
    std::int64_t RoomTimeStart = 0;
    std::int64_t RoomTimeEnd = 0;
    Maybe<ServerSocketChannel> Channel; ///< the push channel for the rivals' points
    EventRatingData RatingData;
    OrderedMap<int, std::vector<ItemCount>> Rewards; ///< the prizes, by the rank that wins them

    /// True if this record says that the player no longer takes part in the event.
    static bool IsLeft(const ServerEventData& record) { return record.Id.value_or(1) < 1; }
    /// Takes those values that the record has.
    void Update(const ServerEventData& record, const RewardsByPlace& rewards, bool byServer = true);

    bool IsJoined() const { return RoomId > 0; }
    std::int64_t TimeLeft() const { return GameTime::Until(RoomTimeEnd); }
    /// The current player's rank and points; 0 if there are none.
    int Place() const { return RatingData.Rank; }
    int Scores() const { return RatingData.GetCurrentUserScores(); }
    /// The prize for this rank; empty if the rank wins nothing.
    std::vector<ItemCount> RewardFor(int place) const { return Rewards.Get(place); }

    /// Copies everything but the push channel from another event's room.
    void CopyFrom(const EventRoom& other);
    /// Unsubscribes from the push channel, and frees the models of the other players.
    void Dispose();

private:
    void Listen(Maybe<ServerSocketChannel> channel);
};
