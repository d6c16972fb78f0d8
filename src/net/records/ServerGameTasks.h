#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Maybe.h"

class GameTask;

struct ServerGameTask {
    int Id = 0;
    int NeedCount = 0;
    int Count = 0;
    MaybeList<ItemCount> Reward;

    RECORD(ServerGameTask);
};

/// The player's three tasks, each of another type.
struct ServerGameTasks {
    std::int64_t FinishTime = 0;
    MaybeMap<int, ServerGameTask> Tasks; ///< by slot, from 1

    void GenerateNewTasks(int userLevel);
    void SetNewGeneratedTask(int index, const GameTask& task, int userLevel);
    bool HasCompletedTask() const;
    /// Null if no task is of this type.
    ServerGameTask* GetByType(int type);

    RECORD(ServerGameTasks);
};
