#pragma once

#include "offers/bank/UserBankPacks.h"

/// Which packs the bank shows, and in what order. Packs that compare equal keep the order of their table.
class BankShelf {
public:
    using Packs = UserBankPacks::List;

    /// Those that the player may have now: the big ones first, the cheap before the dear.
    static Packs All(const Packs& source);
    /// What is seen before "show more": at most `count`, of which at most half are big.
    static Packs Selection(const Packs& source, int count);
};
