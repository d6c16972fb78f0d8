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
    float Time = 0; ///< seconds since the start
    std::string Message;
    std::optional<std::string> Stacktrace; ///< where it was written; none for plain messages

    RECORD(GameLogMessage);
    std::string ToString() const;
};

/// Keeps what the log says while the game runs, writes it to a file when the player leaves, and sends it to
/// the server when something broke. The first half of a full log stays for the whole run: the cause of a late
/// fault often lies at the start.
class GameLogger : public Counted {
public:
    static constexpr std::size_t Capacity = 4096;

    /// Least seconds between two crash reports; the server may set another.
    static inline int CrashlogDelay = 60;
    /// Most files kept; the settings may set another.
    static inline int MaxLogs = 3;

    /// Carries logs until Init gives the logger a sender of its own.
    Service<LogSender> Gateway;

    /// Whether the server wants to hear of this player's crashes.
    static inline ModelCall<bool()> SendsCrashes;

    void StartLogging() { _messageReceived.Subscribe(); }
    void StopLogging() { _messageReceived.Unsubscribe(); }
    void Init(int maxCrashForSession, Keep<LogSender> sender);
    void Dispose();

    void HandleLog(const LogLine& line);
    /// False when nothing was sent: there is no sender, or the last log went just now. Requests of the server
    /// are never held back.
    bool SendLogs(bool sendAll, LogType logType, bool byServer);
    void SendGameLogs(bool sendAll, const std::string& name);
    void SendLastLogs();
    /// Never fails; a full device gets no file.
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
    std::set<std::string> _exceptionsStacktrace; ///< crashes that were handled in this run
    int _maxCrashForSession = 20;
    int _curCrashesForSession = 0;
    bool _sendingCrash = false;
    std::int64_t _lastLogsTime = 0;
};
