/*
 * Takes a cup from joining to its prize. Join sends the number of the timetable entry, then shows
 * the gift, then turns to the level window. End lets EventRewards::Fetch get the prize by way of
 * AskForEnd. Records from the server refill the Room in between.
 */
#include "events/cups/UserCupBase.h"

#include "config/StaticData.h"
#include "config/events/StaticLeagues.h"
#include "events/EventRewards.h"
#include "events/EventScreens.h"
#include "net/operations/EventOperations.h"
#include "net/records/BaseApiResponse.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"

std::vector<ItemCount> UserCupBase::RewardFor(int place) const {
    // The room's own rewards come before the configured ones. A type that isn't configured gives
    // an empty list.
    if (!Room.Rewards.Empty()) return Room.RewardFor(place);
    const ServerCupsData* configured = Game::Static->StaticCups->GetByType(Type());
    return configured ? configured->Rewards.Get(place) : std::vector<ItemCount>();
}

void UserCupBase::Update(const ServerEventData& record) {
    // Cleared first, so that the number of an earlier room doesn't linger if this record brings
    // none.
    Room.RoomId = -1;
    Room.Update(record, static_cast<const ServerCupEventData&>(record).Reward);
    // GlobalCups takes the end flag as the sign that the next timetable entry needs a new object.
    if (!IsInited()) SetEndFlag(true);
    Updated.Raise();
}

void UserCupBase::UpdateByEvent(const UserEvent* previous) {
    if (const auto* cup = dynamic_cast<const UserCupBase*>(previous)) {
        ScheduleId = cup->ScheduleId;
        ScheduleNeedLevel = cup->ScheduleNeedLevel;
        StartTime = cup->StartTime;
        Room.CopyFrom(cup->Room);
    }
    // Comes last because it recalculates State, which depends on the Room copied above.
    UserEvent::UpdateByEvent(previous);
}

Promise<> UserCupBase::StartEvent() {
    return Join().EitherWay();
}

Promise<> UserCupBase::Join() {
    const auto answer = co_await TellRefusal(SendAndApply(CupInitOperation(ScheduleId)), "time_end", EndTime);
    co_await ShowStartReward(*answer);
    RewardScreens::TryOpenLevelEnterWindow();
}

Promise<> UserCupBase::End(bool isAwaited) {
    // Does nothing while the cup is active, or if the player hasn't joined it.
    if (IsActive() || !IsInited()) co_return;
    const EventPrize prize = co_await EventRewards::Fetch(Type(), isAwaited, [this] { return AskForEnd(); });
    // Without `isAwaited` the prize is still fetched, but no window shows it.
    if (isAwaited && !prize.Items.empty()) co_await RewardScreens::ShowPrizePlace(prize.Items, prize.Place);
}

Promise<EventPrize> UserCupBase::AskForEnd() {
    co_await EventRewards::PrepareEnd(RunEnd());
    // Read before the request, because applying the answer may change the Room.
    const int place = Room.Place();
    const auto answer = co_await SendAndApply(Quietly(CupEndOperation(Type())));
    co_return EventPrize{EventRewards::OfEnd(*answer), place};
}

void UserRoyalCup::OnIconClick(const LogParams& addLogParams) {
    if (IsInited()) return ShowMainWindow(addLogParams);
    EventScreens::ShowEnter(this);
}

Promise<> UserRoyalCup::ShowDrop(int levelDifficultyMultiplier) {
    // Returns a finished promise when there is no icon to drop onto, so callers can wait for it in
    // either case.
    if (!NeedShowIcon() || !IsInited()) return Promise<>::Resolved();
    return RewardScreens::ShowIconDrop(this, levelDifficultyMultiplier, {});
}
