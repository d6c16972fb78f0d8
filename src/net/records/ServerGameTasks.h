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

/// The player's daily tasks: up to three, each of another type.
struct ServerGameTasks {
    std::int64_t FinishTime = 0;
    MaybeMap<int, ServerGameTask> Tasks; ///< by the task's slot, from 1 to 3

    void GenerateNewTasks(int userLevel);
    void SetNewGeneratedTask(int index, const GameTask& task, int userLevel);
    bool HasCompletedTask() const;
    /// The task of this type; null if there is none.
    ServerGameTask* GetByType(int type);

    RECORD(ServerGameTasks);
};
