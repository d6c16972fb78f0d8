#pragma once

#include "config/StaticCollection.h"

#include <string>

struct GroupProbability {
    int Id = 0;
    int Probability = 0; ///< weight in the random draw

    RECORD(GroupProbability);
};

/// Groups of players, with their weights in a random draw. Read from the file "reg_groups".
class GroupsProbability {
public:
    using Map = OrderedMap<std::string, GroupProbability>;
    explicit GroupsProbability(Map all)
        : All(std::move(all)) {}

    const Map All;

    /// Draws a group by the weights. Returns group 1 if the file lists none.
    int GetRandomGroup() const;
};
