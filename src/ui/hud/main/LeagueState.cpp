#include "ui/hud/main/LeagueState.h"

#include "core/Game.h"
#include "engine/device/Device.h"
#include "events/GlobalData.h"
#include "foundation/Utils.h"

std::string LeagueState::Season::Title() const {
    return Utils::Localize("league_" + Type + "_title");
}

bool LeagueState::Season::NeedsNewerGame() const {
    return !MinVer.empty() && Utils::ConvertVersion(Device::About().version) < Utils::ConvertVersion(MinVer);
}

LeagueState LeagueState::Now() {
    LeagueState state;
    if (!Game::Global || !Game::Global->Leagues) return state;
    state.IsInLeague = Game::Global->Leagues->IsInLeague();
    // TODO(ratings): the rest from the current league; Open, Reached, Listed and Any are the items of HasActualLeagueSchedule, HasLeagueSchedule, HasLeagueScheduleShow and HasAnyLeagueSchedule
    return state;
}
