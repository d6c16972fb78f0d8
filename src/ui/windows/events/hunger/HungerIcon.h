#pragma once

#include "ui/hud/icons/OfferIcon.h"

/// While the player waits for another try, it counts down to that.
class HungerIcon final : public OfferIcon {
    COMPONENT(HungerIcon, OfferIcon)
public:
    void SetData(IOfferData* data) override;
    void OnTimer() override;

protected:
    void RemoveListeners() override { _updates.End(); }

private:
    Subscription _updates;
};
