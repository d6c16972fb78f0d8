#pragma once

#include "engine/draw/Picture.h"
#include "ui/hud/icons/OfferIcon.h"

/// Shows the player's place in a race, and wears its badge whenever the race waits for the player.
class RaceIcon final : public EventIcon {
    COMPONENT(RaceIcon, EventIcon)
public:
    bool NeedShowAlarm() const override;
    void OnTimer() override;
    Promise<> ShowDrop(int count, InitClip initAction) override;

private:
    void OnDropLanded();

    Picture _dropPicture;
};
