/*
 * Finds texts by key, fills in their parameters, and chooses the player's language. `Load`
 * prepares each text once, so that `Localize` without parameters can return a reference; with
 * parameters, `Fill` builds a new string from the stored text. Unknown keys are remembered in
 * `_missing`. A change of language goes through `SetLocale`, which ends by loading the game again.
 */
#include "core/GameLocalization.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "core/WordForms.h"
#include "engine/core/Log.h"
#include "engine/data/Unicode.h"
#include "engine/device/Device.h"

#include <algorithm>
#include <cstdlib>

const std::vector<std::string> GameLocalization::RU_LANG_AVAILABLE{"ru", "be", "tg", "ua", "uk", "ka", "kk",
                                                                   "ky", "tk", "uz", "tt", "ba", "hy", "az"};

namespace {
/// Reads the last six digits of the number in a parameter, which may contain commas and tags: "<b>1,234</b>".
long long NumberIn(std::string_view parameter) {
    long long number = 0;
    bool isMark = false;
    for (const char letter : parameter.substr(0, 100)) {
        // Digits inside a tag do not count: "<size=20>5" gives 5. The remainder keeps the number
        // from overflowing: 1234567 becomes 234567.
        isMark = letter == '<' || (isMark && letter != '>');
        if (!isMark && letter >= '0' && letter <= '9') number = (number * 10 + (letter - '0')) % 1'000'000;
    }
    return number;
}

/// Chooses the form of a word that goes with a number: "@1|move|moves" gives "move" if the first parameter is
/// 1.
std::string_view FormBeside(std::string_view choice, const std::vector<std::string>& parameters) {
    // `choice` starts with "@", one character for the number, and "|". If that character names no
    // existing parameter, the number counts as 0.
    const auto which = static_cast<std::size_t>(choice[1] - '0');
    const long long number = which >= 1 && which <= parameters.size() ? NumberIn(parameters[which - 1]) : 0;
    std::string_view forms = choice.substr(3);
    // Each round drops one form from the front. If the text has too few forms, the last one is
    // used: form 2 of "move|moves" gives "moves".
    for (std::size_t form = WordForms::FormFor(number, GameLocalization::GetValidLocale()); form > 0;
         --form) {
        const std::size_t end = forms.find('|');
        if (end == forms.npos) break;
        forms.remove_prefix(end + 1);
    }
    return forms.substr(0, forms.find('|'));
}

/// Replaces the placeholders @1 to @9 by the parameters. A placeholder without a parameter is removed.
/// "{@1|move|moves}" is replaced by the form that goes with the first parameter, and "<br>" or a backslash
/// with an "n" by a line break.
std::string Fill(std::string_view text, const std::vector<std::string>& parameters) {
    std::string filled;
    filled.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const std::string_view rest = text.substr(i);
        // Only one digit is read, so "@10" is the first parameter followed by "0".
        if (rest.size() > 1 && rest[0] == '@' && rest[1] >= '0' && rest[1] <= '9') {
            const auto number = static_cast<std::size_t>(rest[1] - '0');
            if (number >= 1 && number <= parameters.size()) filled += parameters[number - 1];
            i += 2;
        } else if (const std::size_t end = rest.starts_with("{@") ? rest.find('}') : rest.npos;
                   end != rest.npos && end > 4 && rest[3] == '|') {
            filled += FormBeside(rest.substr(1, end - 1), parameters);
            i += end + 1;
        } else if (rest.starts_with("<br>") || rest.starts_with("\\n")) {
            filled += '\n';
            i += rest[0] == '<' ? 4 : 2;
        } else {
            filled += text[i++];
        }
    }
    return filled;
}

/// False if the text possibly contains placeholders or line breaks to replace.
bool IsPlain(std::string_view text) {
    // A lone "@", as in a mail address, also gives false. That costs only a call of `Fill`, which
    // copies such text unchanged.
    return text.find('@') == text.npos && text.find('\\') == text.npos && text.find("<br>") == text.npos;
}
} // namespace

bool LOCALE::NeedSpecialFont(std::string_view locale) {
    return locale == JA || locale == ZH || locale == KO || locale == TH;
}

void GameLocalization::Load(const OrderedMap<std::string, std::string>& data) {
    _texts.Clear();
    for (const auto& [key, text] : data) {
        Text& entry = _texts[key];
        entry.stored = text;
        // `stored` must keep its placeholders for later calls with parameters. `shown` is the same
        // text with them removed.
        if (!IsPlain(text)) entry.shown = Fill(text, {});
    }
    // This comes after the texts are in place, because from now on `Localize` reports unknown
    // keys.
    LocalizationLoaded.ResolveOnce();
}

const std::string& GameLocalization::Localize(std::string_view key) {
    // Only a view without data is caught here. An empty string literal has data and is looked up
    // like other keys.
    if (!key.data()) {
        LogError("Localize key is null");
        static const std::string null = "@null";
        return null;
    }
    if (const Text* text = _texts.Find(key)) return text->shown ? *text->shown : text->stored;
    // A key that was first asked for before the texts were loaded is already in this map, so it is
    // not reported later either.
    const auto known = _missing.find(key);
    if (known != _missing.end()) return known->second;
    if (LocalizationLoaded.IsResolved()) KeyMissed.Raise(key);
    return _missing[std::string(key)] = "@" + std::string(key);
}

std::string GameLocalization::Localize(std::string_view key, const std::vector<std::string>& parameters) {
    const Text* text = key.data() ? _texts.Find(key) : nullptr;
    return text && !parameters.empty() ? Fill(text->stored, parameters) : Localize(key);
}

int GameLocalization::GetKeysCount(std::string_view startWith) const {
    std::string family(startWith);
    // "tip" and "tip_" mean the same family. With the keys tip_1, tip_2 and tip_4 the result is 2.
    if (!family.ends_with('_')) family += '_';
    int count = 0;
    while (ContainsKey(family + std::to_string(count + 1))) ++count;
    return count;
}

std::string GameLocalization::GetValidLocale() {
    const std::string locale = ToLower(Locale);
    // Upper and lower case are treated alike, but the result is `Locale` in its own spelling, not
    // in that of the list.
    const bool known =
        std::ranges::any_of(AvailableLangs, [&](const std::string& each) { return ToLower(each) == locale; });
    return known ? Locale : DEFAULT;
}

void GameLocalization::AddLangsFromServer(const std::vector<std::string>& codes) {
    for (const std::string& code : codes) Utils::AddOnce(AvailableLangs, code);
}

std::string GameLocalization::GetLocaleByCapabilities() {
    return GetLocaleByCapabilities(ToLower(Utils::To2LetterISOCode(Device::About().language)));
}

std::string GameLocalization::GetLocaleByCapabilities(const std::string& language) {
    // This test comes first, so "uk" gives "ru" even if the server has added "uk" to
    // `AvailableLangs`.
    if (Util::Has(RU_LANG_AVAILABLE, language)) return LOCALE::RU;
    return Util::Has(AvailableLangs, language) ? language : DEFAULT;
}

Promise<> GameLocalization::SetLocale(std::string locale) {
    Locale = std::move(locale);
    SaveLocale();
    {
        // The inner block releases the lock before the game is loaded again.
        const LockHold lock = Locker::Hold("GameLoaclization.SetLocal");
        Screens::ShowSpinner();
        co_await Screens::CloseAll("GameLocalization.SetLocal").EitherWay();
        Screens::HideSpinner();
    }
    // The reload is forced, so it does not wait for requests under way. Its promise is not
    // awaited: this coroutine finishes without waiting for the new load to begin.
    Game::Reload(false, true);
}
