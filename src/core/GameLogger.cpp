/*
 * Collects the program's log lines in memory, reports errors to a server, and keeps logs of
 * earlier runs as files. After `Subscribe`, each line reaches `HandleLog`, which stores it and
 * passes errors on to `ReportCrash`; from there `SendLogs` limits the rate and `Send` picks the
 * receiver. `Dispose` writes the messages to a file, which a later run can send through
 * `SendLastLogs` or a full `SendLogs`.
 */
#include "core/GameLogger.h"

#include "core/Game.h"
#include "core/UtilsText.h"
#include "engine/core/Promise.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"
#include "engine/data/Regex.h"
#include "engine/device/Console.h"
#include "engine/time/Clock.h"
#include "foundation/GameTime.h"

#include <algorithm>
#include <array>

// These keys name the fields in the JSON that is both sent and saved, so changing one changes the
// format of the logs.
RECORD_FIELDS(GameLogMessage, KEY("Type", Type), KEY("t", Time), KEY("m", Message), KEY("s", Stacktrace));

namespace {
std::string LogFolder() {
    return Folders::Persistent() + "/Logs";
}

std::string FileName() {
    // The parts run from the year down to the second, so names sort by time. `Save` and
    // `SendLastLogs` count on this order when they take the first name as the oldest and the last
    // as the newest.
    return UtilsText::LocalTimeText("yyyy-MM-dd_HH-mm-ss") + ".logzc";
}

std::vector<std::string> SavedLogs() {
    try {
        return Files::List(LogFolder(), "*.logzc");
    } catch (const FileError& error) {
        LogError(std::string("[GameLogger] Error GetFileNamesSavedLogs\r\n") + error.what());
        return {};
    }
}

/// True for errors that libraries log although nothing is broken.
bool IsHarmless(const std::string& message) {
    static const std::array harmless{Regex("Detected premature end of a FCM message buffer"),
                                     Regex("FCM buffer verification failed"),
                                     Regex("Status\\sis\\spending\\.\\sReturn\\sthe\\spending\\sfuture")};
    return std::ranges::any_of(harmless, [&](const Regex& r) { return r.Matches(message); });
}

void PromiseOnUnhandledException(const Failure& failure, const std::string& place) {
    // Logged as an error, so that `HandleLog` treats it like other errors and can send a crash
    // report.
    WriteLog(LogKind::Error, "[Logger] Promise Exception: " + failure.Text(), place);
}

std::string Block(const std::string& title, const std::string& body) {
    const std::string line(41, '=');
    return line + " " + title + " " + line + "\n\n" + body + "\n\n";
}

std::string SavedBlock(const std::string& name) {
    const std::string path = LogFolder() + "/" + name;
    std::string body;
    try {
        body = Files::ReadBytes(path);
    } catch (const FileError& error) {
        LogError("[GameLogger] Error LoadLog" + name + "\r\n" + error.what());
        // The error takes the place of the file's content, so that one unreadable file does not
        // stop the other logs from being sent.
        body = "Error LoadLog " + name + "\r\n" + error.what();
    }
    return Block("Saved Log: " + path, body);
}
} // namespace

std::string GameLogMessage::ToString() const {
    const char* kind = Type == LogKind::Message ? "Log" : LogKindName(Type);
    return std::string(kind) + "\n" + PrintReal(Time) + "\n" + Message + "\n" + Stacktrace.value_or("");
}

void GameLogger::Subscribe() {
    _listening = LogLines().Add(this, &GameLogger::HandleLog);
    SetUnhandledRejectionListener(&PromiseOnUnhandledException);
    Console::Add({"sendlogs", "SendLogs(bool all)"}, this, [this](bool all) {
        const bool sent = SendLogs(all, LogType::COMMON, false);
        LogMessage(sent ? "The log is on its way"
                        : "The log was not sent: there is no server, or the last one went just now");
    });
}

void GameLogger::Unsubscribe() {
    _listening.End();
    SetUnhandledRejectionListener(nullptr);
    Console::Remove("sendlogs");
}

void GameLogger::Init(int maxCrashForSession, Keep<LogSender> sender) {
    if (maxCrashForSession > 0) _maxCrashForSession = maxCrashForSession; // 0 if the server sets no limit
    _sender = sender;
}

void GameLogger::Dispose() {
    StopLogging();
    Save();
}

void GameLogger::Add(GameLogMessage message) {
    _messages.push_back(std::move(message));
    if (_messages.size() < Capacity) return;
    // Drops a quarter of the messages from the middle, so that the beginning of the run and the
    // latest messages both survive. With a capacity of 100, the messages at 50 to 74 go and 75
    // remain.
    const auto oldest = _messages.begin() + Capacity / 2;
    _messages.erase(oldest, oldest + Capacity / 4);
}

void GameLogger::HandleLog(const LogLine& line) {
    Add({line.kind, static_cast<float>(Clock::UnscaledTime()), line.text, {}});
    // `back()` is still the message just added, because `Add` removes messages only from the
    // middle.
    if (line.kind != LogKind::Message && !line.place.empty()) _messages.back().Stacktrace = line.place;
    // If `ReportCrash` itself causes errors, they must not start another report.
    if (_sendingCrash || (line.kind != LogKind::Error && line.kind != LogKind::Exception)) return;
    // This returns before the count below, so harmless errors do not use up the session's limit.
    // The warning comes through this function too, but stops at the test above.
    if (IsHarmless(line.text)) return LogWarning("Send CrashLogs Blocked from Inner Dictionary");
    ++_curCrashesForSession;
    // The text is added because one source line can log different errors.
    ReportCrash(line.place + " " + line.text);
}

void GameLogger::ReportCrash(const std::string& stacktrace) {
    // Repeated errors count towards the limit as well. With a limit of 5, five occurrences of one
    // error cause a single attempt to report, and a different sixth error is not reported.
    if (!SendsCrashes() || _curCrashesForSession > _maxCrashForSession) return;
    // The text is recorded before the attempt to send, so the same error is tried only once.
    if (!_exceptionsStacktrace.insert(stacktrace).second) return;
    // Leaves a mark in the log that no further crash reports will follow. `Add` is called
    // directly, so the mark does not count as another error.
    if (_curCrashesForSession == _maxCrashForSession)
        Add({LogKind::Error,
             static_cast<float>(Clock::UnscaledTime()),
             "CrashForSession = MaxCrashForSession",
             {}});
    _sendingCrash = true;
    // An exception must not leave this function: it would skip the line that clears
    // `_sendingCrash`, and no later error would be reported.
    try {
        SendLogs(false, LogType::CRASH, false);
    } catch (const std::exception& error) {
        LogWarning(std::string("A crash report was not sent: ") + error.what());
    }
    _sendingCrash = false;
}

bool GameLogger::SendLogs(bool sendAll, LogType logType, bool byServer) {
    if (!Game::Alive) return false;
    if (!byServer) {
        const std::int64_t now = GameTime::Now();
        // With a delay of 60 and a last attempt at 1000, an attempt at 1060 is refused and one at
        // 1061 goes ahead. Requests by the server skip this test and do not move the time. The
        // time is set even if `Send` then finds no receiver.
        if (_lastLogsTime + CrashlogDelay >= now) return false;
        _lastLogsTime = now;
    }
    return Send(logType, GetLogsSting(sendAll));
}

void GameLogger::SendGameLogs(bool sendAll, const std::string& name) {
    // Uses `Gateway` even if `Init` has set another sender, and ignores the delay of `SendLogs`.
    if (Gateway) Gateway->SendLog(LogType::COMMON, GetLogsSting(sendAll), name);
}

void GameLogger::SendLastLogs() {
    const auto saved = SavedLogs();
    if (Game::Alive && Gateway && !saved.empty()) Gateway->SendLog(LogType::COMMON, SavedBlock(saved.back()));
}

bool GameLogger::Send(LogType type, const std::string& text, const std::string& name) {
    // The sender from `Init` goes before `Gateway`. The result only tells that there was a
    // receiver, not that the log arrived.
    LogSender* sender = _sender ? _sender.Get() : Gateway.Get();
    if (sender) sender->SendLog(type, text, name);
    return sender;
}

std::string GameLogger::GetLogsSting(bool sendAll) const {
    // The name is made from the present time and serves as a title. The block itself comes from
    // memory, not from a file.
    std::string text = Block("Current Log: " + FileName(), WriteJson(_messages, JsonStyle::Indented));
    if (!sendAll) return text;
    const auto saved = SavedLogs();
    // Goes backwards through the names, so that the newest saved log follows the current one.
    for (auto name = saved.rbegin(); name != saved.rend(); ++name) text += SavedBlock(*name);
    return text;
}

std::string GameLogger::GetMessagesAsString() const {
    std::string text;
    for (const GameLogMessage& message : _messages) text += message.ToString();
    return text;
}

void GameLogger::Save() {
    try {
        Files::MakeFolder(LogFolder());
        auto saved = Files::List(LogFolder(), "*.logzc");
        // Makes room for one more file: with a limit of 5 and 7 files, three are deleted, and the
        // new file is the fifth. With a limit of 0, all are deleted and none is written.
        for (; !saved.empty() && static_cast<int>(saved.size()) >= MaxLogs; saved.erase(saved.begin()))
            Files::Delete(LogFolder() + "/" + saved.front());
        const std::string text = WriteJson(_messages);
        // If this check fails, no file is written, but the old ones deleted above stay deleted.
        if (MaxLogs > 0 && UtilsText::CheckAvailableSpace(text))
            Files::WriteBytes(LogFolder() + "/" + FileName(), text);
    } catch (const std::exception&) {
        // The program goes on without this file.
    }
}
