#include "ui/hud/icons/OfferIcon.h"

#include "core/Game.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(OfferIcon);
COMPONENT_FIELDS(EventIcon, FIELD(rankText).Optional());
COMPONENT_FIELDS(SoftUpdateIcon);

void EventIcon::SetRank(const std::string& rank) {
    if (!rankText) return;
    rankText->Set(rank);
    rankText->Owner()->Parent()->SetActive(!rank.empty());
}

void SoftUpdateIcon::SetData(IOfferData* data) {
    OfferIcon::SetData(data);
    timeText->Set(Game::Localize("update_icon"));
    UpdateAlarm();
}
