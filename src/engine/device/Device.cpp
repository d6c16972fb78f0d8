/*
 * Gathers facts about a Linux-like system from its files, environment and system calls, and wraps
 * a few functions of the desktop. The facts are read once, at the first call of About, and then
 * kept in an object that callers may change. Clipboard and screen saver go through SDL only while
 * its video part is running. OpenAddress checks a URL first and then hands it to the opener that
 * was set, or else to the system.
 */
#include "engine/device/Device.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Regex.h"
#include "engine/data/Unicode.h"
#include "engine/time/DelayedCall.h"

#include <SDL.h>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <langinfo.h>
#include <locale.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
// Stands in for the system's clipboard while there is no window.
std::string clipboard;
std::function<Promise<bool>(const std::string&)> addressOpener;

// Gives "" for a file that can't be read, and the whole text if it has no line break.
std::string FirstLine(const std::string& path) {
    const std::string text = Files::TryReadBytes(path).value_or("");
    return text.substr(0, text.find('\n'));
}

/// Finds the first line that begins with `pattern`, and returns the rest of that line without quotes. The
/// pattern is a regular expression, such as "PRETTY_NAME=".
std::string Entry(const std::string& path, const std::string& pattern) {
    // (?m) lets ^ match at every line, not just at the start of the file. The group ends at a
    // quote or a line break, so PRETTY_NAME="Some Linux 5" gives Some Linux 5.
    const auto match =
        Regex("(?m)^" + pattern + "\"?([^\"\\n]*)").First(Files::TryReadBytes(path).value_or(""));
    return match ? match->groups[1] : "";
}

// Takes the first power supply that reports a capacity, and skips those without one, such as a
// mains adapter. A capacity of 87 becomes 0.87.
float Battery() {
    std::error_code error;
    // With `error` passed, a missing folder gives an empty loop instead of an exception.
    for (const auto& supply : std::filesystem::directory_iterator("/sys/class/power_supply", error)) {
        const std::string charge = FirstLine(supply.path().string() + "/capacity");
        if (!charge.empty()) return std::strtof(charge.c_str(), nullptr) / 100;
    }
    return -1;
}

// LC_ALL overrides LC_MESSAGES, which overrides LANG. An empty variable counts as unset.
std::string UserLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) return value;
    return "";
}

// Asks a locale object of its own, so the number format of the whole program stays untouched. The
// sign is copied before the locale that holds it is freed.
std::string DecimalSign() {
    const locale_t numbers = newlocale(LC_NUMERIC_MASK, "", nullptr);
    if (!numbers) return ".";
    const std::string sign = nl_langinfo_l(RADIXCHAR, numbers);
    freelocale(numbers);
    return sign.empty() ? "." : sign;
}

Device::Facts Find() {
    Device::Facts facts;
    utsname names = {};
    uname(&names);
    facts.version = APPLICATION_VERSION;
    std::error_code error;
    facts.package = std::filesystem::read_symlink("/proc/self/exe", error).filename().string();
    facts.platform = facts.systemFamily = names.sysname;
    facts.system = Entry("/etc/os-release", "PRETTY_NAME=") + " (" + names.release + ")";
    facts.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    facts.name = names.nodename;
    facts.processor = Entry("/proc/cpuinfo", "model name\\s*: ");
    // On some processors /proc/cpuinfo has no "model name". The machine type is used then.
    if (facts.processor.empty()) facts.processor = names.machine;
    // hardware_concurrency gives 0 if the count is unknown.
    facts.processorCount = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    // Multiplied in 64 bits, because the bytes don't fit into an int: 2097152 pages of 4096 bytes
    // are 8589934592 bytes, and the shift makes 8192 MiB of them.
    facts.memory =
        static_cast<int>(static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
    facts.battery = Battery();
    facts.language = Device::LanguageNumber(UserLocale());
    facts.decimalSign = DecimalSign();
    facts.graphics = "Software";
    return facts;
}

// Really asks whether SDL's video part is initialised, which its clipboard and screen saver
// functions need.
bool HasWindow() {
    return SDL_WasInit(SDL_INIT_VIDEO);
}

#if defined(__linux__) && !defined(__ANDROID__)
/// Opens a URL by xdg-open, and waits for its result, which SDL_OpenURL doesn't do.
Promise<bool> HandToSystem(std::string address) {
    char program[] = "xdg-open";
    char* const words[] = {program, address.data(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, program, nullptr, nullptr, words, environ) != 0) co_return false;
    // Some browsers keep xdg-open running until they are closed. So if it hasn't failed within 5 seconds, the
    // URL counts as opened.
    for (int look = 0; look < 50; ++look) {
        int ending = 0;
        // waitpid returns 0 while the program still runs. WNOHANG keeps it from blocking, so the
        // game goes on between the looks.
        if (waitpid(opener, &ending, WNOHANG) != 0) co_return WIFEXITED(ending) && WEXITSTATUS(ending) == 0;
        co_await DelayedCall::Wait(0.1f, nullptr);
    }
    co_return true;
}
#else
Promise<bool> HandToSystem(std::string address) {
    return Promise<bool>::Resolved(SDL_OpenURL(address.c_str()) == 0);
}
#endif
} // namespace

Device::Facts& Device::About() {
    static Facts facts = Find();
    return facts;
}

// The result is the index in `Codes`, so the order of the table must not change. "en_US.UTF-8" is
// cut to "en", which is at index 10. An empty locale gives Unknown.
int Device::LanguageNumber(const std::string& locale) {
    static constexpr std::array<std::string_view, 40> Codes = {
        "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo", "fi",
        "fr", "de", "el", "he", "hu", "is", "id", "it", "ja", "ko", "lv", "lt", "no", "pl",
        "pt", "ro", "ru", "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
    constexpr int SimplifiedChinese = 40, TraditionalChinese = 41, Unknown = 42, Hindi = 43;
    std::string code = ToLower(locale.substr(0, locale.find_first_of("_.@-")));
    // The plain C and POSIX locales count as English, and related languages share one number.
    if (code == "c" || code == "posix") code = "en";
    if (code == "nb" || code == "nn") code = "no";
    if (code == "sr" || code == "hr" || code == "bs") code = "sh";
    if (code == "hi") return Hindi;
    // Plain "zh" has no region and gets its index in the table, 6. "zh_TW" gives 41 and "zh_CN"
    // 40. The search needs the full locale, because `code` has lost the region.
    if (code == "zh" && locale.size() > 2) {
        const bool traditional = Regex("TW|HK|MO|Hant").Matches(locale);
        return traditional ? TraditionalChinese : SimplifiedChinese;
    }
    for (std::size_t i = 0; i < Codes.size(); ++i)
        if (Codes[i] == code) return static_cast<int>(i);
    return Unknown;
}

std::string Device::Clipboard() {
    if (!HasWindow()) return clipboard;
    char* const text = SDL_GetClipboardText();
    const std::string copy = text ? text : "";
    // SDL hands over memory that the caller must free, hence the copy above.
    SDL_free(text);
    return copy;
}

void Device::SetClipboard(const std::string& text) {
    // Stored in any case, so that Clipboard can return the text when there is no window.
    clipboard = text;
    if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

Promise<bool> Device::OpenAddress(std::string address) {
    // Demands a scheme and a colon, and refuses blanks anywhere. The lookahead refuses "file:" in
    // upper and lower case.
    static const Regex whole(R"(^(?!(?i)file:)[A-Za-z][A-Za-z0-9+.-]*:\S+$)");
    if (!whole.Matches(address)) {
        LogWarning("Not an address to open: " + address);
        co_return false;
    }
    // Without an opener and a window this fails quietly, with no warning in the log.
    if (!addressOpener && !HasWindow()) co_return false;
    if (co_await (addressOpener ? addressOpener(address) : HandToSystem(address))) co_return true;
    LogWarning("Can't open " + address);
    co_return false;
}

// An empty function gives the work back to the system.
void Device::SetAddressOpener(std::function<Promise<bool>(const std::string&)> opener) {
    addressOpener = std::move(opener);
}

void Device::KeepScreenOn(bool on) {
    if (!HasWindow()) return;
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}
