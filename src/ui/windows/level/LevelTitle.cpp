/*
 * Builds level titles from the league state first, and from the level's number and difficulty only
 * outside a league. The league state is read anew on each call, so the same level can get another
 * title later.
 */
#include "ui/windows/level/LevelTitle.h"

#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "ui/hud/main/LeagueState.h"

std::string LevelTitle::ToPlay(const LevelData& level) {
    const LeagueState league = LeagueState::Now();
    return league.IsInLeague ? Game::Localize("round_n", {std::to_string(league.NextRound)})
                             : OutsideLeague(level);
}

std::string LevelTitle::Won(const LevelData& level) {
    const LeagueState league = LeagueState::Now();
    // NextRound is the round to play next, so the one just won is one less: with NextRound at 8,
    // the title names round 7.
    return league.IsInLeague ? Game::Localize("round_n", {std::to_string(league.NextRound - 1)})
                             : OutsideLeague(level);
}

bool LevelTitle::IsObserved(int levelId) {
    return levelId >= 1 && levelId <= 3 && !LeagueState::Now().IsInLeague;
}

std::string LevelTitle::OutsideLeague(const LevelData& level) {
    // Passes the level's number to each text, whichever key is used.
    const auto line = [&](const char* key) { return Game::Localize(key, {std::to_string(level.Id)}); };
    switch (level.GameDifficulty()) {
    case LevelDifficulty::Medium:
        return line("level_n") + "\n" + line("difficulty_medium");
    case LevelDifficulty::Hard:
        return line("level_n") + "\n" + line("difficulty_hard");
    case LevelDifficulty::Event:
        return line("bonus_level");
    default:
        return line("level_n");
    }
}
