/*
 * Keeps a level's reward tag up to date while its window is open. `Init` starts an update that
 * runs at once and then every second; it looks up the running multiplier and the event icons anew
 * and sets the texts and pictures from them. A click fills the hint bubble with the factor from
 * the latest update.
 */
#include "ui/windows/level/start/RewardMultiplierPanel.h"

#include "config/SettingsRecords.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "foundation/GameTime.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/texts/TextHolder.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/windows/level/panels/RewardFactorHintView.h"

COMPONENT_FIELDS(RewardMultiplierPanel, FIELD(_mediumImage), FIELD(_hardImage), FIELD(_rewardMultiplierText),
                 FIELD(_money), FIELD(_rewardMultiplierButton), FIELD(_rewardMultiplierInfoButton),
                 FIELD(_rewardMultiplierTimer), FIELD(_hint));

void RewardMultiplierPanel::Init(Keep<LevelData> level) {
    // Has to be stored first, since the first update runs within this method and reads it.
    _level = std::move(level);
    for (BasicButton* button : {_rewardMultiplierButton, _rewardMultiplierInfoButton})
        button->SetOnClick(this, &RewardMultiplierPanel::OnMultipliableRewardClick);
    // Events can begin, and multiplied rewards can end, while the window is open.
    GameTime::NowAndEverySecond(this, [this] { ShowHideBonusMultiplier(); });
}

const Item* RewardMultiplierPanel::Multiplier() const {
    // `HasRewardMultiplier` hands the item back through this variable. Bonus levels skip the call,
    // so it stays null for them.
    Item* running = nullptr;
    return !_level->IsBonusLevel() && Game::Static->Items->HasRewardMultiplier(running) ? running : nullptr;
}

void RewardMultiplierPanel::ShowHideBonusMultiplier() {
    const Item* multiplier = Multiplier();
    const bool isHard = _level->GameDifficulty() == LevelDifficulty::Hard;
    Owner()->SetActive(multiplier || isHard || _level->GameDifficulty() == LevelDifficulty::Medium);

    const LevelDifficultyFactors& factors = _level->GameDifficultyFactors();
    // A factor below 1 counts as 1, so that it cannot cancel the item: X = 2 with an item of 3
    // gives 6, and X = 0 gives 3.
    _difficultyFactor = std::max(factors.X, 1) * (multiplier ? multiplier->Value : 1);
    _money->Set(std::to_string(factors.Money));
    const bool countsAnywhere = !Multiplied().empty();
    _rewardMultiplierText->Set(countsAnywhere || multiplier
                                   ? Format("{}\n x{}", Game::Localize("scores_caption"), _difficultyFactor)
                                   : Game::Localize("reward"));
    _rewardMultiplierInfoButton->SetVisible(countsAnywhere);
    _hardImage->SetActive(isHard);
    // Also serves a level that is shown just for its multiplier. A hard level with a multiplier
    // shows both pictures.
    _mediumImage->SetActive(!isHard || multiplier);
    _rewardMultiplierTimer->Owner()->SetActive(multiplier);
    // For a multiplier, the user's amount is read as the moment at which it ends.
    if (multiplier)
        _rewardMultiplierTimer->SetText(
            TextFormatting::GetNumericTime(GameTime::Until(multiplier->UserAmount()), false, true));
    // Hides the hint only in the update that finds the multiplier gone, because the bubble still
    // shows the old factor. Hiding whenever there is no multiplier would close a hint within a
    // second on other difficult levels.
    if (std::exchange(_wasMultiplied, multiplier != nullptr) && !multiplier) _hint->Hide();
}

std::vector<Picture> RewardMultiplierPanel::Multiplied() {
    // Without a controller the list is empty, which hides the info button and makes clicks do
    // nothing.
    const OffersController* icons = OffersController::Current();
    return icons ? icons->GetAllImages() : std::vector<Picture>();
}

void RewardMultiplierPanel::OnMultipliableRewardClick() {
    if (const std::vector<Picture> events = Multiplied(); !events.empty())
        _hint->Init(events, _rewardMultiplierButton->Owner(), _difficultyFactor);
}
