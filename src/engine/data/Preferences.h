#pragma once

#include <cstdint>
#include <string>

/// Keeps small values from one run of the program to the next: 32-bit numbers and texts by key, in one file
/// of the persistent folder. Changes stay in memory until Flush, which the engine calls when the game is
/// paused and when it quits. For the main thread only.
class Preferences {
public:
    static bool Has(const std::string& key);
    /// The number of this key, or `missing` if the key is unknown or has a text.
    static std::int32_t GetNumber(const std::string& key, std::int32_t missing = 0);
    static std::string GetText(const std::string& key, const std::string& missing = "");
    static void SetNumber(const std::string& key, std::int32_t value);
    static void SetText(const std::string& key, std::string value);
    static void Delete(const std::string& key);
    /// True if the preferences' file may exist, but can't be opened. If it couldn't be opened before, this
    /// function tries again, and forgets the changes in memory.
    static bool IsClosed();
    /// Writes the changes to the file. False if the file can't be written; the values stay in memory for the
    /// next call.
    static bool Flush();
    /// Drops all changes that Flush hasn't written, as a sudden end of the program does. For tests and tools.
    static void Forget();
};
