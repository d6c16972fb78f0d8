#pragma once

#include "core/LogSender.h"

/// Posts logs to a server, packed and unsigned. Nothing is queued and nothing is tried again.
class LogUploader : public LogSender {
public:
    /// Without an address nothing is sent.
    explicit LogUploader(std::string server)
        : _server(std::move(server)) {}

    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;

private:
    const std::string _server;
};
