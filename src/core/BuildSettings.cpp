/*
 * Reads the build's settings from a JSON file in the assets folder on first use and keeps them for
 * the rest of the run. Signing salts are chosen on top of that, from the environment or by the
 * type of server.
 */
#include "core/BuildSettings.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

RECORD_FIELDS(BuildSettings, FIELD(serverType), FIELD(gameType), FIELD(modelGroup), FIELD(isUsingObb),
              FIELD(releaseServer), FIELD(developServer), FIELD(releaseSigningSalt),
              FIELD(developSigningSalt), FIELD(storePage), FIELD(appId), FIELD(cloudMessagingNumber),
              FIELD(attributionKey), FIELD(storeLicenceKey), FIELD(windowsStoreSalt), FIELD(googleClientId),
              FIELD(facebookAppId), FIELD(vkAppId), FIELD(socialSites));

BuildSettings& BuildSettings::Instance() {
    static BuildSettings instance = [] {
        BuildSettings settings;
        const std::string file = Folders::Assets() + "/build.json";
        // Stands in the log if no text could be read, because `ReadJson` isn't called then.
        std::string error = "it is missing";
        const auto text = Files::TryReadText(file);
        if (!text || !ReadJson(*text, settings, error, {.file = file, .strict = true}))
            WriteLog(LogKind::Error, "The build's settings can't be read: " + error, file);
        // Returned even after an error, which is only logged. With a missing file the members keep
        // the defaults of the class, such as model group 99 and the release server.
        return settings;
    }();
    return instance;
}

std::string BuildSettings::SigningSalt() {
    // Looked up at each call and before the settings, so it wins for both types of server.
    if (const char* given = std::getenv("GAME_SIGNING_SALT")) return given;
    return IsRelease() ? Instance().releaseSigningSalt : Instance().developSigningSalt;
}
