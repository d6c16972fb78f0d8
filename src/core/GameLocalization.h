#pragma once

#include "core/UpCall.h"
#include "engine/core/Counted.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Promise.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The codes of languages, as settings and saved games store them.
struct LOCALE {
    static constexpr const char *RU = "ru", *EN = "en", *DE = "de", *ES = "es", *FR = "fr", *PL = "pl",
                                *PT = "pt", *NL = "nl", *BE = "be", *TG = "tg", *UA = "ua", *UK = "uk",
                                *KA = "ka", *KK = "kk", *KY = "ky", *TK = "tk", *UZ = "uz", *TT = "tt",
                                *BA = "ba", *HY = "hy", *AZ = "az", *JA = "ja", *IT = "it", *ZH = "zh",
                                *KO = "ko", *TH = "th", *TR = "tr", *HI = "hi";

    /// True for Japanese, Chinese, Korean and Thai.
    static bool NeedSpecialFont(std::string_view locale);
};

/// The texts of the player's language, found by their keys. Each load of the game makes a new object.
class GameLocalization : public Counted {
public:
    static constexpr const char* DEFAULT = LOCALE::EN;
    /// Raised when code asks for a key that the loaded texts lack. Each `GameLocalization` raises the event
    /// at most once for a key.
    static inline Event<std::string_view> KeyMissed;

    static inline std::vector<std::string> AvailableLangs{"ru", "en", "de", "ja", "es", "fr",
                                                          "it", "pt", "pl", "tr", "hi"};
    /// Languages for which `GetLocaleByCapabilities` suggests Russian texts.
    static const std::vector<std::string> RU_LANG_AVAILABLE;
    static inline std::string Locale = DEFAULT;
    /// A language that is used in place of the player's, set by the console or on the command line. Empty for
    /// none.
    static inline std::string DEBUG_LOCALE_KEY;

    const Promise<> LocalizationLoaded = Promise<>::Pending();

    void Load(const OrderedMap<std::string, std::string>& data);

    /// The text with this key, or "@" and the key if there is none. Copy the text to keep it, because the
    /// next load of the game destroys it.
    const std::string& Localize(std::string_view key);
    /// The text with this key, in which the parameters replace @1, @2, …. A parameter is inserted unchanged,
    /// even if it contains a placeholder itself.
    std::string Localize(std::string_view key, const std::vector<std::string>& parameters);

    bool ContainsKey(std::string_view key) const { return _texts.Has(key); }
    /// Counts the keys "family_1", "family_2", … up to the first number that is missing.
    int GetKeysCount(std::string_view startWith) const;

    static bool IsLocaleRU() { return Locale == LOCALE::RU; }
    static bool IsLocaleEN() { return Locale == LOCALE::EN; }
    static bool IsLocaleZH() { return Locale == LOCALE::ZH; }
    /// `Locale` if it is one of `AvailableLangs`, else English.
    static std::string GetValidLocale();
    static void AddLangsFromServer(const std::vector<std::string>& codes);
    /// Suggests one of `AvailableLangs` for a player who speaks `language`, by default the device's language.
    /// Suggests English if no other language fits.
    static std::string GetLocaleByCapabilities();
    static std::string GetLocaleByCapabilities(const std::string& language);
    /// Changes the language: saves the player's choice, closes all windows, and then loads the game again.
    static Promise<> SetLocale(std::string locale);
    /// Saves `Locale` on the device, and sends it to the server as the player's language.
    static inline ModelCall<void()> SaveLocale;

private:
    struct Text {
        std::string stored;
        std::optional<std::string> shown; ///< what is shown without parameters; if absent, `stored` is shown
    };
    OrderedMap<std::string, Text> _texts;
    std::map<std::string, std::string, std::less<>> _missing; ///< results of `Localize` for unknown keys
};
