/*
 * Maps the world and country rankings to JSON keys. A ranked player or team is the ordinary record
 * with its place added.
 */
#include "net/records/ServerRating.h"

#include "net/records/Rows.h"

RECORD_FIELDS_FROM(ServerUserByRating, ServerUser, IF_SET("place", Place));
RECORD_FIELDS_FROM(ServerCommunityByRating, ServerCommunityBySearch, KEY("place", Place),
                   KEY("score", Score));
RECORD_FIELDS(ServerRatingData, IF_SET("from", From), IF_SET("to", To), IF_SET("data", Data));
// Communities starts as an empty map, which isn't null, so OmitNull concerns only a value that was
// set to null.
RECORD_FIELDS(ServerUserRatingData, IF_SET("from", From), IF_SET("to", To), IF_SET("data", Data),
              KEY("cmmntlist", Communities).OmitNull());
RECORD_FIELDS(ServerRating, IF_SET("users_world", ServerUsersWorld),
              IF_SET("users_country", ServerUsersCountry), IF_SET("cmmnt_world", ServerCommunitiesWorld),
              IF_SET("cmmnt_country", ServerCommunitiesCountry));
