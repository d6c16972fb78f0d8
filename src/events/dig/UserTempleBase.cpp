/*
 * Runs a dig from joining to its end. The player's actions go to the server as operations, while
 * Update takes over the fields and pickaxes of a record and then lets CheckState look at the time.
 * When the time is up, CheckState marks the end as due and EndInTime reports it; a failed report
 * is marked as due again. A field counts as finished once its reward list is empty, and the
 * current field follows from that.
 */
#include "events/dig/UserTempleBase.h"

#include "net/GameNetwork.h"
#include "net/operations/TempleOperations.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/TellRefusal.h"
#include "service/WhenConnected.h"

bool UserTempleBase::IsActive() const {
    return HaveLevel() && TimeLeft() > 0 && !IsDisposed && GameTime::Now() >= StartTime;
}

// CurrentField points into `Fields`, so the distance from the list's start is the index.
int UserTempleBase::CurrentFieldIndex() const {
    const LocalTempleField* field = CurrentField();
    return field ? static_cast<int>(field - Fields.data()) : -1;
}

const LocalTempleField* UserTempleBase::CurrentField() const {
    for (const LocalTempleField& field : Fields)
        if (!field.Reward.empty()) return &field;
    return nullptr;
}

// Counts every covered cell, the worst case. A field of 5 by 4 cells with 12 opened needs 8
// pickaxes, even if the items might turn up sooner.
bool UserTempleBase::IsPicksEnaughToCompleteCurrentField() const {
    const LocalTempleField* field = CurrentField();
    return field && PicksCount >= field->Width * field->Height - std::ssize(field->OpenedCells);
}

// --- What the player does ---

Promise<> UserTempleBase::StartEvent() {
    WasShownOnEnaughToComplete = false;
    // Must come first: the fields left from an earlier dig go before the new dig is joined. If
    // this fails, the dig isn't joined.
    co_await SendAndApply(TempleClearOperation(Type()));
    co_await TellRefusal(SendAndApply(TempleInitOperation(ScheduleId, Type())), "time_end", EndTime);
}

Promise<> UserTempleBase::OpenBlock(int fieldId, Vector2Int position) {
    co_await SendAndApply(TempleOpenBlockOperation(Type(), fieldId, position.x, position.y));
}

Promise<> UserTempleBase::CollectFieldItems(int fieldId, std::vector<int> itemIndexes) {
    co_await SendAndApply(TempleCollectFieldItemsOperation(Type(), fieldId, std::move(itemIndexes)));
}

Promise<std::vector<ItemCount>> UserTempleBase::FinishField(int fieldId) {
    // The next field must be able to bring up the window again when the pickaxes suffice for it.
    WasShownOnEnaughToComplete = false;
    co_return (co_await SendAndApply(TempleFinishFieldOperation(Type(), fieldId)))->Reward;
}

Promise<> UserTempleBase::EndInTime() {
    try {
        // The device's clock may be wrong. If the dig still runs by the server's clock, its fields must not
        // be deleted.
        if (TimeLeft() < 1) co_await AskForTime();
        // The time is read again because AskForTime may have corrected the clock. If time is left
        // after all, this also takes back the `IsDisposed` that CheckState has set.
        IsDisposed = TimeLeft() < 1;
        if (IsDisposed) co_await EndEvent(Type(), ScheduleId);
    } catch (...) {
        // Without this, the end would be lost: CheckState sets the flag only when `IsDisposed`
        // changes from false to true.
        _isEndDue = true;
        TellEndLater();
    }
}

Promise<> UserTempleBase::EndEvent(std::string type, int scheduleId, bool needLock) {
    if (Game::Network && Game::Network->IsOffline()) {
        LogMessage("UserTempleBase.EndEvent IsOffline");
        co_await Promise<>::Rejected();
    }
    // The server must know of the end before the saved fields are deleted. Otherwise, the player could join
    // the same dig again.
    co_await SendAndApply(TempleEndOperation(scheduleId, type), needLock);
    co_await SendAndApply(TempleClearOperation(type));
}

// --- The server's record ---

void UserTempleBase::UpdateSchedule(const ServerScheduleItem& schedule) {
    UserEventScheduled::UpdateSchedule(schedule);
    EventId = schedule.Id;
}

// An id below 1 closes the dig, and the rest of the record is ignored. Fields and pickaxes are
// taken only from a record that has an id, so a partial record leaves them as they are.
void UserTempleBase::Update(const ServerEventData& record) {
    if (record.Id) IsDisposed = *record.Id < 1;
    if (record.Id && IsDisposed) return;
    if (const auto& dig = static_cast<const ServerTempleEventData&>(record).LocalData; dig && record.Id) {
        Fields = dig->TempleFields;
        PicksCount = dig->Picks;
    }
    CheckState();
    Updated.Raise();
}

void UserTempleBase::CheckState() {
    UserEventScheduled::CheckState();
    // The exchange makes the end due once, not at each check.
    if (IsCompleted() && !std::exchange(IsDisposed, true)) _isEndDue = true;
    // With time left again, EndInTime sends nothing and only clears `IsDisposed`, so it needn't
    // wait until the end can be told.
    if (_isEndDue && (TimeLeft() > 0 || CanTellEnd())) {
        // Cleared before the call, because EndInTime may set it again at once if it fails.
        _isEndDue = false;
        EndInTime();
    }
}

// --- The dig's icon and windows ---

Promise<> UserTempleBase::ShowDrop(int levelDifficultyMultiplier) {
    if (!NeedShowDrop()) return Promise<>::Resolved();
    return RewardScreens::ShowIconDrop(this, levelDifficultyMultiplier, {});
}

bool UserTempleBase::NeedWindowShow() const {
    return !IsInited() && IsActive() && UserEvent::NeedWindowShow();
}

bool UserTempleBase::NeedWindowShowAfterLevel() const {
    return NeedWindowShow() || (!WasShownOnEnaughToComplete && IsPicksEnaughToCompleteCurrentField());
}

Promise<> UserTempleBase::ShowWindowOnIconClick() {
    // Set before the window opens, so that NeedWindowShowAfterLevel doesn't ask for it again for
    // this field.
    if (IsPicksEnaughToCompleteCurrentField()) WasShownOnEnaughToComplete = true;
    OnWindowShow();
    if (TimeLeft() < 1) return Promise<>::Resolved();
    return IsInited() ? ShowMainWindowPromise() : ShowEnterWindowPromise();
}
