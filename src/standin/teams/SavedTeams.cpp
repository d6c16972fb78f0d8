/*
 * Gives the fields of the saved team records the short keys under which they are saved, and makes
 * the summary of a team that lists and players' cards show.
 */
#include "standin/teams/SavedTeams.h"

#include "net/records/Rows.h"
#include "profile/UserData.h"

RECORD_FIELDS(SavedMember, KEY("role", Role), KEY("since", Since), IF_SET("helped", Helped),
              IF_SET("told_look", ToldLook));
RECORD_FIELDS(PlannedDeed, KEY("tm", Time), KEY("deed", Deed), IF_SET("actor", Actor), IF_SET("about", About),
              IF_SET("request", RequestId));
// Name, Description and the other settings come from CommunitySettings and are listed here with
// the team's own fields.
RECORD_FIELDS(SavedTeam, KEY("id", Id), KEY("name", Name), KEY("desc", Description), KEY("type", Type),
              KEY("level", MinLevel), KEY("img", EmblemId), KEY("lang", Lang), KEY("members", Members),
              IF_SET("applicants", Applicants), IF_SET("chat", Chat), IF_SET("requests", Requests),
              IF_SET("treats", Treats), IF_SET("gifts", Gifts), IF_SET("plans", Plans),
              IF_SET("turned_away", TurnedAway));
RECORD_FIELDS(SavedTeams, KEY("all", All), KEY("last_id", LastId));
RECORD_FIELDS(SavedMembership, KEY("record", Record), IF_SET("notices", Notices));

// Applicants aren't counted. Index stays unset here, and the search fills it in.
ServerCommunityBySearch SavedTeam::Summary() const {
    return {
        .Id = Id, .Count = static_cast<int>(Members.Count()), .Img = EmblemId, .Name = Name, .Type = Type};
}
