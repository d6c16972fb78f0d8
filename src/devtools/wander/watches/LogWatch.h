#pragma once

#include "devtools/wander/watches/Watch.h"

struct LogLine;

/// Reports missing texts, and lines of the log that tell of a fault, such as an exception.
class LogWatch : public Watch {
public:
    explicit LogWatch(Walk& walk);

private:
    bool IsFault(const LogLine& line) const;
};
