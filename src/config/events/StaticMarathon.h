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

/// Rewards for each day of a marathon. The program doesn't use this table: the daily rewards come from
/// `MarathonChests`.
class StaticMarathon : public StaticCollection<StaticMarathonDay> {
public:
    static constexpr int MAX_DAYS = 28;
    static constexpr int SAVE_SPOTS[] = {8, 15};

    using StaticCollection::StaticCollection;

    /// The last day in `SAVE_SPOTS` that isn't after `day`; 1 if there is none.
    static int GetSaveSpotForDay(int day);
};
