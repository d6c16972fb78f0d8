/*
 * Merges server records into a room piece by piece, so that values missing from a record keep
 * their last state. Channel changes only through Listen, which swaps the subscription along with
 * the field.
 */
#include "events/EventRoom.h"

#include "core/Game.h"
#include "social/push/UserSockets.h"

void EventRoom::Update(const ServerEventData& record, const RewardsByPlace& rewards, bool byServer) {
    RoomId = record.Id.value_or(RoomId);
    if (record.Channel) Listen(record.Channel);
    if (record.Users) RatingData.UpdateUsers(*record.Users, byServer);
    // Empty rewards mean no news here, and don't erase the known prizes.
    if (!rewards.Empty()) Rewards = rewards;
    if (const EventRoomData* room = record.Room.Get()) {
        RoomTimeStart = room->TimeStart.value_or(RoomTimeStart);
        RoomTimeEnd = room->TimeEnd.value_or(RoomTimeEnd);
        if (room->LastActive) RatingData.UsersLastActive = room->LastActive;
        if (room->UsersScores) RatingData.UsersScores = room->UsersScores;
    }
    // Must follow the updates above, because the rank depends on the models, points and times
    // together.
    if (record.Room || record.Users) RatingData.CalculateRank();
}

void EventRoom::CopyFrom(const EventRoom& other) {
    RoomId = other.RoomId;
    RoomTimeStart = other.RoomTimeStart;
    RoomTimeEnd = other.RoomTimeEnd;
    Rewards = other.Rewards;
    RatingData.CopyFrom(other.RatingData);
}

void EventRoom::Dispose() {
    Listen(nullptr);
    RatingData.Free(false);
}

void EventRoom::Listen(Maybe<ServerSocketChannel> channel) {
    // Needs the old channel, so it comes before the assignment. Without a user or sockets, only
    // the field changes.
    if (Game::User && Game::User->Sockets) Game::User->Sockets->Change(Channel, channel);
    Channel = std::move(channel);
}
