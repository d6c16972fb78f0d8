#pragma once

#include "config/SortingData.h"
#include "core/PopupData.h"

/// An offer (UserOffer) or a live event (IconData) that may have an icon with a countdown in the menu. Once a
/// second, the menu asks whether to show the icon, the countdown and the red mark.
class IOfferData : public PopupData {
public:
    /// Seconds that the icon's countdown shows; never below 0.
    virtual std::int64_t TimeLeft() const = 0;
    /// The countdown as a text; the word "Finished" in the player's language when the time is up.
    virtual std::string TimeLeftString() const = 0;
    /// True if the offer or event runs for this player. Mostly, that means that it has time left and that the
    /// player has reached its level.
    virtual bool IsAvailable() const = 0;
    bool NeedShowIcon() const override { return IsAvailable(); }

    /// True if the icon must be removed because the time is up, even if NeedShowIcon is true. Live events
    /// override this function, because some of them keep their icon after their end.
    virtual bool IsIconExpired() const { return TimeLeft() < 1; }
    /// True if something waits for the player there, such as a reward or an event to join: the icon then has
    /// a red mark. Icons with a class of their own may decide that differently.
    virtual bool NeedShowAlarm() const { return false; }

    virtual std::string IconTemplateName() const = 0;
    /// The panel in which other code looks for the icon, for example to let points fly into it.
    virtual OffersPanelType MainPanelType() const = 0;
    virtual std::vector<OffersPanelType> PanelTypes() const { return {MainPanelType()}; }
    /// The entry of sorting.json for this type of offer or event; null if there is none.
    virtual const IconSortingData* SortingData() const;
    /// The rank by which a panel sorts its icons, the lowest first.
    virtual int SortIndex() const;
    /// True if the icon moves into the panel's group of icons. It does so only if at least two icons of that
    /// panel say so.
    virtual bool HideFromPanel() const { return false; }
    /// True if the carousel of the right panel shows this offer's window beside those of other offers.
    virtual bool IsGroup() const { return false; }

    /// Functions that are called each time when an icon of this offer or event was added to a panel, or
    /// removed from one.
    virtual void OnAdd() {}
    virtual void OnRemove() {}

protected:
    static std::string CountdownText(std::int64_t seconds);
};
