#pragma once

#include "config/items/ItemCount.h"
#include "config/progress/GameTask.h"
#include "core/UpCall.h"

class Image;
struct ServerGameTask;
struct ServerGameTasks;

/// A daily task, and the player's progress in it.
class UserGameTask : public Counted {
public:
    Keep<GameTask> Data; ///< null if the static data lacks this task
    int CurrentCount = 0;
    int NeedCount = 0;
    std::vector<ItemCount> Reward;

    void Update(const ServerGameTask& record);
    bool IsFinished() const { return CurrentCount >= NeedCount; }
    std::string IconPath() const;
    std::string Desc() const;
    void InsertIcon(Image* image) const { LoadIcon(image, IconPath()); }
    static inline ScreenCall<void(Image*, const std::string& path)> LoadIcon;

    // For trying out finished and unfinished tasks by hand. The program doesn't call these functions.
    void SET_DONE() { CurrentCount = NeedCount; }
    void SET_NOT_DONE() { CurrentCount = 0; }

private:
    std::string TypeCode() const;
};

/// The player's three daily tasks, which all end at the same time. The server chooses new ones when it is
/// asked. No window shows these tasks at present.
class UserGameTasks : public Counted {
public:
    /// The tasks by their slots, 1 to 3. A slot without a task is null.
    OrderedMap<int, Keep<UserGameTask>> Tasks{{1, nullptr}, {2, nullptr}, {3, nullptr}};

    void Update(const ServerGameTasks* record);
    std::int64_t TimeLeft() const;
    bool HasAnyFinished() const;

    // While one of the next two functions runs, calls of either are rejected.

    /// Asks the server for new tasks, if the time of the old ones is over and none of them is finished.
    Promise<> GenerateTasksIfNeeded();
    /// Takes the rewards of all finished tasks. Then asks the server for new tasks, if needed.
    Promise<> GetRewardsForFinishedTasksIfAny();
    /// Pending while `GenerateTasksIfNeeded` or `GetRewardsForFinishedTasksIfAny` runs.
    Promise<> WhenTasksReady = Promise<>::Resolved();

    /// Ends the time of the present tasks. Called by tests.
    void TEST_TIME();

private:
    Promise<> Generate();
    Promise<> TakeRewardsAndGenerate();

    std::int64_t _finishTime = 0;
};
