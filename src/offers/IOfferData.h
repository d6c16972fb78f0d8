#pragma once

#include "config/SortingData.h"
#include "core/PopupData.h"

/// Whatever the menu shows as an icon with a countdown: an offer (UserOffer) or a live event (IconData). The
/// HUD asks all of this every second, so nothing of it is cached.
class IOfferData : public PopupData {
public:
    /// Seconds; never below 0.
    virtual std::int64_t TimeLeft() const = 0;
    /// The countdown, or "completed".
    virtual std::string TimeLeftString() const = 0;
    /// It runs for this player.
    virtual bool IsAvailable() const = 0;
    bool NeedShowIcon() const override { return IsAvailable(); }

    /// Its icon goes whatever NeedShowIcon says. Events whose icon outlasts their time say otherwise.
    virtual bool IsIconExpired() const { return TimeLeft() < 1; }
    /// There is something to fetch: the plain icon wears its badge.
    virtual bool NeedShowAlarm() const { return false; }

    virtual std::string IconTemplateName() const = 0;
    /// Where others look for its icon.
    virtual OffersPanelType MainPanelType() const = 0;
    virtual std::vector<OffersPanelType> PanelTypes() const { return {MainPanelType()}; }
    /// Its entry of the configuration, or null.
    virtual const IconSortingData* SortingData() const;
    /// Its place in a panel, ascending.
    virtual int SortIndex() const;
    /// If several icons of a panel say so, these icons move into the panel's group icon.
    virtual bool HideFromPanel() const { return false; }
    /// It belongs to the carousel of the right panel.
    virtual bool IsGroup() const { return false; }

    /// Each time an icon of it has been put into a panel, or taken out of one.
    virtual void OnAdd() {}
    virtual void OnRemove() {}

protected:
    static std::string CountdownText(std::int64_t seconds);
};
