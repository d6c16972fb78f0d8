/*
 * Reads and writes the soup record as JSON with one key.
 */
#include "example/ServerSoup.h"

#include "engine/data/Records.h"

RECORD_FIELDS(ServerSoup, KEY("bowls", Bowls));

ServerSoup ServerSoup::FromSetting(const std::string& json) {
    return json.empty() ? ServerSoup() : ReadJson<ServerSoup>(json);
}
