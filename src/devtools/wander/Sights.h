#pragma once

#include "devtools/wander/Walk.h"

#include <set>

/// Notes which windows were opened and which operations were begun during a run of random taps.
class Sights : public Counted {
public:
    explicit Sights(Walk& walk);

    /// Four lines of text: the windows that were opened, those that were never opened, and the same for
    /// operations.
    std::string Report() const;

private:
    void Meet(std::string_view name);

    Walk& _walk;
    std::set<std::string, std::less<>> _met;
};
