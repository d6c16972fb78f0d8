/*
 * Keeps each named JSON map in the Preferences or, once RememberIn has set a folder, in a file of
 * that folder. Recall and Remember both choose by `place`, so after a change of folder, data
 * stored earlier is no longer looked up.
 */
#include "engine/device/StoreCustomer.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/time/Engine.h"

namespace {
std::string place;
[[maybe_unused]] const bool KNOWN = RegisterReset([] { place.clear(); });

std::string PathOf(const std::string& what) {
    return place + "/" + what + ".json";
}
} // namespace

Json StoreCustomer::Recall(const std::string& what) {
    const std::string text =
        place.empty() ? Preferences::GetText(what) : Files::TryReadText(PathOf(what)).value_or("");
    std::string error;
    Json content = Json::Parse(text, error);
    // Valid JSON of another type, such as a list, also becomes an empty map, so callers can rely
    // on getting a map.
    return content.IsMap() ? std::move(content) : Json(Json::Map());
}

void StoreCustomer::Remember(const std::string& what, const Json& content) {
    if (place.empty()) {
        Preferences::SetText(what, content.Print());
        Preferences::Flush();
        return;
    }
    try {
        Files::MakeFolder(place);
        Files::WriteText(PathOf(what), content.Print());
    } catch (const FileError& error) {
        LogError(error.what());
    }
}

void StoreCustomer::RememberIn(const std::string& folder) {
    place = folder;
}
