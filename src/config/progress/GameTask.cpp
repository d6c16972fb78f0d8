/*
 * Describes tasks whose type, item and reward are read as plain numbers. The getters look these up
 * in the tables of `StaticData` on each call, so those tables must be loaded before the getters
 * are used.
 */
#include "config/progress/GameTask.h"

#include "config/StaticData.h"
#include "config/items/Drops.h"
#include "config/items/Items.h"

RECORD_FIELDS_FROM(GameTaskType, StaticCollectionItemCode);
RECORD_FIELDS(GameTask::GameTaskTarget, KEY("task", _type), KEY("cnt", Count), KEY("item", _itemId));
RECORD_FIELDS_FROM(GameTask, StaticCollectionItem, KEY("rank", Rank), KEY("reward", _rewardId),
                   KEY("target", Target));

GameTaskType* GameTask::GameTaskTarget::TaskType() const {
    return StaticData::Find(&StaticData::TaskTypes, _type);
}
Item* GameTask::GameTaskTarget::Item() const {
    return StaticData::Find(&StaticData::Items, _itemId);
}
Drop* GameTask::Reward() const {
    return StaticData::Find(&StaticData::Drops, _rewardId);
}

// Types are compared by address, so `type` must be the object held by `StaticData::TaskTypes`; a
// copy of it matches nothing. The tasks keep the collection's order.
std::vector<GameTask*> GameTasks::GetByRank(int rank, const GameTaskType* type) const {
    std::vector<GameTask*> tasks;
    for (const auto& [id, task] : All)
        if (task->Rank == rank && task->Target.TaskType() == type) tasks.push_back(task);
    return tasks;
}
