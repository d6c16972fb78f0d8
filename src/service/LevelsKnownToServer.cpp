/*
 * Compares the number of played levels with the number reported, and keeps the time stamps of
 * answers given while they match. An accepted report discards the older time stamps, because those
 * answers may lack levels. It then searches the loaded profile for an event that has ended since
 * the previous report, and asks for the player's data again if there is one.
 */
#include "service/LevelsKnownToServer.h"

#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "net/records/RaceKinds.h"

/// True if the player's cup, league, weekly contest, race or team event ends between these two times.
static bool HasEndIn(const ServerGlobalData& global, std::int64_t from, std::int64_t until) {
    const auto lies = [&](std::optional<std::int64_t> end) { return end && from <= *end && *end <= until; };
    const auto room = [&](const auto& event) {
        return event && event->Id >= 1 && event->Room && lies(event->Room->TimeEnd);
    };
    const auto team = [&](const auto& event) {
        return event && event->IsEnded != true && lies(event->EndTime);
    };
    const ServerRaces* races = global.Races.Get();
    const ServerCommunity* community = global.Community.Get();
    const ServerCommunityEvents* ofTeam = community ? community->Events.Get() : nullptr;
    return (global.Cups && room(global.Cups->RoyalCup)) ||
           (global.Leagues && room(global.Leagues->LeagueData)) ||
           (global.Contests && room(global.Contests->Weekly)) ||
           (races && std::apply([&](auto... kinds) { return (room(races->*kinds) || ...); }, RaceKinds)) ||
           (ofTeam && (team(ofTeam->TeamChestData) || team(ofTeam->TeamBattleData)));
}

void LevelsKnownToServer::NoteReport(int played) {
    // With 5 levels played, a report of 4 is ignored.
    if (played != _played || AreAll()) return;
    _heard = played;
    _firstAnswerAt = _lastAnswerAt = 0;
    // The period includes both of its ends: with reports at 100 and 160, an event that ended at
    // 130 makes the game ask again. For the first report it starts at 0.
    const std::int64_t before = std::exchange(_heardAt, GameTime::Now());
    const BaseApiResponse* profile = Game::ServiceProvider ? Game::ServiceProvider->Data() : nullptr;
    if (profile && profile->Global && HasEndIn(*profile->Global, before, _heardAt)) Game::GetServerUserInfo();
}

void LevelsKnownToServer::NoteAnswer(std::int64_t writtenAt) {
    if (_firstAnswerAt == 0) _firstAnswerAt = writtenAt;
    _lastAnswerAt = writtenAt;
}
