/*
 * Bundles offers of the right panel behind one icon. Two lists are in play: Icons() from the base
 * class, the active icons inside the group, feeds the badge and the countdown, while
 * GetOfferIcons() filters the whole right panel and supplies the pages of the carousel.
 */
#include "ui/hud/icons/ActionsGroup.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/ActionsGroupScreen.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/icons/OffersPanel.h"

COMPONENT_FIELDS(ActionsGroup, FIELD(timer), FIELD(button), FIELD(groupScreenTemplate));

void ActionsGroup::OnCreated() {
    IconsGroupBase::OnCreated();
    button->SetOnClick(this, [this] { OnClick(); });
}

std::vector<OfferIconBase*> ActionsGroup::GetOfferIcons() {
    const OffersController* controller = OffersController::Current();
    const OffersPanel* panel = controller ? controller->GetPanelByType(OffersPanelType::Right) : nullptr;
    if (!panel) return {};
    auto icons = panel->All();
    // Keeps the icons whose offers belong to a group. The order of the rest doesn't change.
    std::erase_if(icons, [](const OfferIconBase* icon) { return !icon->Data()->IsGroup(); });
    return icons;
}

void ActionsGroup::OnClick(const OfferIconBase* icon) {
    const auto icons = GetOfferIcons();
    if (!icons.empty())
        groupScreenTemplate.Make<ActionsGroupScreen>(Game::Windows->HOLDER())->Init(icons, icon);
}

bool ActionsGroup::NeedShowAlarm() const {
    return std::ranges::any_of(Icons(), &OfferIconBase::NeedShowAlarm);
}

void ActionsGroup::OnTimer() {
    const auto icons = Icons();
    // With 90, 30 and 600 left, the icon with 30 is found, and its text is shown.
    const auto soonest = std::ranges::min_element(
        icons, {}, [](const OfferIconBase* icon) { return icon->Data()->TimeLeft(); });
    // Without icons there is no element to read, so the end is tested first and the text is
    // cleared.
    timer->Set(soonest == icons.end() ? "" : (*soonest)->Data()->TimeLeftString());
}
