#pragma once

#include <cstddef>
#include <functional>

/// The processor's other cores, for work that falls into pieces which share nothing that they write.
class Crew {
public:
    /// Calls `piece` for every number below `count`, in any order, and returns when all are done. The caller
    /// works too, so it needn't wait until another core is free. A piece must not throw. It may call Share
    /// itself, and so may any thread.
    static void Share(std::size_t count, const std::function<void(std::size_t)>& piece);
};
