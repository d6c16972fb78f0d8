/*
 * Fills in the texts, icons and counts of the warnings from LevelStakes. Each loader does this in
 * OnStart, so it shows the state at that moment. Where the offer, reward, race or score is empty,
 * the loader falls back on a general text or an empty one. The variants with a mouse bonus build
 * on their base classes: one reuses ShowChips, the other runs the base OnStart and then replaces
 * the sentence.
 */
#include "ui/windows/level/warnings/WarningLoaders.h"

#include "core/ChipType.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "gameplay/level/PlayfieldView.h"
#include "offers/kinds/UserOfferCollect.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/windows/level/warnings/LevelStakes.h"

COMPONENT_FIELDS(LivesLoader);
COMPONENT_FIELDS(EndlessLivesLoader, FIELD(_heart), FIELD(_coins));
COMPONENT_FIELDS(OfferCollectedLoader, FIELD(_chips));
COMPONENT_FIELDS(OfferCollectedWithMiceBonusLoader, FIELD(_mouseBonus));
COMPONENT_FIELDS(OfferCollectedRewardLoader, FIELD(_chip), FIELD(_need), FIELD(_singleReward), FIELD(_chest));
COMPONENT_FIELDS(MidnightRaceLoader, FIELD(_raceItem), FIELD(_mouseBonus));
COMPONENT_FIELDS(OfferHungerFireLoader, FIELD(_progress));
COMPONENT_FIELDS(OfferHungerFireWithMiceBonusLoader, FIELD(_mouseBonus));

void LivesLoader::OnStart() {
    desc->Set(Game::Localize(LevelStakes::Now().HasWastedHelpers ? "leave_level_lives_helpers_desc"
                                                                 : "leave_level_lives_desc"));
}

void EndlessLivesLoader::OnStart() {
    // The bonus level is tested first, because it has its own text and shows coins in place of the
    // heart. A test level costs nothing either, but gets the text for endless lives.
    const bool isBonus = Game::PlayField && Game::PlayField->Stats()->IsBonusLevel();
    desc->Set(Game::Localize(isBonus                               ? "leave_bonus_level_desc"
                             : LevelStakes::Now().HasWastedHelpers ? "leave_level_endless_lives_helpers_desc"
                                                                   : "leave_level_endless_lives_desc"));
    _heart->SetActive(!isBonus);
    _coins->SetActive(isBonus);
}

void OfferCollectedLoader::ShowChips(int leastCount) const {
    const GameStats::OfferChips collected = LevelStakes::Collected();
    for (std::size_t i = 0; i < _chips.size(); ++i) {
        // The index test must come before `At`, since there can be more views than offers. A view
        // keeps the place of its offer: with counts 0 and 4 and a `leastCount` of 1, the first
        // view is hidden and the second shows 4.
        const bool isShown = i < collected.Count() && collected.At(i).second.second >= leastCount;
        _chips[i]->Owner()->SetActive(isShown);
        if (!isShown) continue;
        const auto [kind, count] = collected.At(i).second;
        _chips[i]->SetChip(kind, true);
        _chips[i]->SetCount(count);
    }
}

void OfferCollectedLoader::OnStart() {
    ShowChips(1);
    const auto kind = LevelStakes::OfferChip();
    std::string name = kind ? EnumText(*kind) : "";
    // The key is built in lower case: a kind with the text CASHBOX is looked up as
    // warning_collected_cashbox.
    for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
    const std::string own = "warning_collected_" + name;
    desc->Set(Game::Localize(
        Game::Localization && Game::Localization->ContainsKey(own) ? own : "warning_collected_any"));
}

void OfferCollectedWithMiceBonusLoader::OnStart() {
    _mouseBonus->SetActive(LevelStakes::Now().HasMouseBonus);
    ShowChips(0);
    const GameStats::OfferChips collected = LevelStakes::Collected();
    const ChipType kind = collected.Empty() ? ChipType::UNDEFINED : collected.At(0).second.first;
    desc->Set(Game::Localize(UserOfferCollectBase::TextKey("warning_collected_mice_bonus", kind)));
}

void OfferCollectedRewardLoader::OnStart() {
    const auto potential = LevelStakes::GetFirstPotentialReward();
    // `potential` is null if the lost reward belongs to another offer than the first.
    if (!potential) return desc->Set(Game::Localize("warning_collected_lost_reward_extra"));

    _chip->SetChip(potential->TargetChip, true);
    // The same number stands on both sides, since a reward is returned just when the collected
    // chips would fill the need: a need of 10 reads "10 / 10".
    _need->Set(Format("{} / {}", potential->CountNeed, potential->CountNeed));
    desc->Set(Game::Localize(UserOfferCollectBase::TextKey("warning_collected_lost", potential->TargetChip)));
    // An empty reward list also leads to the chest, so `front` is called on exactly one reward.
    const bool isSingle = potential->Reward.size() == 1;
    _chest->SetActive(!isSingle);
    _singleReward->Owner()->SetActive(isSingle);
    if (isSingle) _singleReward->SetItemCount(potential->Reward.front());
}

void MidnightRaceLoader::OnStart() {
    const bool hasMouse = LevelStakes::Now().HasMouseBonus;
    _mouseBonus->SetActive(hasMouse);
    const auto race = LevelStakes::CurrentRace();
    if (!race) return desc->Set(Game::Localize("warning_midnight_lost"));

    // CurrentRace isn't limited to the midnight race, so the race's own type selects both the text
    // and the icon.
    desc->Set(Game::Localize("warning_" + race->Type + (hasMouse ? "_mice_lost" : "_lost")));
    IconPlacer::LoadFromAssets(_raceItem->Icon(), "img/icons/" + race->Type + "_drop_icn");
    _raceItem->SetText(race->Scores.Now < 1 ? "" : Format("{}/{}", race->Scores.Now, race->Scores.Need));
}

void OfferHungerFireLoader::OnStart() {
    desc->Set(Game::Localize("warning_hunger_fire"));
    const auto score = LevelStakes::FireHunger();
    // Counts the win that is at stake, but stops at the goal: 3 of 7 reads "4/7", and 7 of 7 stays
    // "7/7".
    _progress->Set(score ? Format("{}/{}", std::min(score->Now + 1, score->Need), score->Need) : "");
}

void OfferHungerFireWithMiceBonusLoader::OnStart() {
    // The base sets its own sentence, so it must run before the text below replaces it.
    OfferHungerFireLoader::OnStart();
    _mouseBonus->SetActive(LevelStakes::Now().HasMouseBonus);
    desc->Set(Game::Localize("warning_hunger_fire_mice_bonus"));
}
