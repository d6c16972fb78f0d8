#pragma once

#include "devtools/wander/watches/Watch.h"

#include <map>
#include <set>

/// Whoever has won something in a race, a cup, a league or the week's contest gets it. As long as it hasn't
/// come, the player must be able to fetch it.
class PrizeWatch : public Watch {
public:
    explicit PrizeWatch(Walk& walk);

    void AtRest() override;
    void AtEnd() override;

private:
    std::map<std::string, std::string> _owed; ///< by the id of its drop, to whom
    std::set<std::string> _come, _justCome;   ///< the latter perhaps not to stay
};
