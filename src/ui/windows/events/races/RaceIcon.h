#pragma once

#include "engine/draw/Picture.h"
#include "ui/hud/icons/OfferIcon.h"

/// The icon of a race, with the player's place. It has a red mark while the player can join the race or must
/// see its end.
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
