#pragma once

#include "devtools/wander/Walk.h"

#include <set>

/// Which windows and which operations a walk has met.
class Sights : public Counted {
public:
    explicit Sights(Walk& walk);

    /// Four lines: the windows met and never met, and the operations.
    std::string Report() const;

private:
    void Meet(std::string_view name);

    Walk& _walk;
    std::set<std::string, std::less<>> _met;
};
