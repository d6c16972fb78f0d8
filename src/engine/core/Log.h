#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <source_location>
#include <string>
#include <string_view>

class Failure;

/// The kind of a line in the log. Its number is sent to the server, so it must not change.
enum class LogKind : std::uint8_t { Error = 0, Assert = 1, Warning = 2, Message = 3, Exception = 4 };

struct LogLine {
    LogKind kind;
    std::string text;
    /// The source line ("file:line"), or the content that has the fault; "" if unknown.
    std::string place;
};

/// Writes a line to the program's log. Never throws, and can be called from any thread. An error means a
/// fault of the program and may send a crash report, so write expected problems as warnings or messages.
void LogError(std::string_view text, const std::source_location& place = std::source_location::current());
void LogWarning(std::string_view text, const std::source_location& place = std::source_location::current());
void LogMessage(std::string_view text, const std::source_location& place = std::source_location::current());
/// Logs a failure. `what` is put before its text: LogException("Update of " + name, Failure::Current()).
void LogException(std::string_view what, const Failure& failure,
                  const std::source_location& place = std::source_location::current());
/// Logs a line. `place` is the text for `LogLine::place`.
void WriteLog(LogKind kind, std::string_view text, std::string_view place);

/// An event that is raised on the main thread for the log's lines. Lines of other threads wait for the next
/// `DrainMainThreadQueue`.
Event<const LogLine&>& LogLines();

/// Sets whether plain messages are written to the standard error stream. Errors and warnings always are.
void PrintLogMessages(bool on);

const char* LogKindName(LogKind kind);
std::string PlaceText(const std::source_location& place);
