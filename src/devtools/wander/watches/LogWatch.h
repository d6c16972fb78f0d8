#pragma once

#include "devtools/wander/watches/Watch.h"

struct LogLine;

/// Checks the log: there must be no exception, no error that a simulated mishap doesn't explain, and no
/// missing text, picture or animation.
class LogWatch : public Watch {
public:
    explicit LogWatch(Walk& walk);

private:
    bool IsFault(const LogLine& line) const;
};
