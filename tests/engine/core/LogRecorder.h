#pragma once

#include "engine/core/Log.h"

#include <vector>

/// Keeps every line that is logged while it lives: const auto log = Make<LogRecorder>().
class LogRecorder : public Counted {
public:
    LogRecorder() {
        LogLines().Add(this, [this](const LogLine& line) { lines.push_back(line); });
    }

    int Count(LogKind kind) const {
        int count = 0;
        for (const LogLine& line : lines) count += line.kind == kind;
        return count;
    }
    bool Has(std::string_view part) const {
        for (const LogLine& line : lines)
            if (line.text.find(part) != std::string::npos) return true;
        return false;
    }

    std::vector<LogLine> lines;
};
