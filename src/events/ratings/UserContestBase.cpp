/*
 * Joins the player to a contest's room, follows the server's records about it, and fetches the
 * prize at the end. StartEvent and Join lead to the same request, and share its promise in
 * _joining. Once the prize has been requested, the room is emptied.
 */
#include "events/ratings/UserContestBase.h"

#include "net/operations/EventOperations.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"

std::string UserContestBase::Title() const {
    return Game::Localize("event_title_contest_" + Type());
}

std::string UserContestBase::Desc() const {
    return Game::Localize("event_desc_contest_" + Type());
}

void UserContestBase::Update(const ServerEventData& record) {
    if (EventRoom::IsLeft(record)) return Dispose();
    if (record.Id) IsDisposed = false;
    Room.Update(record, static_cast<const ServerContestEventData&>(record).Rewards);
    Updated.Raise();
}

Promise<> UserContestBase::StartEvent() {
    return AwaitByPlayer(Join(), "time_end", EndTime);
}

Promise<> UserContestBase::Join() {
    // A call during a running attempt gets the same promise, so two callers never cause two
    // requests at once. After the attempt has settled, the next call starts a new one.
    if (!_joining.IsUnderWay()) _joining = AskForRoom();
    return _joining;
}

Promise<> UserContestBase::AskForRoom() {
    // Awaited before the start request, so that the clearing can't hit the data of the new room.
    co_await SendAndApply(ContestWeeklyClearDataOperation());
    co_await SendAndApply(Quietly(ContestStartOperation(ScheduleId, Type())));
}

Promise<EventPrize> UserContestBase::EndEvent() {
    return EventRewards::Fetch(Type(), true, [this] { return AskForEnd(); });
}

Promise<EventPrize> UserContestBase::AskForEnd() {
    co_await EventRewards::PrepareEnd(RunEnd());
    // Read before the request, because its applied answer and Dispose can change the room.
    const int place = Room.Place();
    const auto answer = co_await SendAndApply(Quietly(ContestEndOperation(ScheduleId, Type())));
    Dispose();
    co_return EventPrize{EventRewards::OfStart(*answer), place};
}

void UserContestBase::Dispose() {
    IsDisposed = true;
    Room.Dispose();
    Room.RoomId = 0;
    Room.Rewards.Clear();
}
