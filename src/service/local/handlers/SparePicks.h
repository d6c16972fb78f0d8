#pragma once

#include "service/local/LocalHandler.h"

/// Pickaxes lie in the dig that they are for, and go with it. But a store may answer when that is over: what
/// was paid for then waits for the next one.
class SparePicks {
public:
    static constexpr const char* SETTING = "spare_picks";

    static void AddOrKeep(LocalCall& call, std::span<const ItemCount> bought);
    /// If a dig is running.
    static void HandOver(LocalCall& call);
};
