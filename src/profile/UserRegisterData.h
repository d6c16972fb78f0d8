#pragma once

#include "engine/data/Preferences.h"

/// What the device remembers about the player without any profile.
class UserRegisterData {
public:
    /// The language that the player chose; "" if none was.
    static std::string GetLocale() { return Preferences::GetText(LocaleKey); }
    static void SaveLocale(const std::string& locale) {
        Preferences::SetText(LocaleKey, locale);
        Preferences::Flush();
    }

private:
    static constexpr const char* LocaleKey = "locale";
};
