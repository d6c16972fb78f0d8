#pragma once

#include "ui/hud/icons/OfferIconBase.h"

/// The plain icon. It wears its badge while its data has something to fetch: the ladder's free step, a reward
/// for invited friends.
class OfferIcon : public OfferIconBase {
    COMPONENT(OfferIcon, OfferIconBase)

public:
    bool NeedShowAlarm() const override { return Data() && Data()->NeedShowAlarm(); }
};

/// With a place for the player's rank.
class EventIcon : public OfferIcon {
    COMPONENT(EventIcon, OfferIcon)

public:
    /// No rank is shown for an empty text.
    void SetRank(const std::string& rank);

protected:
    Ref<Text> rankText;
};

/// Says "Update" in place of a countdown.
class SoftUpdateIcon final : public OfferIcon {
    COMPONENT(SoftUpdateIcon, OfferIcon)

public:
    void SetData(IOfferData* data) override;
    void OnTimer() override {}
};
