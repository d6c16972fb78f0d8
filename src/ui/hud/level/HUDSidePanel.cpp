/*
 * Slides a HUD panel vertically between the place it has at creation and an offset from it, and
 * moves the canvases of the top and bottom panels to a sorting layer that the caller picks.
 */
#include "ui/hud/level/HUDSidePanel.h"

#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/SortingOrders.h"
#include "ui/windows/level/boosts/GameBoostButton.h"
#include "ui/windows/level/boosts/GameBoostsPanel.h"

COMPONENT_FIELDS(HUDSidePanel, FIELD(_hiddenPositionY));
COMPONENT_FIELDS(HUDIngameTopPanel, FIELD(PanelGoal), FIELD(PanelPortrait), FIELD(PanelMoves));
COMPONENT_FIELDS(HUDIngameBottomPanel, FIELD(BoostsPanel));

void HUDSidePanel::OnCreated() {
    _visiblePosition = Owner()->AnchoredPosition().y;
    // Needs `force`: _isVisible is already false, so a plain call would return early and leave the
    // panel in its visible place.
    SetVisible(false, true);
}

void HUDSidePanel::SetVisible(bool show, bool force) {
    if (std::exchange(_isVisible, show) == show && !force) return;
    // With a visible y of 100 and an offset of -300, the hidden place is y = -200.
    const Vector2 place(Owner()->AnchoredPosition().x, _visiblePosition + (show ? 0 : _hiddenPositionY));
    _slide.Kill();
    _slide = AnchoredMoveTween(Owner(), place, FADE_DURATION);
    if (force) Owner()->SetAnchoredPosition(place);
}

void HUDIngameTopPanel::SetLayerToAllCanvas(SortingLayer layer) const {
    for (const auto& canvas : {PanelGoal, PanelPortrait, PanelMoves})
        canvas->SetPlace(layer, SortingOrders::LevelPanels);
}

void HUDIngameBottomPanel::SetLayerToAllCanvas(SortingLayer layer) const {
    for (const auto& button : BoostsPanel->BoostButtons())
        button->Get<Canvas>()->SetPlace(layer, SortingOrders::LevelPanels);
}
