#pragma once

#include "offers/bank/UserBankPacks.h"

/// Chooses which packs the shop shows, and in what order. Packs that compare equal keep the order of their
/// table.
class BankShelf {
public:
    using Packs = UserBankPacks::List;

    /// The packs that the player can buy now. The big packs come first, and cheap ones before expensive ones.
    static Packs All(const Packs& source);
    /// The packs for the shop's short list: at most `count`, of which at most half are big.
    static Packs Selection(const Packs& source, int count);
};
