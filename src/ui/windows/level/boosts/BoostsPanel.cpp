/*
 * Fills a fixed row of buttons with the boosters from the settings and reports which of them go
 * into the next attempt. A tap toggles a button's selection or, if the player owns none of that
 * booster, opens the shop window for it. The selection is kept in the buttons alone, so
 * SelectedBoosts collects it anew at each call and Play passes on that result.
 */
#include "ui/windows/level/boosts/BoostsPanel.h"

#include "config/Settings.h"
#include "config/items/Item.h"
#include "core/Game.h"
#include "engine/ui/Pointer.h"
#include "ui/windows/level/boosts/BuyBoostWindow.h"
#include "ui/windows/level/boosts/LevelBoostButton.h"

COMPONENT_FIELDS(BoostsPanel, FIELD(_boosterButtons));

namespace {
constexpr float BOOST_APPEAR_DELAY = 0.1f;

bool IsEndless(const Item& boost) {
    const Item* endless = boost.CorrespondingEternalBoost();
    return endless && endless->IsTimerActive();
}
} // namespace

void BoostsPanel::Init() {
    const auto& boosts = Game::Settings->LevelBoosts;
    for (std::size_t i = 0; i < _boosterButtons.size(); ++i) {
        LevelBoostButton* button = _boosterButtons[i];
        // Buttons beyond the end of the list get null and are hidden.
        Item* boost = i < boosts.size() ? boosts[i].Item() : nullptr;
        button->Owner()->SetActive(boost);
        if (!boost) continue;
        button->Init(boost, {this, [this, button] { OnBoostClick(button); }});
        button->AppearAnim(BOOST_APPEAR_DELAY * static_cast<float>(i + 1));
    }
}

std::vector<Item*> BoostsPanel::SelectedBoosts() const {
    std::vector<Item*> boosts;
    for (const auto& button : _boosterButtons)
        if (button->Boost && (button->IsSelected() || IsEndless(*button->Boost)))
            boosts.push_back(button->Boost);
    return boosts;
}

void BoostsPanel::OnBoostClick(LevelBoostButton* button) {
    OnBoostClickEvent.Raise();
    // SelectedBoosts adds an endless booster whether its button is selected or not, so there is
    // nothing to toggle.
    if (IsEndless(*button->Boost)) return;
    if (button->Boost->UserAmount() > 0) {
        Pointer::IgnoreSecondTap(); // a quick second tap would undo the first
        return button->SetSelected(!button->IsSelected());
    }
    AbstractWindow::WhenClosed(BuyBoostWindow::Of(button->Boost)).Finally(button, [button] {
        if (button->Exists()) button->UpdateVisual();
    });
}

void BoostsPanel::Play(const OnPlay& onPlay) const {
    const std::vector<Item*> selected = SelectedBoosts();
    onPlay({selected.begin(), selected.end()});
}
