#pragma once

#include "ui/hud/icons/OfferIconBase.h"

/// The usual icon of an offer or event. Shows a badge while something waits for the player there, such as a
/// reward.
class OfferIcon : public OfferIconBase {
    COMPONENT(OfferIcon, OfferIconBase)

public:
    bool NeedShowAlarm() const override { return Data() && Data()->NeedShowAlarm(); }
};

/// An icon that can also show a rank in the event.
class EventIcon : public OfferIcon {
    COMPONENT(EventIcon, OfferIcon)

public:
    void SetData(IOfferData* data) override;
    /// Shows this text as the rank of the player or of the player's team. An empty text hides the rank.
    void SetRank(const std::string& rank);

protected:
    Ref<Text> rankText;
};

/// The icon that asks the player to update the game. Shows the word "Update" instead of a countdown.
class SoftUpdateIcon final : public OfferIcon {
    COMPONENT(SoftUpdateIcon, OfferIcon)

public:
    void SetData(IOfferData* data) override;
    void OnTimer() override {}
};
