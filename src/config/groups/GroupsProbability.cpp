/*
 * Draws a group at random, by running sums of the weights.
 */
#include "config/groups/GroupsProbability.h"

#include "engine/core/Random.h"

RECORD_FIELDS(GroupProbability, KEY("id", Id), KEY("ver", Probability));

int GroupsProbability::GetRandomGroup() const {
    if (All.Empty()) return 1;
    int total = 0;
    for (const auto& [name, group] : All) total += group.Probability;
    const float draw = Random::Real(0, static_cast<float>(total));
    int sum = 0;
    // With the weights 30 and 70, a draw of 29.5 gives the first group, and 30 the second.
    for (const auto& [name, group] : All)
        if (draw < static_cast<float>(sum += group.Probability)) return group.Id;
    return All.At(All.Count() - 1).second.Id;
}
