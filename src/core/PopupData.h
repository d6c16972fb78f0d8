#pragma once

#include "engine/core/Counted.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// An offer or an event, as windows and their queue see it. The models of offers and events derive from this
/// class.
class PopupData : public Counted {
public:
    /// The code of the kind of offer or event, such as "king" or "pb2".
    virtual std::string Type() const = 0;
    virtual bool NeedShowIcon() const = 0;
    /// True if the window should open by itself, usually because it wasn't shown yet.
    virtual bool NeedWindowShow() const = 0;
    /// True if the event has ended while the player took part in it. Always false for offers.
    virtual bool IsOver() const { return false; }
    /// True if the event's window should also open by itself when the event is over.
    virtual bool NeedWindowShowOnEnd() const { return false; }
    /// True if the window may open by itself when the icon appears.
    virtual bool NeedShowWindowOnAdd() const { return true; }

    /// Notes that the window was shown. Usually, the queue then doesn't open the window again.
    virtual void OnWindowShow() {}
    using LogParams = Json::Map;
    /// Does what a tap on the icon does, which usually opens the window. The parameters are for the server's
    /// statistics.
    virtual void OnIconClick(const LogParams& addLogParams) = 0;

    /// Returns the ids of the bank positions that a UserOfferTeam sells. Empty for all other offers and for
    /// events.
    virtual std::vector<int> BankPositionIds() const { return {}; }
};

/// A window about an event.
class IEventWindow {
public:
    virtual PopupData* Event() const = 0;

protected:
    ~IEventWindow() = default;
};

/// A window about an offer.
class IOfferWindow {
public:
    virtual PopupData* Offer() const = 0;

protected:
    ~IOfferWindow() = default;
};
