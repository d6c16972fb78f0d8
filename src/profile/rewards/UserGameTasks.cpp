/*
 * Keeps the task slots in step with the server's records, and runs the cycle of taking rewards,
 * emptying slots and asking for new tasks. The two public operations store their promise in
 * `WhenTasksReady`, which serves as their common lock. The private coroutines do the work, and the
 * server's new tasks come in through `Update`.
 */
#include "profile/rewards/UserGameTasks.h"

#include "config/StaticData.h"
#include "config/items/Item.h"
#include "foundation/GameTime.h"
#include "net/operations/TaskOperations.h"
#include "net/records/ServerGameTasks.h"
#include "profile/SendAndApply.h"

void UserGameTask::Update(const ServerGameTask& record) {
    Data = StaticData::Find(&StaticData::Tasks, record.Id);
    CurrentCount = record.Count;
    NeedCount = record.NeedCount;
    // A record without a reward leaves the known one in place, while the counts are always
    // overwritten.
    if (record.Reward) Reward = record.Reward;
}

std::string UserGameTask::TypeCode() const {
    const GameTaskType* type = Data ? Data->Target.TaskType() : nullptr;
    return type ? type->ModelId : "";
}

// The icon of the target's item goes first; the task's type is used only if there is no item.
std::string UserGameTask::IconPath() const {
    const Item* item = Data ? Data->Target.Item() : nullptr;
    return item ? item->IconPath() : "img/TaskIcons/" + TypeCode();
}

std::string UserGameTask::Desc() const {
    return Game::Localize("task_desc_" + TypeCode());
}

void UserGameTasks::Update(const ServerGameTasks* record) {
    if (!record) return;
    // Zero means that the record brings no new time, so the old one stays.
    if (record->FinishTime != 0) _finishTime = record->FinishTime;
    // Slots that the record doesn't mention keep their tasks. An existing task is changed in
    // place, so pointers to it stay valid.
    for (const auto& [slot, entry] : record->Tasks) {
        Keep<UserGameTask>& task = Tasks[slot];
        if (!task) task = Make<UserGameTask>();
        task->Update(entry);
    }
}

std::int64_t UserGameTasks::TimeLeft() const {
    return GameTime::Until(_finishTime);
}

bool UserGameTasks::HasAnyFinished() const {
    return std::ranges::any_of(Tasks,
                               [](const auto& slot) { return slot.second && slot.second->IsFinished(); });
}

void UserGameTasks::TEST_TIME() {
    _finishTime = GameTime::Now();
}

Promise<> UserGameTasks::GenerateTasksIfNeeded() {
    // Must be tested before the assignment below, which would otherwise replace the promise that
    // others wait for.
    if (WhenTasksReady.IsPending())
        return Promise<>::Rejected(std::runtime_error("trying to generate tasks while already doing so"));
    return WhenTasksReady = Generate();
}

Promise<> UserGameTasks::GetRewardsForFinishedTasksIfAny() {
    if (WhenTasksReady.IsPending())
        return Promise<>::Rejected(
            std::runtime_error("trying to get rewards for tasks while already doing so"));
    return WhenTasksReady = TakeRewardsAndGenerate();
}

Promise<> UserGameTasks::Generate() {
    // A finished task holds back new ones until its reward has been taken, even if the time is
    // over.
    if (TimeLeft() > 0 || HasAnyFinished()) co_return;
    const auto answer = co_await SendAndApply(TaskGenerateOperation());
    Update(answer->Tasks.Get());
}

Promise<> UserGameTasks::TakeRewardsAndGenerate() {
    std::vector<Promise<>> requests;
    for (const auto& [slot, task] : Tasks) {
        if (!task || !task->IsFinished()) continue;
        // The slot is emptied only when its request succeeds. Suppose that slots 1 and 2 are
        // finished and the request for 2 fails: slot 1 becomes null, while 2 stays finished.
        // `Generate` then returns without a request, and a later call can try slot 2 again.
        requests.push_back(SendAndApply(TaskGetRewardOperation(slot)).WithoutValue().Then(this, [this, slot] {
            Tasks[slot] = nullptr;
        }));
    }
    // Waits for all requests, so one failure doesn't stop the others or the step after them.
    co_await AllSettled(requests);
    co_await Generate();
}
