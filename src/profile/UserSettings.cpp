/*
 * Keeps the player's settings as one map from key to JSON value. Reads go through `Find`, which
 * stands in a null value for a missing key. Writes go through `Set`, which changes the map at once
 * and then, if asked to, sends the single pair to the service provider. `Update` uses the same
 * path without sending, while `Clear` replaces the whole map. The list of viewed items is stored
 * as JSON text under one key, and its decoded form is cached beside the map.
 */
#include "profile/UserSettings.h"

#include "config/SoundManager.h"
#include "config/items/ItemOwner.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "net/IServiceProvider.h"
#include "net/operations/UserOperations.h"
#include "profile/UserData.h"

static constexpr const char* LanguageKey = "preferred_language";
static constexpr const char* ViewedItemsKey = "viewed_items";

static std::string TutorKey(int levelId) {
    return "tutor_lvl_" + std::to_string(levelId);
}

const Json& UserSettings::Find(std::string_view key) const {
    static const Json none;
    const Json* value = _values.Find(key);
    return value ? *value : none;
}

// Accepts both `true` and a number above 0, since `Value<bool>` writes 1 and 0 but a record may
// hold a JSON boolean. A missing key reads as 0, so as false.
bool UserSettings::GetFlag(std::string_view key) const {
    return Find(key) == Json(true) || Get<int>(key) > 0;
}

void UserSettings::Set(const std::string& key, Json value, bool needSave) {
    // The cache must go whenever its key is written, also by `Update`, or `ViewedItems` would keep
    // returning the old list.
    if (key == ViewedItemsKey) _viewedItems.reset();
    _values[key] = value;
    if (needSave) Save(key, value);
}

void UserSettings::Save(const std::string& key, const Json& value) {
    if (Game::ServiceProvider)
        Game::ServiceProvider->MultiRequest(SettingsSetOperation(Json::Map{{key, value}}));
}

void UserSettings::Update(const Json::Map& values) {
    // Limits integers to 53 bits, so that a sum of times can't overflow.
    constexpr std::int64_t most = std::int64_t(1) << 53;
    // Keys that the record lacks keep their present values. The change hooks of `Value` don't run
    // here, because only its assignment calls them.
    for (const auto& [key, value] : values)
        Set(key, value.IsInteger() ? Json(std::clamp(value.Integer(), -most, most)) : value, false);
}

const Json::Map& UserSettings::Switches() {
    static const Json::Map all = {{"sound", 1}, {"music", 1}, {"hint", 1}, {"notif", 1}, {"chat", 1}};
    return all;
}

void UserSettings::Clear() {
    _values = Switches();
    _viewedItems.reset();
}

void UserSettings::ChangeSound(bool isOn) {
    if (Game::Sound) Game::Sound->ChangeSound(isOn);
}

void UserSettings::ChangeMusic(bool isOn) {
    if (Game::Sound) Game::Sound->ChangeMusic(isOn);
}

std::string UserSettings::LangPref() const {
    const std::string stored = GetString(LanguageKey);
    return stored.empty() ? GameLocalization::Locale : stored;
}

void UserSettings::SetLangPref(const std::string& language) {
    Set(LanguageKey, language);
}

bool UserSettings::WasTutorOnLevel(int levelId) const {
    return GetFlag(TutorKey(levelId));
}

void UserSettings::SetTutorWatchedOnLevel(int levelId) {
    Set(TutorKey(levelId), 1);
}

static const bool isViewedKnown = ItemOwner::IsNotViewed.Answer([](int id) {
    return Game::User && Game::User->Settings && !Util::Has(Game::User->Settings->ViewedItems(), id);
});
static const bool viewedKept = ItemOwner::SetViewed.Answer([](int id, bool viewed) {
    if (Game::User && Game::User->Settings) Game::User->Settings->SetViewedItem(id, viewed);
});
// Decodes the text on first use. The empty list is put in the cache before reading, so broken text
// is reported once rather than on each call. The reference is valid until the key is set again or
// `Clear` runs.
const std::vector<int>& UserSettings::ViewedItems() const {
    if (_viewedItems) return *_viewedItems;
    std::vector<int>& ids = _viewedItems.emplace();
    const std::string stored = GetString(ViewedItemsKey);
    if (std::string error; !stored.empty() && !ReadJson(stored, ids, error))
        LogWarning("The list of viewed items is broken: " + error);
    return ids;
}

void UserSettings::SetViewedItem(int id, bool viewed) {
    // Works on a copy, because `Set` destroys the cached list.
    std::vector<int> ids = ViewedItems();
    if (viewed)
        Utils::AddOnce(ids, id);
    else
        std::erase(ids, id);
    Set(ViewedItemsKey, WriteJson(ids));
    // Raised after `Set`, so that listeners already read the new list.
    OnSeenItemsUpdated.Raise();
}

bool UserSettings::LoadLastJackpotWinner(ServerLastJackpotWinner& winner) const {
    std::string error;
    return ReadJson(GetString(ServerLastJackpotWinner::SETTINGS_KEY), winner, error);
}

void UserSettings::SaveLastJackpotWinner(const ServerLastJackpotWinner& winner) {
    Set(ServerLastJackpotWinner::SETTINGS_KEY, WriteJson(winner));
}
