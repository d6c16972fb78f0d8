#pragma once

#include "engine/core/Counted.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// What windows and their queue know of an offer or a live event: whether it wants to show itself, and how.
/// The models of both derive from it.
class PopupData : public Counted {
public:
    /// The code of its kind, such as "king" or "pb2".
    virtual std::string Type() const = 0;
    virtual bool NeedShowIcon() const = 0;
    /// Its window was not shown yet, or is due again.
    virtual bool NeedWindowShow() const = 0;
    /// Events only: over, and whether the window comes up once more then.
    virtual bool IsOver() const { return false; }
    virtual bool NeedWindowShowOnEnd() const { return false; }
    /// The window comes by itself when the icon appears.
    virtual bool NeedShowWindowOnAdd() const { return true; }

    /// Notes that the window was shown.
    virtual void OnWindowShow() {}
    /// What a tap on its icon does: usually opens its window, perhaps after asking the server. The parameters
    /// go into the analytics: {"user": 1} when it was the player who tapped.
    using LogParams = Json::Map;
    virtual void OnIconClick(const LogParams& addLogParams) = 0;

    /// Offers only: what they sell in the bank.
    virtual std::vector<int> BankPositionIds() const { return {}; }
};

/// A window about a live event.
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
