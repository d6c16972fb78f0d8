/*
 * Refreshes the time text of an offer icon both on the timer and whenever the event reports a
 * change, through one and the same method.
 */
#include "ui/windows/events/hunger/HungerIcon.h"

#include "engine/ui/Text.h"
#include "events/hunger/UserHungerBase.h"

COMPONENT_FIELDS(HungerIcon);

void HungerIcon::SetData(IOfferData* data) {
    OfferIcon::SetData(data);
    // Without this, an icon that gets data of another type would go on listening to its former
    // event.
    RemoveListeners();
    if (auto* hunger = DataAs<UserHungerBase>()) _updates = hunger->Updated.Add(this, [this] { OnTimer(); });
}

void HungerIcon::OnTimer() {
    OfferIcon::OnTimer();
    const auto* hunger = DataAs<UserHungerBase>();
    if (hunger && hunger->OnLoseState() && timeText) timeText->Set(hunger->LoseTryAgainTimeLeftString());
}
