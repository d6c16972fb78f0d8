// The stand-in server's rankings of players and teams, and the weekly contest, which begins anew every
// Monday.
#include "net/operations/EventOperations.h"
#include "net/operations/FriendOperations.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/events/Prizes.h"
#include "standin/teams/StandInTeams.h"

namespace {
// --- Leaderboards ---

/// True if a player is ranked in the country's list. All real players are, and some of the invented ones.
bool IsCompatriot(std::string_view uid) {
    constexpr std::uint64_t Country = 77;
    const InventedPlayer* invented = InventedPlayer::Find(uid);
    return !invented || invented->Luck(Country) < 0.4;
}

ServerUserRatingData PageOfPlayers(StandInCall& call, const GetRatingOperation::Request& request) {
    const StandInTeams teams(call.Server);
    std::vector<std::pair<int, std::string>> players; // level and uid of each player
    const auto add = [&](const std::string& uid) { players.emplace_back(teams.LevelOf(uid), uid); };
    for (const InventedPlayer& player : InventedPlayer::All())
        if (request.Global || IsCompatriot(player.Uid)) add(player.Uid);
    for (const StandInAccount& account : call.Server.Accounts.All)
        if (!account.Uid.empty()) add(account.Uid);
    std::ranges::stable_sort(players, std::greater(), &std::pair<int, std::string>::first);

    ServerUserRatingData page{.From = request.From, .To = request.To};
    int place = 0;
    for (const auto& [level, uid] : players) {
        ++place;
        if ((place < request.From || place > request.To) && uid != call.Account.Uid)
            continue; // only the player who asks is on every page
        page.Data[uid] = {teams.CardOf(uid, &page.Communities), place};
    }
    return page;
}

/// A page of the ranking of teams. The country's ranking has the teams whose first member is in the country's
/// list of players, and the team of the player who asks.
ServerRatingData PageOfTeams(StandInCall& call, const GetRatingOperation::Request& request) {
    const StandInTeams teams(call.Server);
    std::vector<ServerCommunityByRating> lines;
    for (const SavedTeam& team : teams.All())
        if (request.Global || team.Members.Has(call.Account.Uid) ||
            (!team.Members.Empty() && IsCompatriot(team.Members.At(0).first)))
            lines.push_back({team.Summary(), 0, teams.ScoreOf(team)});
    std::ranges::stable_sort(lines, std::greater(), &ServerCommunityByRating::Score);

    ServerRatingData page{.From = request.From, .To = request.To};
    int place = 0;
    for (ServerCommunityByRating& line : lines) {
        line.Place = ++place;
        if (place >= request.From && place <= request.To) page.Data[std::to_string(line.Id)] = line;
    }
    return page;
}

void TellPage(StandInCall& call, const GetRatingOperation::Request& request,
              GetRatingOperation::Response& answer) {
    ServerRating& rating = answer.GetGlobal().Rating.Make();
    if (request.Type == "cmmnt")
        (request.Global ? rating.ServerCommunitiesWorld : rating.ServerCommunitiesCountry) =
            PageOfTeams(call, request);
    else
        (request.Global ? rating.ServerUsersWorld : rating.ServerUsersCountry) = PageOfPlayers(call, request);
}

// --- The contest ---

RewardsByPlace ContestPrizes() {
    using enum PrizeItem;
    return {
        {1, {500 * Coins, 2 * LightBall, 1 * Lives1Hour}}, {2, {250 * Coins, 2 * Tnt}}, {3, {100 * Coins}}};
}

ServerEventData& ContestIn(ServerGlobalData& global, const RoomKind&) {
    ServerWeeklyContestData& contest = global.GetContests().Weekly.Make();
    contest.Rewards = ContestPrizes();
    return contest;
}

const bool KNOWN[] = {
    StandInServer::Answer<GetRatingOperation>(TellPage),

    EventCalendar::Know({{.Type = "weekly", .FromLevel = 21}},
                        [](EventCalendar::Runs runs, ServerGlobalData& global) {
                            global.GetContests().Schedule = std::move(runs);
                        }),
    EventRooms::Know({.Type = "weekly",
                      .Players = 15,
                      .Pace = 0.2,
                      .HeadStartHours = 24,
                      .Rewards = ContestPrizes,
                      .RecordIn = ContestIn}),
    StandInServer::Answer<ContestStartOperation>([](StandInCall& call, const auto& request, auto& answer) {
        EventRooms::Join(call, "weekly", request.Id, answer);
    }),
    StandInServer::Answer<ContestEndOperation>(
        [](StandInCall& call, const auto&, auto& answer) { EventRooms::End(call, "weekly", answer); }),
};
} // namespace
