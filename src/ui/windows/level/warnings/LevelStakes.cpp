/*
 * Reads the live game state and turns it into plain flags and small records for the warnings. Now
 * builds a snapshot that isn't updated later; it uses the same helpers, such as Collected and
 * MouseRace, that give the warnings their details. Without a running level or a race, the details
 * that depend on it come back empty.
 */
#include "ui/windows/level/warnings/LevelStakes.h"

#include "config/SettingsRecords.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "events/hunger/UserFireHunger.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventDeliveryRace.h"
#include "events/races/UserEventMidnightRace.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/UserLevelData.h"
#include "offers/UserOffers.h"
#include "offers/kinds/UserOfferCollect.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserWinBonusData.h"

static const GameStats* Running() {
    return Game::PlayField ? Game::PlayField->Stats().Get() : nullptr;
}

/// True if this booster was endless when the level began.
static bool WasEndless(const Item* boost) {
    const Item* endless = boost->CorrespondingEternalBoost();
    // The endless booster is measured against the start of the level, not the present, so one that
    // ran out during the level still counts as endless. A booster without an endless counterpart
    // gives false.
    return endless && endless->UserAmount() >= Game::User->LevelData->TimeStarted;
}

LevelStakes LevelStakes::Now() {
    LevelStakes stakes;
    stakes.IsFree = Running() && (Running()->IsBonusLevel() || Running()->IsTest);
    stakes.IsTutorLevel = Running() && Running()->LevelData->IsTutorLevel();
    // CostsLife is also false in level 1, so lives count as eternal there even if the player's
    // lives are limited.
    stakes.AreLivesEternal = Running() ? !CostsLife(*Running()) : Game::User->Lives->IsEndless();
    stakes.HasMouseBonus = !Game::User->MouseBonus->IsEmpty();
    for (const auto& [offerId, chips] : Collected()) {
        stakes.HasCollectedForOffer |= chips.second > 0;
        stakes.WouldBeAbleToCollectOfferReward |= RewardWith(offerId, chips.second).has_value();
    }
    const auto mouseRace = MouseRace();
    stakes.HasMouseRaceActive = mouseRace && mouseRace->DropCount > 0;
    const auto* race = GlobalRaces::CurrentRace<UserEventMidnightRace>();
    stakes.HasMidnightScores =
        race && race->IsInited() && race->IsActive() && !race->IsCompleted() && !race->NeedReinit;
    stakes.HasFireHungerScores = UserFireHunger::IsBeingPlayed();
    // One booster that wasn't endless is enough. Without start boosters `all_of` is true, so the
    // flag stays false.
    stakes.HasWastedHelpers = Running() && !stakes.IsFree && !Running()->IsMovesOut() &&
                              !std::ranges::all_of(Running()->StartBoosts, WasEndless);
    return stakes;
}

bool LevelStakes::CostsLife(const GameStats& attempt) {
    return attempt.LevelId() != 1 && !Game::User->Lives->IsEndless();
}

GameStats::OfferChips LevelStakes::Collected() {
    if (!Running()) return {};
    // The factor counts as at least 1: with a factor of 0 and a reward multiplier of 2, 3
    // collected chips become 6.
    const int points = std::max(1, Running()->LevelData->GameDifficultyFactors().X) *
                       Game::Static->Items->RewardMultiplier();
    GameStats::OfferChips chips = Running()->GetOfferCollectedCount();
    for (auto& [offer, collected] : chips) collected.second *= points;
    return chips;
}

std::optional<ChipType> LevelStakes::OfferChip() {
    const auto* offer = Game::User->Offers->GetByType<UserOfferCollectBase>();
    return offer ? std::optional(offer->TargetChip) : std::nullopt;
}

std::optional<LevelStakes::PotentialReward> LevelStakes::RewardWith(int offerId, int collected) {
    const auto* offer = dynamic_cast<UserOfferCollectBase*>(Game::User->Offers->GetById(offerId));
    // Reaching the needed amount exactly is enough: with a Count of 7 and a need of 10, 3
    // collected chips bring the reward and 2 don't.
    if (!offer || offer->IsAllTaken() || offer->Count + collected < offer->GetNeedNextLvlAmount()) return {};
    return PotentialReward{offer->TargetChip, offer->GetCurrentNeed(), offer->GetCurrentThreshold()->Reward};
}

std::optional<LevelStakes::PotentialReward> LevelStakes::GetFirstPotentialReward() {
    const GameStats::OfferChips collected = Collected();
    // Looks at the first offer alone, while Now tests them all, so this can be empty although
    // WouldBeAbleToCollectOfferReward is true.
    return collected.Empty() ? std::nullopt
                             : RewardWith(collected.At(0).first, collected.At(0).second.second);
}

std::optional<LevelStakes::Race> LevelStakes::CurrentRace() {
    const UserRaceBase* race = GlobalRaces::CurrentRace();
    if (!race) return {};
    // DropCount and DropIconPath keep their defaults here; MouseRace fills them.
    return Race{race->Type(), {race->Room.Scores(), race->NeedScores}};
}

std::optional<LevelStakes::Race> LevelStakes::MouseRace() {
    const auto* race = GlobalRaces::CurrentRace<UserEventMouseRace>();
    if (!race || !race->IsActive() || race->IsCompleted()) return {};
    return Race{race->Type(), {race->Room.Scores(), race->NeedScores}, race->DropCount, race->DropIconPath};
}

std::optional<LevelStakes::Score> LevelStakes::FireHunger() {
    if (const UserFireHunger* hunger = UserFireHunger::Current())
        return Score{hunger->CurrentScore, hunger->NeedScore};
    return {};
}
