/*
 * Builds a `LogLine` from a log call, prints it to the standard error stream if its kind or the
 * setting asks for that, and raises `LogLines()` with it. The functions that take a source
 * location go through `Write`, which drops plain messages that nobody would see. Printing happens
 * at once on the calling thread, but listeners run on the main thread, so lines of other threads
 * reach them through its queue.
 */
#include "engine/core/Log.h"

#include "engine/core/Failure.h"
#include "engine/core/MainThread.h"

#include <atomic>
#include <cstdio>

namespace {
std::atomic<bool> printMessages = false;

void Deliver(const LogLine& line) {
    static int depth = 0; // limits the recursion when a listener writes to the log
    // With a listener that logs once per call, the lines at depth 0 to 3 are raised and the fifth
    // stops here. `WriteLog` may have printed it already.
    if (depth == 4) return;
    ++depth;
    try {
        LogLines().Raise(line);
    } catch (...) {
        // Written directly, since logging it would call the same listeners again.
        std::fputs("A listener of the log has thrown\n", stderr);
    }
    --depth;
}

bool Wanted(LogKind kind) {
    // Other threads don't ask for listeners, so their messages are queued even if nobody listens.
    return kind != LogKind::Message || printMessages || !IsMainThread() || LogLines().HasListeners();
}

void Write(LogKind kind, std::string_view text, const std::source_location& place) {
    try {
        if (Wanted(kind)) WriteLog(kind, text, PlaceText(place));
    } catch (...) {
        // Out of memory: the line is lost, but the caller goes on.
    }
}
} // namespace

void LogError(std::string_view text, const std::source_location& place) {
    Write(LogKind::Error, text, place);
}
void LogWarning(std::string_view text, const std::source_location& place) {
    Write(LogKind::Warning, text, place);
}
void LogMessage(std::string_view text, const std::source_location& place) {
    Write(LogKind::Message, text, place);
}

void LogException(std::string_view what, const Failure& failure, const std::source_location& place) {
    try {
        Write(LogKind::Exception, std::string(what) + ": " + (failure ? failure.Text() : "rejected"), place);
    } catch (...) {
        // Joining the text has thrown, so `what` is logged without the failure's text.
        Write(LogKind::Exception, what, place);
    }
}

void WriteLog(LogKind kind, std::string_view text, std::string_view place) {
    try {
        LogLine line{kind, std::string(text), std::string(place)};
        if (kind != LogKind::Message || printMessages) {
            const std::string row = std::string(LogKindName(kind)) + ": " + line.text +
                                    (place.empty() ? "" : "  [" + line.place + "]") + "\n";
            std::fwrite(row.data(), 1, row.size(), stderr);
        }
        if (IsMainThread())
            Deliver(line);
        else
            RunOnMainThread([line = std::move(line)] { Deliver(line); });
    } catch (...) {
        // Out of memory: the line is lost, but the caller goes on.
    }
}

Event<const LogLine&>& LogLines() {
    // Never destroyed: destructors may still log when the program ends.
    static auto* const lines = new Event<const LogLine&>;
    return *lines;
}

void PrintLogMessages(bool on) {
    printMessages = on;
}

const char* LogKindName(LogKind kind) {
    static constexpr const char* Names[] = {"Error", "Assert", "Warning", "Message", "Exception"};
    // The order of `Names` must follow the numbers of `LogKind`.
    return Names[static_cast<int>(kind)];
}

std::string PlaceText(const std::source_location& place) {
    std::string_view file = place.file_name();
    if (const std::size_t sources = file.rfind("/src/"); sources != file.npos)
        file.remove_prefix(sources + 1);
    std::string text(file);
    text += ":" + std::to_string(place.line());
    return text;
}
