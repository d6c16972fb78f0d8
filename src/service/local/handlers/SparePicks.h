#pragma once

#include "service/local/LocalHandler.h"

/// Keeps bought pickaxes that arrive while no dig is running, and gives them to the player in the next dig.
/// The store may report a payment late, when the dig has already ended.
class SparePicks {
public:
    static constexpr const char* SETTING = "spare_picks";

    /// Adds bought items to the profile. Pickaxes are kept for the next dig if none is running.
    static void AddOrKeep(LocalCall& call, std::span<const ItemCount> bought);
    /// Adds the kept pickaxes to the running dig. Does nothing if there is no dig.
    static void HandOver(LocalCall& call);
};
