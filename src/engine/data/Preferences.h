#pragma once

#include <cstdint>
#include <string>

/// Small values that outlive the run: 32-bit numbers and texts by key, in one file of the persistent folder.
/// Changes stay in memory until Flush; the engine flushes when the game is paused and when it quits. Main
/// thread only.
class Preferences {
public:
    static bool Has(const std::string& key);
    /// A value of the other kind counts as missing.
    static std::int32_t GetNumber(const std::string& key, std::int32_t missing = 0);
    static std::string GetText(const std::string& key, const std::string& missing = "");
    static void SetNumber(const std::string& key, std::int32_t value);
    static void SetText(const std::string& key, std::string value);
    static void Delete(const std::string& key);
    /// There is a file, and it can't be opened. Nothing is known then, and nothing written, until a later
    /// call finds that it can: that begins with what the file holds.
    static bool IsClosed();
    /// Gives false, with a log line, when the file couldn't be written; the values stay, for the next flush.
    static bool Flush();
    /// Forgets what was not flushed, as a sudden end of the program does.
    static void Forget();
};
