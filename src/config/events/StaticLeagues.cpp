/*
 * Binds leagues and cups to their keys; both keep their rewards under "reward".
 */
#include "config/events/StaticLeagues.h"

RECORD_FIELDS(ServerLeaguesData, KEY("id", Id), KEY("reward", RewardsForPlace), KEY("rules", Rules),
              KEY("settings", LevelSettingsId));
RECORD_FIELDS(ServerCupsData, KEY("id", Id), KEY("reward", Rewards));
