#pragma once

#include "engine/core/Promise.h"

#include <cstdint>
#include <functional>
#include <string>

/// Facts about the device on which the program runs, and functions of its system, such as the clipboard.
/// Tests can change the facts.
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
        int graphicsMemory = 0; ///< the graphics card's memory in MiB; 0 if unknown
        int largestTexture = 16384;
    };
    static Facts& About();

    /// The number of a locale's language, such as 10 for "en_US.UTF-8", or 42 for an unknown language. The
    /// list is in Device.cpp.
    static int LanguageNumber(const std::string& locale);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    /// Opens a URL in another program, such as a browser. The URL must have a scheme, but not "file".
    /// Resolved with false if the URL couldn't be opened.
    static Promise<bool> OpenAddress(std::string address);
    /// Sets a function that opens URLs in place of the system.
    static void SetAddressOpener(std::function<Promise<bool>(const std::string& address)> opener);

    /// Sets whether the screen stays on while nobody touches it.
    static void KeepScreenOn(bool on);
};
