/*
 * Adds to the base icon what events and the update notice need: a rank that follows the room's
 * rating, and a fixed label in place of the countdown.
 */
#include "ui/hud/icons/OfferIcon.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/UserRoomEvent.h"

COMPONENT_FIELDS(OfferIcon);
COMPONENT_FIELDS(EventIcon, FIELD(rankText).Optional());
COMPONENT_FIELDS(SoftUpdateIcon);

void EventIcon::SetData(IOfferData* data) {
    OfferIcon::SetData(data);
    // A new rank runs OnTimer at once instead of at the next tick.
    if (auto* event = DataAs<UserRoomEvent>())
        event->Room.RatingData.Rank.SubscribeChanges(this, [this](int) { OnTimer(); });
}

void EventIcon::SetRank(const std::string& rank) {
    if (!rankText) return;
    rankText->Set(rank);
    // The text's parent is switched, so that everything around the rank disappears with it.
    rankText->Owner()->Parent()->SetActive(!rank.empty());
}

void SoftUpdateIcon::SetData(IOfferData* data) {
    // The base class fills the countdown and badge through OnTimer, which is empty in this class.
    // That is why the label and the badge are set here.
    OfferIcon::SetData(data);
    timeText->Set(Game::Localize("update_icon"));
    UpdateAlarm();
}
