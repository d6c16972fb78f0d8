/*
 * Builds the path of a team's picture and picks random pictures. The prefix "emblem_" and the
 * number 60 give "emblems/emblem_60".
 */
#include "social/teams/CommunityEmblem.h"

#include "engine/core/Random.h"

std::string CommunityEmblem::GetPath(const std::string& prefix, int backId) {
    return "emblems/" + prefix + std::to_string(backId);
}

CommunityEmblem CommunityEmblem::GetRandom() {
    return {Random::Whole(1, EMBLEMS_COUNT + 1)};
}

CommunityEmblem CommunityEmblem::GetRandomNoCountries() {
    return {Random::Whole(FIRST_NO_COUNTRY, EMBLEMS_COUNT + 1)};
}
