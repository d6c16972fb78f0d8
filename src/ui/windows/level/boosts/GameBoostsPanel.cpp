/*
 * Takes a booster from the tap on its button to its effect on the board. BoostSelected checks the
 * board and the player's stock, OpenScreen shows the shade, Aim waits for the target, and Use pays
 * for the booster and passes the cells to the playfield. _screen tells whether a booster is
 * selected, and CloseScreen undoes what OpenScreen has set up, both after a use and when the
 * player changes their mind.
 */
#include "ui/windows/level/boosts/GameBoostsPanel.h"

#include "config/Settings.h"
#include "config/SoundManager.h"
#include "config/items/Item.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "gameplay/board/CellView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/level/boosts/BoostTargets.h"
#include "gameplay/level/lessons/LevelTutorsController.h"
#include "net/operations/ItemOperations.h"
#include "profile/GameChecks.h"
#include "profile/SendAndApply.h"
#include "ui/hud/HUDController.h"
#include "ui/windows/level/boosts/BoostUseScreen.h"
#include "ui/windows/level/boosts/BuyBoostWindow.h"
#include "ui/windows/level/boosts/GameBoostButton.h"

COMPONENT_FIELDS(GameBoostsPanel, FIELD(_buttons));

namespace {
constexpr int SelectedOrder = 3; ///< sorting order in front of the shade of BoostUseScreen
constexpr float LeaveSeconds = 0.15f;
} // namespace

void GameBoostsPanel::Init(PlayfieldView* level) {
    CloseScreen();
    _playFieldView = level;
    const auto& boosts = Game::Settings->GameBoosts;
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        GameBoostButton* button = _buttons[i];
        Item* item = i < boosts.size() ? boosts[i].Item() : nullptr;
        button->Owner()->SetActive(item);
        if (!item) continue;
        button->Init(item, {this, [this, item, button] { BoostSelected(item, button); }});
        // A locked button answers even while the board is moving, because its tap only shows the
        // level that is needed.
        button->AnswersOnlyWhile([this, button] { return !button->IsAvailable() || CanSelect(); });
    }
}

/// True if a tap can select a booster now, or put back the selected one.
bool GameBoostsPanel::CanSelect() const {
    // The board must be at rest in both cases. A finished level prevents a new selection, but a
    // booster selected before can still be put back.
    return _playFieldView && _playFieldView->IsAllActionsComplete() &&
           (IsBoostOpened() || !_playFieldView->IsFinished());
}

void GameBoostsPanel::BoostSelected(Item* item, GameBoostButton* button) {
    if (!CanSelect()) return;
    Pointer::IgnoreSecondTap(); // a quick second tap would undo the first
    // This holds for a tap on any booster's button: a tap on another one closes the screen and
    // doesn't switch to that booster.
    if (IsBoostOpened()) return CloseScreen();
    if (!button->IsFreeForTutor && !Game::Checks->EnoughItems(item, 1, false)) {
        BuyBoostWindow::Of(item);
        return;
    }
    OpenScreen(item, button);
    Aim(item).Then(this, [this, item](const Cells& cells) { Use(item, cells); });
}

void GameBoostsPanel::OpenScreen(const Item* item, GameBoostButton* button) {
    _screen = Template("Windows/BoostUseScreen").Make<BoostUseScreen>(Game::HUD->Owner());
    _screen->Init(item, _playFieldView->TutorController()->GetBoostData());
    // CloseScreen may have planned to raise the HUD within the next 0.15 seconds, which would put
    // it over the shade of the new screen.
    _barsRise.Kill();
    _screen->HasButton() ? Game::HUD->SetOrderAboveField() : Game::HUD->SetOrderUnderField();
    _selectedButton = button;
    button->Get<Canvas>()->SetPlace(SortingLayer::Foreground, SelectedOrder);
    button->SetSelected(true);
    _playFieldView->HideFade();
}

Promise<GameBoostsPanel::Cells> GameBoostsPanel::Aim(const Item* item) {
    if (_screen->HasButton()) {
        // A booster with a button needs no target, so Use gets an empty list of cells.
        co_await _screen->ButtonClickPromise;
        co_return Cells();
    }
    const Ref<TouchController> touches = _playFieldView->TouchController();
    const auto targets = BoostTargets::Of(item->BoostType());
    Ref<CellView> first = co_await touches->OnCellClick(targets);
    // A tap on a cell where the booster would be wasted is ignored, and the player is asked again.
    while (!BoostTargets::IsWorthIt(item->BoostType(), *first))
        first = co_await touches->OnCellClick(targets);
    if (item->BoostType() != BoostType::GLOVE) co_return Cells{first};

    if (Game::Sound) Game::Sound->PlaySoundBoostGloveSelect();
    _selectedParticle = Template("Effects/GloveSelection").Make(first->Owner());
    // Starting with the first cell makes the loop ask for a second one, as long as CanSwap refuses
    // a chip paired with itself.
    Ref<CellView> second = first;
    while (!BoostTargets::CanSwap(first->Chip(), second->Chip()))
        second = co_await touches->OnCellClick(targets);
    co_return Cells{first, second};
}

void GameBoostsPanel::Use(Item* item, const Cells& cells) {
    // A free use clears the flag and leaves the stock alone, so the next use costs one item. This
    // has to come before CloseScreen, which sets _selectedButton to null.
    if (std::exchange(_selectedButton->IsFreeForTutor, false))
        _selectedButton->UpdateVisual();
    else
        SendAndApply(ItemUseOperation(item, 1));
    CloseScreen();
    _playFieldView->BoostUse(item, 1, cells);
}

void GameBoostsPanel::CloseScreen() {
    if (!_screen) return;
    // _screen is null before Leave runs, so IsBoostOpened is already false during the fade-out and
    // another CloseScreen returns at once.
    std::exchange(_screen, nullptr)->Leave(LeaveSeconds);
    if (_selectedParticle) _selectedParticle->Destroy();
    if (_selectedButton) std::exchange(_selectedButton, nullptr)->SetSelected(false);
    // Raises the HUD only after the shade has faded out, because the HUD would cover the shade.
    _barsRise = DelayedCall::Tied(this, LeaveSeconds, [] { Game::HUD->SetOrderAboveField(); });
    if (!_playFieldView) return;
    // Withdraws the cell click that Aim may still be waiting for; otherwise a later tap on the
    // board could use a booster that was put back.
    if (TouchController* touches = _playFieldView->TouchController()) touches->ResetOnCellClick();
    _playFieldView->ShowFade();
}
