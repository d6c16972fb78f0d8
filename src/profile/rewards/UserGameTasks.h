#pragma once

#include "config/items/ItemCount.h"
#include "config/progress/GameTask.h"
#include "core/UpCall.h"

class Image;
struct ServerGameTask;
struct ServerGameTasks;

/// One task, and how far the player is with it.
class UserGameTask : public Counted {
public:
    Keep<GameTask> Data; ///< null for one that the configuration doesn't have
    int CurrentCount = 0;
    int NeedCount = 0;
    std::vector<ItemCount> Reward;

    void Update(const ServerGameTask& record);
    bool IsFinished() const { return CurrentCount >= NeedCount; }
    std::string IconPath() const;
    std::string Desc() const;
    void InsertIcon(Image* image) const { LoadIcon(image, IconPath()); }
    static inline ScreenCall<void(Image*, const std::string& path)> LoadIcon;

    // For the console.
    void SET_DONE() { CurrentCount = NeedCount; }
    void SET_NOT_DONE() { CurrentCount = 0; }

private:
    std::string TypeCode() const;
};

/// The player's three tasks, which run out together. The server makes new ones when asked.
class UserGameTasks : public Counted {
public:
    /// By slot; null in an empty one.
    OrderedMap<int, Keep<UserGameTask>> Tasks{{1, nullptr}, {2, nullptr}, {3, nullptr}};

    void Update(const ServerGameTasks* record);
    std::int64_t TimeLeft() const;
    bool HasAnyFinished() const;

    // Only one of these runs at a time; another is rejected meanwhile.

    /// When the time is up and no reward waits.
    Promise<> GenerateTasksIfNeeded();
    /// And then new tasks, if they are due.
    Promise<> GetRewardsForFinishedTasksIfAny();
    /// The present run, or the last one.
    Promise<> WhenTasksReady = Promise<>::Resolved();

    /// For the console: the time is up.
    void TEST_TIME();

private:
    Promise<> Generate();
    Promise<> TakeRewardsAndGenerate();

    std::int64_t _finishTime = 0;
};
