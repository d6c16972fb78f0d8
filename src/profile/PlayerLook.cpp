/*
 * Converts the player's look between three forms: the server's record, a flat map, and the request
 * in a journal record. Values that the record lacks stay out of the map, so `Save` leaves them as
 * they are.
 */
#include "profile/PlayerLook.h"

#include "profile/UserSettings.h"

Json::Map PlayerLook::Of(const ServerUser& user) {
    const ServerUserInfo info = user.Info ? *user.Info : ServerUserInfo();
    Json::Map look = UserSettings::Switches();
    // `Switches` supplies the keys and the default values; a default stays if the player has no
    // such setting.
    for (auto& [key, isOn] : look) isOn = user.Settings.Get(key, isOn);
    if (info.FirstName) look["fn"] = *info.FirstName;
    if (info.AvatarId) look["avatar_id"] = *info.AvatarId;
    if (info.AvatarFrameId) look["frame_id"] = *info.AvatarFrameId;
    return look;
}

std::vector<std::string> PlayerLook::ChangedBy(const RawJson& record) {
    const Json request = Json::Parse(record.text)["req"];
    std::vector<std::string> keys;
    for (const char* key : {"fn", "avatar_id", "frame_id"})
        if (request[key]) keys.push_back(key);
    // Switches are nested under "sett" in the request, but lie beside the name in the map.
    for (const auto& [key, isOn] : UserSettings::Switches())
        if (request["sett"][key]) keys.push_back(key);
    return keys;
}

void PlayerLook::Save(const Json::Map& look, ServerUser& user) {
    ServerUserInfo& info = user.Info.Make();
    for (const auto& [key, value] : look) {
        if (key == "fn")
            info.FirstName = value.Text();
        else if (key == "avatar_id")
            info.AvatarId = static_cast<int>(value.Integer());
        else if (key == "frame_id")
            info.AvatarFrameId = static_cast<int>(value.Integer());
        else
            user.Settings[key] = value;
    }
}
