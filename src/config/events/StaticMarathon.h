#pragma once

#include "config/StaticCollection.h"

class Drop;

class StaticMarathonDay : public Counted {
public:
    int Color = 0;

    ::Drop* Drop() const;

    RECORD(StaticMarathonDay);

private:
    int _dropId = 0;
};

/// Rewards for each day of a marathon. No file feeds it: the marathon gives MarathonChests.
class StaticMarathon : public StaticCollection<StaticMarathonDay> {
public:
    static constexpr int MAX_DAYS = 28;
    static constexpr int SAVE_SPOTS[] = {8, 15};

    using StaticCollection::StaticCollection;

    /// The day that a player falls back to.
    static int GetSaveSpotForDay(int day);
};
