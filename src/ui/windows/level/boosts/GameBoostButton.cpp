/*
 * Draws one booster button of the running level and filters its taps. Init binds the button to an
 * item and subscribes to the item's amount, so UpdateVisual follows purchases and uses without a
 * call from outside. A tap reaches the owner's callback only if the booster is available;
 * otherwise the player is told which level is needed.
 */
#include "ui/windows/level/boosts/GameBoostButton.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/ui/Text.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/lessons/LevelTutorsController.h"
#include "profile/UserData.h"
#include "ui/framework/controls/effects/RollEffects.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/texts/FloatingText.h"

COMPONENT_FIELDS(GameBoostButton, FIELD(_chip), FIELD(_lockIcon), FIELD(_countContainer), FIELD(_count),
                 FIELD(_buy), FIELD(_selectedBack).Optional(), FIELD(_freeContent),
                 FIELD(_rollEffect).Optional());

void GameBoostButton::Init(Item* item, Callback<> onClick) {
    // Boost takes the new item in either case, but the icon is set up again only when the item
    // differs.
    if (std::exchange(Boost, item) != item) _chip->SetItem(item, true);
    // UpdateVisual reads this flag, so it is set before the subscription that calls UpdateVisual.
    IsFreeForTutor = LevelTutorsController::IsTutorForItem(Game::User->Level(), item);
    SetOnClick(this, [this, onClick] { OnClick(onClick); });
    SetSelected(false);
    _amount.End();
    _amount = item->UserReactive().Subscribe(this, [this](int) { UpdateVisual(); });
}

bool GameBoostButton::IsAvailable() const {
    const PlayfieldView* level = Game::PlayField;
    // A test level lifts the level requirement. Without a playfield no booster is available.
    return level && (Game::User->Level() >= Boost->NeedLevel || (level->Stats() && level->Stats()->IsTest));
}

void GameBoostButton::OnClick(const Callback<>& onClick) const {
    if (_rollEffect && !_rollEffect->IsEnded()) return;
    if (IsAvailable()) return onClick();
    FloatingText::SpawnFloatingText(
        Owner()->Position(), Game::Localize("boost_level_available", {std::to_string(Boost->NeedLevel)}));
    if (const PlayfieldView* level = Game::PlayField; level && level->MoveEfficiencyHelper())
        level->MoveEfficiencyHelper()->SaveClosedBoostClick(Boost->Id);
}

void GameBoostButton::SetSelected(bool value) const {
    if (_selectedBack) _selectedBack->SetActive(value);
}

void GameBoostButton::UpdateVisual() const {
    const bool isAvailable = IsAvailable();
    const int amount = Boost->UserAmount();
    _lockIcon->SetActive(!isAvailable);
    _chip->Owner()->SetActive(isAvailable);
    // An available booster shows exactly one of three signs: free, the count or the buy sign. An
    // amount of 3 shows the count and 0 the buy sign, unless the use is free.
    _freeContent->SetActive(isAvailable && IsFreeForTutor);
    _countContainer->SetActive(isAvailable && !IsFreeForTutor && amount > 0);
    _buy->SetActive(isAvailable && !IsFreeForTutor && amount <= 0);
    _count->Set(std::to_string(amount));
}
