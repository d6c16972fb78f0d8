/*
 * Describes the device as a map from names to texts. Describe takes the facts from Device and
 * Screen and turns the numbers into text; WithDiagonal starts from that map and adds the size of
 * the screen in inches.
 */
#include "net/operations/DeviceInfo.h"

#include "core/Utils.h"
#include "engine/data/NumberText.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"

#include <cmath>
#include <iterator>

namespace {
/// The names of languages by `Device::LanguageNumber`.
constexpr const char* LanguageNames[] = {
    "Afrikaans",
    "Arabic",
    "Basque",
    "Belarusian",
    "Bulgarian",
    "Catalan",
    "Chinese",
    "Czech",
    "Danish",
    "Dutch",
    "English",
    "Estonian",
    "Faroese",
    "Finnish",
    "French",
    "German",
    "Greek",
    "Hebrew",
    "Hungarian",
    "Icelandic",
    "Indonesian",
    "Italian",
    "Japanese",
    "Korean",
    "Latvian",
    "Lithuanian",
    "Norwegian",
    "Polish",
    "Portuguese",
    "Romanian",
    "Russian",
    "SerboCroatian",
    "Slovak",
    "Slovenian",
    "Spanish",
    "Swedish",
    "Thai",
    "Turkish",
    "Ukrainian",
    "Vietnamese",
    "ChineseSimplified",
    "ChineseTraditional",
    "Unknown",
    "Hindi",
};

// The number is an index into the table, so the order of the names must not change: 10 gives
// "English" and 43 gives "Hindi". Numbers from 44 up lie past the end and give "Unknown", as 42
// does.
std::string LanguageName(int number) {
    return number < std::ssize(LanguageNames) ? LanguageNames[number] : "Unknown";
}
} // namespace

// Each call builds a new map with the time of that call. The battery's level is multiplied by 100,
// so 0.5 is listed as 50.
DeviceInfo::Map DeviceInfo::Describe() {
    const Device::Facts& device = Device::About();
    return {
        {"Time", Utils::LocalTimeText("yyyy-MM-dd hh:mm:ss")},
        {"OperatingSystem", device.system},
        {"OperatingSystemFamily", device.systemFamily},
        {"SystemLanguage", LanguageName(device.language)},
        {"size", std::to_string(Screen::Width()) + "x" + std::to_string(Screen::Height())},
        {"Platform", device.platform},
        {"BatteryLevel", ShortNumber(device.battery * 100)},
        {"DeviceModel", device.model},
        {"DeviceName", device.name},
        {"ProcessorType", device.processor},
        {"ProcessorCount", std::to_string(device.processorCount)},
        {"MaxTextureSize", std::to_string(device.largestTexture)},
        {"SystemMemorySize", std::to_string(device.memory)},
        {"GraphicsDeviceID", std::to_string(device.graphicsId)},
        {"GraphicsDeviceName", device.graphics},
        {"GraphicsMemorySize", std::to_string(device.graphicsMemory)},
        {"InstallerName", device.installer},
    };
}

DeviceInfo::Map DeviceInfo::WithDiagonal() {
    Map info = Describe();
    // The entry is added even if the density is unknown; its size is then 0.
    info["DiagonalSize"] = FixedNumber(GetDeviceDiagonalSizeInInches(), 2);
    return info;
}

double DeviceInfo::GetDeviceDiagonalSizeInInches() {
    // The diagonal in pixels comes from width and height by Pythagoras, and the density turns it
    // into inches: 300 by 400 pixels at 100 per inch give 500 / 100 = 5. The check keeps a density
    // of 0 from being used as a divisor.
    return Screen::Density() > 0 ? std::hypot(Screen::Width(), Screen::Height()) / Screen::Density() : 0;
}
