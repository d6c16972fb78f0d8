/*
 * Binds teams, their members and their events to JSON keys, and holds the rules for team names and
 * for the chest event. A chest's state for a player follows from the team's points, the points at
 * the time of joining, and the player's entries in ChestsInfo. UpdateChests adds those entries,
 * and TakedTh reads them.
 */
#include "net/records/ServerCommunity.h"

#include "foundation/GameTime.h"
#include "net/records/Rows.h"

// The record is declared in ServerChat.h, but its table and its AfterRead are here.
RECORD_FIELDS(ServerCommunityBySearch, IF_SET("id", Id), IF_SET("cnt", Count), IF_SET("img", Img),
              IF_SET("nm", Name), IF_SET("tp", Type), IF_SET("ind", Index));
RECORD_FIELDS(CommunityParticipantServerData, IF_SET("p", Role), IF_SET("r", Request),
              IF_SET("r_ttl", RequestTTL), IF_SET("help_cnt", HelpCnt));
RECORD_FIELDS(ServerCommunityData, IF_SET("nm", Name), IF_SET("dsc", Description), IF_SET("tp", Type),
              IF_SET("img", Img), IF_SET("lng", Lang), IF_SET("lvl", MinLevel), IF_SET("cnt", Count),
              IF_SET("act", Activity), IF_SET("prtusers", Participants));
RECORD_FIELDS(ServerCommunityEventData, IF_SET("sid", EventId), IF_SET("type", Type),
              IF_SET("stm", StartTime), IF_SET("etm", EndTime), IF_SET("end", IsEnded),
              IF_SET("need_lvl", NeedLevel));
// In both kinds of event, "sc" holds the points of single players by uid and "csc" the sum for the
// team; in a battle room, "sc" holds the points by team.
RECORD_FIELDS_FROM(ServerCommunityEventTeamChestData, ServerCommunityEventData, IF_SET("th", ChestsValues),
                   IF_SET("prwrd", PositionRewards), IF_SET("crwrd", ChestsRewards), IF_SET("sc", UsersScore),
                   IF_SET("csc", GroupScore), IF_SET("pchst", ChestsInfo),
                   IF_SET("prwrd_take", PlaceRewardInfo), IF_SET("join_sc", GroupScoreOnJoin));
RECORD_FIELDS(ServerCommunityEventTeamBattleRoom, IF_SET("trwrd", TeamPlaceReward),
              IF_SET("sc", CommunitiesScore), IF_SET("cmmnts", Communities));
RECORD_FIELDS_FROM(ServerCommunityEventTeamBattleData, ServerCommunityEventData,
                   IF_SET("prwrd", PositionRewards), IF_SET("sc", CurrentCommunityUsersScore),
                   IF_SET("csc", CurrentCommunityScore), IF_SET("trwrd_take", CommunityRewardTake),
                   IF_SET("prwrd_take", PositionRewardTake), IF_SET("channels", SocketChannel),
                   IF_SET("room", Room));
RECORD_FIELDS(ServerCommunityEvents, IF_SET("chest", TeamChestData), IF_SET("battle", TeamBattleData));
RECORD_FIELDS(ServerCommunity, IF_SET("id", Id), IF_SET("data", Data), IF_SET("error", Error),
              IF_SET("events", Events), IF_SET("gifts", Gifts), IF_SET("lid", Lid),
              IF_SET("users", ServerUsers), IF_SET("order", Order), IF_SET("newmsg", NewMessage),
              IF_SET("newcntc", NewNotice), IF_SET("notif", Notifications),
              IF_SET("newnotif", NewNotifications), IF_SET("updatenotif", UpdateNotification),
              IF_SET("invites", Invites), IF_SET("chat", Chat), IF_SET("fixmsg", PinnedMessage),
              IF_SET("requests", Requests), IF_SET("channels", Channel));

namespace {
void TrimEnd(std::string& name) {
    // For an empty or blank name the search gives npos, and npos + 1 wraps to 0, so the whole name
    // is erased.
    name.erase(name.find_last_not_of(" \t\n\v\f\r") + 1);
}
} // namespace

void ServerCommunityBySearch::AfterRead() {
    TrimEnd(Name);
}

void ServerCommunityData::AfterRead() {
    TrimEnd(Name);
}

bool ServerCommunityEventData::Enabled() const {
    // The end itself no longer counts as enabled, and an event without an end time is never
    // enabled. StartTime and IsEnded play no part.
    return EndTime && GameTime::Now() < *EndTime;
}

bool ServerCommunityEventTeamChestData::IsMax() const {
    // The check for an empty list must come first, as std::ranges::max needs at least one element.
    return GroupScore && !ChestsValues.empty() && *GroupScore >= std::ranges::max(ChestsValues);
}

bool ServerCommunityEventTeamChestData::TakedTh(int index) const {
    const OrderedMap<int, bool>* own = ChestsInfo.Find(CurrentUid());
    // Only a stored false means taken; a chest without an entry falls back to true, so it counts
    // as not taken.
    return own && !own->Get(index, true);
}

void ServerCommunityEventTeamChestData::UpdateChests() {
    // With chests at 10, 20 and 30 points, 10 points on joining and 25 now, only chest 2 is
    // marked: the first was reached before the player joined, and the third is still out of reach.
    if (!Enabled() || !GroupScore) return;
    int number = 0;
    for (const int needed : ChestsValues) {
        // Counts skipped chests too, so that the number stays the chest's place in the row, from
        // 1.
        ++number;
        const bool beforeJoin = GroupScoreOnJoin && *GroupScoreOnJoin >= needed;
        // Without the test of TakedTh, a taken chest would turn from false back to true and look
        // unclaimed. Marking a chest twice changes nothing.
        if (*GroupScore >= needed && !beforeJoin && !TakedTh(number)) ChestsInfo[CurrentUid()][number] = true;
    }
}
