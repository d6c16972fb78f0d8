/*
 * Gathers the player's league and the league seasons from the global data into one value. Now
 * reads everything afresh on each call, so a stored LeagueState does not follow later changes.
 */
#include "ui/hud/main/LeagueState.h"

#include "core/Game.h"
#include "events/GlobalData.h"
#include "events/leagues/GlobalLeague.h"
#include "events/leagues/GlobalLeagues.h"
#include "foundation/AppVersion.h"

std::string LeagueState::Season::Title() const {
    return Game::Localize("league_" + Type + "_title");
}

bool LeagueState::Season::NeedsNewerGame() const {
    return AppVersion::IsBefore(MinVer);
}

static std::optional<LeagueState::Season> SeasonOf(const ServerScheduleItem* item) {
    // No schedule item becomes an empty optional.
    if (!item) return {};
    return LeagueState::Season{item->Id, item->Type, item->MinVer};
}

LeagueState LeagueState::Now() {
    LeagueState state;
    // Without league data the default state is returned.
    if (!Game::Global || !Game::Global->Leagues) return state;
    // The values are matched to the fields by position, so their order must follow the
    // declaration. The assignment replaces the whole state and has to come before the seasons are
    // filled in.
    if (const GlobalLeague* league = GlobalLeagues::Joined())
        state = {true,
                 league->IsActive(),
                 league->Type,
                 league->NextRound(),
                 league->Room.Place(),
                 league->Room.RoomTimeEnd};
    const GlobalLeagues& leagues = *Game::Global->Leagues.Get();
    state.Open = SeasonOf(leagues.HasActualLeagueSchedule());
    state.Reached = SeasonOf(leagues.HasLeagueSchedule());
    state.Listed = SeasonOf(leagues.HasLeagueScheduleShow());
    state.Any = SeasonOf(leagues.HasAnyLeagueSchedule());
    return state;
}
