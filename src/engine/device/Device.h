#pragma once

#include "engine/core/Promise.h"

#include <cstdint>
#include <functional>
#include <string>

/// What the program runs on, and the few things that it asks of the system. Everything is found out at first
/// use; tests set what they need.
class Device {
public:
    struct Facts {
        std::string version;      ///< of this program
        std::string package;      ///< the name under which stores know it
        std::string installer;    ///< what installed it; "" when that is unknown
        std::string platform;     ///< "Linux"
        std::string system;       ///< with its version
        std::string systemFamily; ///< "Linux"
        std::string model;
        std::string name; ///< what its owner calls it
        std::string processor;
        int processorCount = 1;
        int memory = 0;     ///< MiB
        float battery = -1; ///< 0 to 1 when the program started; -1 without one
        int language = 10;  ///< see LanguageNumber
        std::string decimalSign = ".";
        std::string graphics;
        int graphicsId = 0;
        int graphicsMemory = 0; ///< MiB
        int largestTexture = 16384;
    };
    static Facts& About();

    /// Languages are told by number: 0 Afrikaans, 1 Arabic, … 10 English, … 30 Russian, … 39 Vietnamese, 40
    /// and 41 simplified and traditional Chinese, 42 one that isn't among them, 43 Hindi. From the name of a
    /// locale, "ru_RU.UTF-8".
    static int LanguageNumber(const std::string& locale);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);

    /// Hands the address to the program that is meant for it, a browser in most cases. Only whole addresses
    /// with a scheme are opened, and none of files. False where nothing has opened it.
    static Promise<bool> OpenAddress(std::string address);
    /// What opens addresses in place of the system. Without a window nothing else does.
    static void SetAddressOpener(std::function<Promise<bool>(const std::string& address)> opener);

    /// No dimming and no lock screen while the game is shown.
    static void KeepScreenOn(bool on);
};
