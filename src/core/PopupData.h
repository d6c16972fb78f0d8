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
    /// True if the event is over. Always false for offers.
    virtual bool IsOver() const { return false; }
    /// True if the event's window is shown once more when the event is over.
    virtual bool NeedWindowShowOnEnd() const { return false; }
    /// True if the window may open by itself when the icon appears.
    virtual bool NeedShowWindowOnAdd() const { return true; }

    /// Notes that the window was shown, so that the queue doesn't open the window again.
    virtual void OnWindowShow() {}
    /// Does what a tap on the icon does, which usually opens the window. The parameters go to the server's
    /// statistics.
    using LogParams = Json::Map;
    virtual void OnIconClick(const LogParams& addLogParams) = 0;

    /// The ids of the shop's positions that an offer sells. Empty for events.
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
