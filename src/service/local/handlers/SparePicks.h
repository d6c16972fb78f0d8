#pragma once

#include "service/local/LocalHandler.h"

/// Keeps pickaxes that the player has paid for while no dig is running. Pickaxes belong to one dig, and are
/// lost when it ends. But a store may report a payment after that end, so these pickaxes wait for the next
/// dig.
class SparePicks {
public:
    static constexpr const char* SETTING = "spare_picks";

    /// Adds bought items to the profile. Pickaxes are kept for the next dig if none is running.
    static void AddOrKeep(LocalCall& call, std::span<const ItemCount> bought);
    /// Adds the kept pickaxes to the running dig. Does nothing if there is no dig.
    static void HandOver(LocalCall& call);
};
