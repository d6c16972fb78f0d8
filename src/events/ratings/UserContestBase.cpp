#include "events/ratings/UserContestBase.h"

#include "events/EventRewards.h"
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
    co_await SendAndApply(ContestWeeklyClearDataOperation());
    co_await TellRefusal(SendAndApply(ContestStartOperation(ScheduleId, Type())));
}

Promise<UserContestBase::Outcome> UserContestBase::EndEvent() {
    co_await EventRewards::PrepareEnd(RunEnd());
    const int place = Room.Place();
    const auto answer = co_await TellRefusal(SendAndApply(ContestEndOperation(ScheduleId, Type())));
    Dispose();
    co_return Outcome{place, EventRewards::OfStart(*answer)};
}

void UserContestBase::Dispose() {
    IsDisposed = true;
    Room.Dispose();
    Room.RoomId = 0;
    Room.Rewards.Clear();
}
