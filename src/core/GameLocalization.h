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

/// Codes of languages, as they are stored.
struct LOCALE {
    static constexpr const char *RU = "ru", *EN = "en", *DE = "de", *ES = "es", *FR = "fr", *PL = "pl",
                                *PT = "pt", *NL = "nl", *BE = "be", *TG = "tg", *UA = "ua", *UK = "uk",
                                *KA = "ka", *KK = "kk", *KY = "ky", *TK = "tk", *UZ = "uz", *TT = "tt",
                                *BA = "ba", *HY = "hy", *AZ = "az", *JA = "ja", *IT = "it", *ZH = "zh",
                                *KO = "ko", *TH = "th", *TR = "tr", *HI = "hi";

    /// Written with letters that the game's own fonts don't have.
    static bool NeedSpecialFont(std::string_view locale);
};

/// The texts of the player's language by key, and which language that is. The object is made anew whenever
/// the game loads; the language belongs to the process.
class GameLocalization : public Counted {
public:
    static constexpr const char* DEFAULT = LOCALE::EN;
    /// Once for each key without a text that is asked for.
    static inline Event<std::string_view> KeyMissed;

    static inline std::vector<std::string> AvailableLangs{"ru", "en", "de", "ja", "es", "fr",
                                                          "it", "pt", "pl", "tr", "hi"};
    /// Who speaks one of these is given Russian.
    static const std::vector<std::string> RU_LANG_AVAILABLE;
    static inline std::string Locale = DEFAULT;
    /// Set in the debug console; wins over every other choice when it isn't empty.
    static inline std::string DEBUG_LOCALE_KEY;

    const Promise<> LocalizationLoaded = Promise<>::Pending();

    void Load(const OrderedMap<std::string, std::string>& data);

    /// The text as it is shown; "@" and the key when there is none. Good until the texts are loaded again.
    const std::string& Localize(std::string_view key);
    /// With @1, @2, … replaced by the parameters, which are taken as they are: a player's name may hold
    /// anything.
    std::string Localize(std::string_view key, const std::vector<std::string>& parameters);

    bool ContainsKey(std::string_view key) const { return _texts.Has(key); }
    /// How many keys "family_1", "family_2", … there are without a gap.
    int GetKeysCount(std::string_view startWith) const;

    static bool IsLocaleRU() { return Locale == LOCALE::RU; }
    static bool IsLocaleEN() { return Locale == LOCALE::EN; }
    static bool IsLocaleZH() { return Locale == LOCALE::ZH; }
    /// The language whose texts are shown: the chosen one if there are texts for it.
    static std::string GetValidLocale();
    static void AddLangsFromServer(const std::vector<std::string>& codes);
    /// The best language for this device, or for one that speaks `language`.
    static std::string GetLocaleByCapabilities();
    static std::string GetLocaleByCapabilities(const std::string& language);
    /// The player's choice: closes all windows and loads the game again, in this language.
    static Promise<> SetLocale(std::string locale);
    /// Notes Locale on the device and for the player.
    static inline ModelCall<void()> SaveLocale;

private:
    struct Text {
        std::string stored;
        std::optional<std::string> shown; ///< without parameters; none when it is the stored text itself
    };
    OrderedMap<std::string, Text> _texts;
    std::map<std::string, std::string, std::less<>> _missing; ///< what was answered for unknown keys
};
