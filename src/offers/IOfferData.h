#pragma once

#include "config/SortingData.h"
#include "core/PopupData.h"

/// An offer (UserOffer) or a live event (IconData) that may have an icon with a countdown in the menu. The
/// menu updates the icon once a second.
class IOfferData : public PopupData {
public:
    /// Seconds that the icon's countdown shows by default; never below 0.
    virtual std::int64_t TimeLeft() const = 0;
    /// The text of the countdown: the time left, or the word "Finished" in the player's language.
    virtual std::string TimeLeftString() const = 0;
    virtual bool IsAvailable() const = 0;
    bool NeedShowIcon() const override { return IsAvailable(); }

    /// True if the icon must be removed, usually because the time is up.
    virtual bool IsIconExpired() const { return TimeLeft() < 1; }
    /// True if the icon needs a red mark, because something waits for the player there, such as a reward. For
    /// races and the cup, RaceIcon and RoyalCupIcon decide that themselves.
    virtual bool NeedShowAlarm() const { return false; }

    virtual std::string IconTemplateName() const = 0;
    /// The panel to which the icon belongs.
    virtual OffersPanelType MainPanelType() const = 0;
    virtual std::vector<OffersPanelType> PanelTypes() const { return {MainPanelType()}; }
    /// The entry of sorting.json for this type of offer or event; null if there is none.
    virtual const IconSortingData* SortingData() const;
    /// The rank by which a panel sorts its icons, the lowest first.
    virtual int SortIndex() const;
    /// True if the icon belongs in the panel's group of icons. A group needs at least two icons.
    virtual bool HideFromPanel() const { return false; }
    /// True if this offer's window belongs to the carousel of the right panel.
    virtual bool IsGroup() const { return false; }

    /// Called when an icon of this offer or event was added to a panel, or removed from one.
    virtual void OnAdd() {}
    virtual void OnRemove() {}

protected:
    static std::string CountdownText(std::int64_t seconds);
};
