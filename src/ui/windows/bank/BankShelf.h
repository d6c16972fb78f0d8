#pragma once

#include "offers/bank/UserBankPacks.h"

/// Chooses which packs the shop shows, and in what order.
class BankShelf {
public:
    using Packs = UserBankPacks::List;

    /// The packs that the player can buy now, sorted by price. The big packs come first.
    static Packs All(const Packs& source);
    /// The packs for the shop's short list: at most `count`, of which at most half are big.
    static Packs Selection(const Packs& source, int count);
};
