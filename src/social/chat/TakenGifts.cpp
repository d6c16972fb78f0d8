/*
 * Stores all notes as one JSON object in a single setting of the profile. Reading parses the whole
 * text, and writing replaces it without the outdated notes.
 */
#include "social/chat/TakenGifts.h"

#include "core/Game.h"
#include "foundation/GameTime.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"

namespace {
constexpr const char* SettingKey = "team_gifts_taken";
constexpr std::int64_t KeptSeconds = 7 * GameTime::ONE_DAY_SECONDS;

Json Notes() {
    std::string error;
    return Json::Parse(Game::User->Settings->GetString(SettingKey), error);
}
} // namespace

std::optional<int> TakenGifts::Count(const std::string& gift) {
    const Json notes = Notes();
    return notes[gift] ? std::optional(static_cast<int>(notes[gift]["cnt"].Integer())) : std::nullopt;
}

void TakenGifts::Note(const std::string& gift, int count, std::int64_t endTime) {
    const Json before = Notes();
    Json::Map notes;
    for (const auto& [key, note] : before.Members())
        if (note["etm"].Integer() + KeptSeconds > GameTime::Now()) notes[key] = note;
    // Added after the filter, so a new note is stored even if its `endTime` is long past. It then
    // lasts until the next write.
    notes[gift] = Json::Map{{"cnt", count}, {"etm", endTime}};
    Game::User->Settings->Set(SettingKey, Json(std::move(notes)).Print());
}
