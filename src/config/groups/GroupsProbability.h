#pragma once

#include "config/StaticCollection.h"

#include <string>

struct GroupProbability {
    int Id = 0;
    int Probability = 0; ///< its weight among the others

    RECORD(GroupProbability);
};

/// The groups that new players are drawn into, from the file "reg_groups".
class GroupsProbability {
public:
    using Map = OrderedMap<std::string, GroupProbability>;
    explicit GroupsProbability(Map all)
        : All(std::move(all)) {}

    const Map All;

    /// What is left of the draw goes to the last group; without any group it is group 1.
    int GetRandomGroup() const;
};
