#pragma once

#include "engine/core/Counted.h"

#include <string>

enum class LogType { COMMON = 0, CRASH = 1 };

/// Uploads logs to the game's server. The caller can't wait for the upload, and isn't told if it fails.
class LogSender : public Counted {
public:
    virtual void SendLog(LogType type, const std::string& logText, const std::string& name = "") = 0;
};
