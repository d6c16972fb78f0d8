#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Event.h"

#include <string>

class Walk;

/// Reports the player's payments with real money, in the app store or in a web page.
class PaymentReports : public Counted {
public:
    explicit PaymentReports(Walk& walk);

    /// Raised with the product and the transaction when the player has paid, perhaps several times for one
    /// payment.
    Event<const std::string&, const std::string&> Charged;

    /// True if the purchase is still open in the store. In a web page, true if the saved game marks the
    /// product as paid.
    static bool IsOpen(const std::string& product, const std::string& transaction);
    /// The player's payments on the web page that aren't credited yet.
    static std::vector<std::string> Forgotten();
};
