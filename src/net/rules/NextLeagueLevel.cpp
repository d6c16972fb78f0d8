// Which level comes next in a league.

#include "config/StaticData.h"
#include "config/events/StaticLeagues.h"
#include "config/levels/LevelProbs.h"
#include "core/Game.h"
#include "foundation/Format.h"
#include "foundation/UtilsCollections.h"
#include "net/records/ServerLeagues.h"

namespace {
// Maps the id of each level that has a league weight to that weight. Levels without one don't get
// into a new stack.
OrderedMap<int, int> LeagueLevels() {
    OrderedMap<int, int> levels;
    for (const auto& [id, level] : Game::Static->LevelProbs->All)
        if (level->LeagueWeight) levels[id] = *level->LeagueWeight;
    return levels;
}

/// Draws a level with this weight at random; 0 if the stack has none.
int DrawLevel(const OrderedMap<int, int>& stack, int weight) {
    std::vector<int> fitting;
    for (const auto& [id, each] : stack)
        if (each == weight) fitting.push_back(id);
    return UtilsCollections::RandomElement(fitting);
}
} // namespace

void ServerLeague::SetNextLevel(bool wasResetedSaved) {
    const ServerLeaguesData* league = Game::Static->StaticLeagues->GetByType(Type);
    if (!league || league->Rules.empty()) return LogError("[LEAGUES] levels rules was empty!");
    if (Game::Static->LevelProbs->All.Empty()) return LogError("[LEAGUES] levels probs was empty!");
    const std::vector<int>& rules = league->Rules;
    const int group = Game::Static->LoadedGroup();

    // Kept from before `Round` is filled in: the first level of a league takes rule 0 and doesn't
    // advance the round.
    const bool hadRound = Round.has_value();
    if (!hadRound) {
        Round = RoundDiff = 0;
        if (NeedResetRoundGroup == group) NeedResetRoundGroup.reset();
        Stack.Clear();
    }
    bool wasReset = wasResetedSaved;
    // If the stack has no level with the wanted weight, it is filled again for a second draw.
    for (int draw = 0; draw < 2; ++draw) {
        if (Stack.Empty()) {
            // A requested reset waits until the stack is empty, so the levels still in it are
            // drawn first.
            if (NeedResetRoundGroup == group) {
                RoundDiff = Round;
                NeedResetRoundGroup.reset();
                LogMessage("[LEAGUES] rounds was reset");
                wasReset = true;
            }
            Stack = LeagueLevels();
        }
        // The rules repeat in a cycle: with 3 rules and a corrected round of 2, (2 + 1) % 3 gives
        // 0, the first rule again. The check for empty rules above keeps the divisor from being 0.
        const int index = !hadRound || wasReset ? 0 : (RoundCorrected() + 1) % static_cast<int>(rules.size());
        const int weight = index < 0 ? 0 : rules[static_cast<std::size_t>(index)];
        if (Stack.Empty())
            return LogError(
                Format("[LEAGUES] stack is empty! weight index: {}, selectedWeight: {}, probs: 0, rules: {}",
                       index, weight, rules.size()));

        if (const int level = DrawLevel(Stack, weight)) {
            // A drawn level leaves the stack, so it can't come again until the stack is refilled.
            Stack.Remove(level);
            LevelId = level;
            // The round advances only after a successful draw. If both draws fail, `LevelId` keeps
            // its value.
            if (hadRound) ++*Round;
            // After a reset, both counters grow together: with `Round` 7, `RoundDiff` is set to 7,
            // and then both become 8.
            if (hadRound && wasReset) RoundDiff = RoundDiff.value_or(0) + 1;
            return;
        }
        LogWarning("[LEAGUES] next level Id was 0 (has no valid rule?), rules stack reset");
        Stack.Clear();
    }
}
