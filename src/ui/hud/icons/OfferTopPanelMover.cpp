/*
 * Checks in every frame what is shown at the top of the main tab and shifts the side panels to
 * match. OnUpdate gathers three facts, StateFor turns them into a TopState, and SetTop moves the
 * panels when that state has changed.
 */
#include "ui/hud/icons/OfferTopPanelMover.h"

#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/widgets/ProgressWheelSlider.h"

COMPONENT_FIELDS(OfferTopPanelMover, FIELD(hasTopY), FIELD(noTopY), FIELD(panelTopInner), FIELD(leftPanel),
                 FIELD(rightPanel));

static bool IsMoneyBox(const OfferIconBase* icon) {
    return icon->Owner()->Active() && icon->Data()->Type() == "pb2";
}

// One bar without the box gives Both, but one bar with the box gives Right, as do no bars with the
// wheel. Two bars give Both whatever else is shown. The box alone, without bars or wheel, gives
// None.
OfferTopPanelMover::TopState OfferTopPanelMover::StateFor(int barsAtTop, bool isBoxShown, bool isWheelShown) {
    if (barsAtTop > 1 || (barsAtTop == 1 && !isBoxShown)) return TopState::Both;
    return barsAtTop == 1 || isWheelShown ? TopState::Right : TopState::None;
}

void OfferTopPanelMover::OnUpdate() {
    const OffersController* controller = OffersController::Current();
    if (!panelTopInner || !controller) return;
    const auto bars =
        std::ranges::count_if(panelTopInner->Children(), [](const Object* bar) { return bar->Active(); });
    // The wheel may be missing, which counts as not shown.
    const ProgressWheelSlider* wheel = Game::HUD->Content->ProgressWheelSlider;
    const bool isWheelShown = wheel && wheel->Owner()->ActiveSelf();
    SetTop(StateFor(static_cast<int>(bars), std::ranges::any_of(controller->AllIcons(), IsMoneyBox),
                    isWheelShown));
}

void OfferTopPanelMover::SetTop(TopState state) {
    // Stores the new state and compares the old one in a single step. _lastTop starts out empty,
    // which equals no state, so the first call always places the panels.
    if (std::exchange(_lastTop, state) == state) return;
    // Changes only the height; the horizontal position stays as it is.
    const auto place = [this](Object* panel, bool stepsDown) {
        panel->SetAnchoredPosition({panel->AnchoredPosition().x, stepsDown ? hasTopY : noTopY});
    };
    // The left panel moves down for Both alone, the right one for Right as well.
    place(leftPanel, state == TopState::Both);
    place(rightPanel, state != TopState::None);
}
