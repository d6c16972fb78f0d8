#include "config/Settings.h"
#include "config/items/Items.h"
#include "net/operations/EventOperations.h"
#include "net/operations/LevelOperations.h"
#include "service/local/LocalHandler.h"
#include "service/local/handlers/SectionProgress.h"

// Handlers for what happens around a level, such as start boosters, adverts, sections and league rounds.

namespace {
/// Takes a start booster from the player. One that was endless when the level started is free, even if its
/// time has run out since.
void UseStartBoost(LocalCall& call, const LevelStartUseBoostOperation::Request& request) {
    const Item* boost = StaticData::Find(&StaticData::Items, request.BoostId);
    if (!boost || request.IsFree) return;
    ServerItems& items = call.profile.GetItems();
    const std::int64_t endlessUntil = items.GetCount(boost->CorrespondingEternalBoost());
    if (endlessUntil > 0 && endlessUntil >= call.profile.GetLevelData().TimeStarted) return;
    if (items.RemoveItem(boost, 1)) call.InfoItem(boost->Id);
}

/// Adds nothing to the profile, because the booster goes onto the board.
void GetAdvertBoost(LocalCall& call, const LevelGetAdvertBoostOperation::Request& request) {
    if (request.adp_id == 0) call.Error(ErrorCodes::NO_ADV);
}

void RaiseMoney(LocalCall& call, const LevelBonusAdOperation::Request& request) {
    if (request.adp_id == 0) return call.Error(ErrorCodes::NO_ADV);
    const auto more =
        static_cast<int>(Game::Settings->LevelMoneyBonusPercent * static_cast<float>(request.Money));
    call.DropItems({{ItemCount(Game::Static->Items->Money1(), more)}});
}

void ClearSections(LocalCall& call) {
    SectionProgress sections(call.profile);
    sections.CheckMinAttempts();
    sections.Report(call.response.GetLevelData());
}

void ResetLeagueRounds(LocalCall& call, const LeagueResetRoundsCountOperation::Request& request) {
    Maybe<ServerLeague>& league = call.profile.GetLeagues().LeagueData;
    if (league && league->Id == request.Id) league->NeedResetRoundGroup = request.ChangeGroup;
}

void ResetMoves(LocalCall& call) {
    ServerLevelData& progress = call.profile.GetLevelData();
    progress.LastDifficulty = progress.Moves = std::nullopt;
}

const bool KNOWN = LocalHandler::Know({
    Handle<LevelStartUseBoostOperation, UseStartBoost>(),
    Handle<LevelGetAdvertBoostOperation, GetAdvertBoost>(),
    Handle<LevelBonusAdOperation, RaiseMoney>(),
    Handle<ClearLevelSectionsOperation, ClearSections>(),
    Handle<LeagueResetRoundsCountOperation, ResetLeagueRounds>(),
    Handle<LocalResetMovesOperation, ResetMoves>(),
});
} // namespace
