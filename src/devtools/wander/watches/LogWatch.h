#pragma once

#include "devtools/wander/watches/Watch.h"

struct LogLine;

/// Nothing throws, no error is logged that the world's misbehaviour doesn't explain, and no text, picture or
/// clip is missing.
class LogWatch : public Watch {
public:
    explicit LogWatch(Walk& walk);

private:
    bool IsFault(const LogLine& line) const;
};
