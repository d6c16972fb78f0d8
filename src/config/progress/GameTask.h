#pragma once

#include "config/StaticCollection.h"

#include <vector>

class Drop;
class Item;

/// The kind of a task, such as winning levels or opening chests.
class GameTaskType : public StaticCollectionItemCode {
public:
    RECORD(GameTaskType);
};

class GameTaskTypes : public StaticCollectionCode<GameTaskType> {
public:
    using StaticCollectionCode::StaticCollectionCode;

    GameTaskType* Wins() const { return Get("Win_Total"); }
    GameTaskType* WinsInRow() const { return Get("Win_In_Row"); }
    GameTaskType* MoneyGet() const { return Get("Money_Get"); }
    GameTaskType* StartLevel() const { return Get("Play"); }
    GameTaskType* OpenChest() const { return Get("Chest"); }
    GameTaskType* BoostUse() const { return Get("Boosts_Get"); }
};

/// A task such as winning a number of levels, for which the player gets a reward.
class GameTask : public StaticCollectionItem {
public:
    class GameTaskTarget {
    public:
        int Count = 0;

        GameTaskType* TaskType() const;
        ::Item* Item() const;

        RECORD(GameTaskTarget);

    private:
        int _type = 0;
        int _itemId = 0;
    };

    int Rank = 0;
    GameTaskTarget Target;

    Drop* Reward() const;

    RECORD(GameTask);

private:
    int _rewardId = 0;
};

class GameTasks : public StaticCollection<GameTask> {
public:
    using StaticCollection::StaticCollection;

    std::vector<GameTask*> GetByRank(int rank, const GameTaskType* type) const;
};
