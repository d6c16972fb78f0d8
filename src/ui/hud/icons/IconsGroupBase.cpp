/*
 * Keeps a group's visibility, badge and timer in step with the icons inside it. UpdateVisual
 * reacts to added or removed icons, and a tick every second repeats the Refresh while the group
 * can be seen.
 */
#include "ui/hud/icons/IconsGroupBase.h"

#include "engine/ui/LayoutGroup.h"
#include "foundation/GameTime.h"
#include "ui/hud/icons/OfferIconBase.h"

COMPONENT_FIELDS(IconsGroupBase, FIELD(panelContent), FIELD(alarmPanel), FIELD(position));

Object* IconsGroupBase::Content() const {
    return panelContent->Owner();
}

std::vector<OfferIconBase*> IconsGroupBase::Icons() const {
    // The search includes inactive objects because an empty group is itself inactive. Otherwise a
    // first new icon would not be found and the group would stay hidden. What counts is each
    // icon's own switch, not that of its parents.
    auto icons = Content()->AllBelowOrInactive<OfferIconBase>();
    std::erase_if(icons, [](const OfferIconBase* icon) { return !icon->Owner()->ActiveSelf(); });
    return icons;
}

void IconsGroupBase::OnCreated() {
    GameTime::EverySecond(this, [this] {
        // A hidden group skips its ticks; UpdateVisual refreshes it when it is shown again.
        if (Owner()->Active()) Refresh();
    });
}

void IconsGroupBase::UpdateVisual() {
    Owner()->SetActive(!Icons().empty());
    if (!Owner()->ActiveSelf()) return;
    if (position == Position::AlwaysBottom) Owner()->SetLast();
    Refresh();
    OnIconsChanged();
}

void IconsGroupBase::Refresh() {
    alarmPanel->SetActive(NeedShowAlarm());
    OnTimer();
}
