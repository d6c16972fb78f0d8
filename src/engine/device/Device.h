#pragma once

#include "engine/core/Promise.h"

#include <cstdint>
#include <functional>
#include <string>

/// Facts about the device on which the program runs, and functions of its system, such as the clipboard. The
/// facts are read at the first use; tests can change them.
class Device {
public:
    struct Facts {
        std::string version;      ///< the version of this program
        std::string package;      ///< the name of this program's package; on the desktop, of its file
        std::string installer;    ///< the app store that installed the program; "" if that is unknown
        std::string platform;     ///< such as "Linux" or "Android"
        std::string system;       ///< the operating system with its version
        std::string systemFamily; ///< the family of the operating system, such as "Linux"
        std::string model;
        std::string name; ///< the name that the owner has given the device
        std::string processor;
        int processorCount = 1;
        int memory = 0;     ///< memory in MiB
        float battery = -1; ///< charge when the facts were read, from 0 to 1; -1 without a battery
        int language = 10;  ///< the system's language; see LanguageNumber
        std::string decimalSign = ".";
        std::string graphics;
        int graphicsId = 0;
        int graphicsMemory = 0; ///< the graphics card's memory in MiB
        int largestTexture = 16384;
    };
    static Facts& About();

    /// The number of the language that a locale such as "ru_RU.UTF-8" has: 0 Afrikaans, 1 Arabic, … 10
    /// English, … 30 Russian, … 39 Vietnamese, 40 simplified Chinese, 41 traditional Chinese, 42 any language
    /// that isn't among them, 43 Hindi.
    static int LanguageNumber(const std::string& locale);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    /// Opens a URL in the program that is meant for it, mostly a browser. The URL must have a scheme, and not
    /// be that of a file. Resolved with false if nothing has opened it.
    static Promise<bool> OpenAddress(std::string address);
    /// Sets a function that opens URLs in place of the system. Without a window, URLs are only opened by such
    /// a function.
    static void SetAddressOpener(std::function<Promise<bool>(const std::string& address)> opener);

    /// Keeps the screen from dimming and from locking while the game is shown.
    static void KeepScreenOn(bool on);
};
