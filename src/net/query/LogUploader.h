#pragma once

#include "core/LogSender.h"

/// Uploads logs to a server, compressed and without a signature. A failed upload isn't repeated.
class LogUploader : public LogSender {
public:
    /// `server` is the server's address. If it is empty, nothing is sent.
    explicit LogUploader(std::string server)
        : _server(std::move(server)) {}

    void SendLog(LogType type, const std::string& logText, const std::string& name = "") override;

private:
    const std::string _server;
};
