#pragma once

#include "engine/core/Counted.h"

#include <string>

enum class LogType { COMMON = 0, CRASH = 1 };

/// Whoever can carry a log to the game's server. The upload is not waited for, and nobody hears how it went.
class LogSender : public Counted {
public:
    virtual void SendLog(LogType type, const std::string& logText, const std::string& name = "") = 0;
};
