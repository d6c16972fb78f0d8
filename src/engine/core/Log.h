#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <source_location>
#include <string>
#include <string_view>

class Failure;

/// The numbers stand in saved and sent logs.
enum class LogKind : std::uint8_t { Error = 0, Assert = 1, Warning = 2, Message = 3, Exception = 4 };

struct LogLine {
    LogKind kind;
    std::string text;
    std::string place; ///< "file:line"; crash reports are told apart by it
};

/// The one log. Errors are for faults: each may send a crash report, so what is expected in play (no network,
/// a missing optional file) is a warning or a message. Writing never throws, and any thread may write.
void LogError(std::string_view text, const std::source_location& place = std::source_location::current());
void LogWarning(std::string_view text, const std::source_location& place = std::source_location::current());
void LogMessage(std::string_view text, const std::source_location& place = std::source_location::current());
/// A caught error, with what was being done when it came: LogException("Update of " + name,
/// Failure::Current()).
void LogException(std::string_view what, const Failure& failure,
                  const std::source_location& place = std::source_location::current());
/// For lines whose place is not in this program's sources, such as a content file.
void WriteLog(LogKind kind, std::string_view text, std::string_view place);

/// Every line, on the main thread: at once for lines written there, others at the next drain of its queue.
Event<const LogLine&>& LogLines();

/// Errors and warnings always go to the standard error stream, plain messages only when this is on.
void PrintLogMessages(bool on);

const char* LogKindName(LogKind kind);
std::string PlaceText(const std::source_location& place);
