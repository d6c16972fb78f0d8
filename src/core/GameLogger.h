#pragma once

#include "core/LogSender.h"
#include "core/Service.h"
#include "core/Subscriber.h"
#include "core/UpCall.h"
#include "engine/core/FieldTable.h"
#include "engine/core/Log.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

struct GameLogMessage {
    LogKind Type = LogKind::Message;
    float Time = 0; ///< when the message was logged, by Clock::UnscaledTime
    std::string Message;
    /// The message's `LogLine::place`; absent for plain messages, and if the place is unknown.
    std::optional<std::string> Stacktrace;

    RECORD(GameLogMessage);
    std::string ToString() const;
};

/// Collects the program's log messages. Saves them to a file when the program goes to the background or ends,
/// and can upload them to the server. When the log is full, messages from its middle are deleted. The first
/// half always stays, because it often shows the cause of a later error.
class GameLogger : public Counted {
public:
    static constexpr std::size_t Capacity = 4096;

    /// The least number of seconds between two uploads by `SendLogs` that the server hasn't asked for. The
    /// server can set another number.
    static inline int CrashlogDelay = 60;
    /// The number of log files that the device keeps at most. The settings can set another number.
    static inline int MaxLogs = 3;

    /// Uploads logs to the server. `SendLogs` uses it only if `Init` has set no other sender.
    Service<LogSender> Gateway;

    /// True if crash reports may be sent to the server.
    static inline ModelCall<bool()> SendsCrashes;

    void StartLogging() { _messageReceived.Subscribe(); }
    void StopLogging() { _messageReceived.Unsubscribe(); }
    void Init(int maxCrashForSession, Keep<LogSender> sender);
    void Dispose();

    void HandleLog(const LogLine& line);
    /// Uploads the log of this run, and with `sendAll` the saved logs, too. With `byServer`, ignores
    /// `CrashlogDelay`. False if no upload was started.
    bool SendLogs(bool sendAll, LogType logType, bool byServer);
    void SendGameLogs(bool sendAll, const std::string& name);
    void SendLastLogs();
    /// Writes the log to a file, and deletes the oldest files if there are too many. Errors are ignored.
    void Save();

    const std::vector<GameLogMessage>& Messages() const { return _messages; }
    std::string GetCurrentLog() const { return GetLogsSting(false); }
    std::string GetMessagesAsString() const;

private:
    void Add(GameLogMessage message);
    void ReportCrash(const std::string& stacktrace);
    bool Send(LogType type, const std::string& text, const std::string& name = "");
    std::string GetLogsSting(bool sendAll) const;
    void Subscribe();
    void Unsubscribe();

    std::vector<GameLogMessage> _messages;
    Subscriber _messageReceived{[this] { Subscribe(); }, [this] { Unsubscribe(); }};
    Subscription _listening;
    Service<LogSender> _sender;
    std::set<std::string> _exceptionsStacktrace; ///< errors that `ReportCrash` has already tried to report
    int _maxCrashForSession = 20;
    int _curCrashesForSession = 0;
    bool _sendingCrash = false;
    std::int64_t _lastLogsTime = 0;
};
