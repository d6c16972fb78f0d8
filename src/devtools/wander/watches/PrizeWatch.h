#pragma once

#include "devtools/wander/watches/Watch.h"

#include <map>
#include <set>

/// Checks that the player gets the prizes that they have won in a race, a cup, a league or the weekly
/// contest, or can still fetch them.
class PrizeWatch : public Watch {
public:
    explicit PrizeWatch(Walk& walk);

    void AtRest() override;
    void AtEnd() override;

private:
    /// Prizes that the server still owed when they were noted: the winner's uid by the prize's id.
    std::map<std::string, std::string> _owed;
    /// Ids of rewards that have come, such as prizes. Those in `_justCome` are perhaps not saved yet.
    std::set<std::string> _come, _justCome;
};
