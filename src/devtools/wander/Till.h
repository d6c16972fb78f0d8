#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Event.h"

#include <string>

class Walk;

/// Knows what the player pays with money, whether the store sells it or the page that the game runs in.
class Till : public Counted {
public:
    explicit Till(Walk& walk);

    /// The product and the transaction; perhaps more than once. What it was bought for is stored by then.
    Event<const std::string&, const std::string&> Charged;

    /// Some of what this was paid for may yet come.
    static bool IsOpen(const std::string& product, const std::string& transaction);
    /// Transactions on the page that were never credited.
    static std::vector<std::string> Forgotten();
};
