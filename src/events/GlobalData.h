#pragma once

#include "core/Service.h"

class GlobalLeagues : public Counted {
public:
    /// Whether the player plays the levels of a league now.
    virtual bool IsInLeague() const = 0;
};

/// What players share: leagues, cups, races and the like.
class GlobalData : public Counted {
public:
    Service<GlobalLeagues> Leagues;
};
