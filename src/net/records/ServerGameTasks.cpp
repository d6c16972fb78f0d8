/*
 * Binds the daily tasks to JSON keys, draws new ones from the static data and looks them up. A
 * stored task keeps only its id, counts and reward; its type is found through the id in the static
 * data.
 */
#include "net/records/ServerGameTasks.h"

#include "config/StaticData.h"
#include "config/items/Drop.h"
#include "config/progress/GameTask.h"
#include "core/Game.h"
#include "foundation/UtilsCollections.h"
#include "net/records/Rows.h"

RECORD_FIELDS(ServerGameTask, IF_SET("id", Id), IF_SET("need_cnt", NeedCount), IF_SET("cnt", Count),
              IF_SET("rwrd", Reward));
RECORD_FIELDS(ServerGameTasks, IF_SET("etm", FinishTime), IF_SET("tasks", Tasks));

void ServerGameTasks::GenerateNewTasks(int userLevel) {
    constexpr std::size_t Slots = 3;
    // The old tasks go before the static data is checked, so without task types or tasks the
    // player is left with none.
    Tasks.Make().Clear();
    if (!Game::Static->TaskTypes || !Game::Static->Tasks) return;
    std::vector<const GameTaskType*> types;
    for (const auto& [id, type] : Game::Static->TaskTypes->All) types.push_back(type);
    UtilsCollections::Shuffle(types);
    // Each slot takes the next of the shuffled types, so no two tasks share a type. With two types
    // only slots 1 and 2 can be filled, and a type for which no task is drawn leaves its slot
    // empty.
    for (std::size_t i = 0; i < std::min(Slots, types.size()); ++i)
        if (const GameTask* task =
                UtilsCollections::RandomElement(Game::Static->Tasks->GetByRank(1, types[i])))
            SetNewGeneratedTask(static_cast<int>(i) + 1, *task, userLevel);
}

void ServerGameTasks::SetNewGeneratedTask(int index, const GameTask& task, int userLevel) {
    // Replaces the whole slot, so progress starts at 0 and an earlier reward is gone.
    ServerGameTask& slot = Tasks[index] = {.Id = task.Id, .NeedCount = task.Target.Count};
    // The reward is generated now and stored, so a later rise in level does not change it.
    if (const Drop* reward = task.Reward()) slot.Reward = reward->GenerateForUser(userLevel);
}

bool ServerGameTasks::HasCompletedTask() const {
    return std::ranges::any_of(Tasks,
                               [](const auto& slot) { return slot.second.Count >= slot.second.NeedCount; });
}

ServerGameTask* ServerGameTasks::GetByType(int type) {
    for (auto& [slot, task] : Tasks) {
        // A task whose id is no longer in the static data has no type and is passed over.
        const GameTask* entry = StaticData::Find(&StaticData::Tasks, task.Id);
        const GameTaskType* target = entry ? entry->Target.TaskType() : nullptr;
        if (target && target->Id == type) return &task;
    }
    return nullptr;
}
