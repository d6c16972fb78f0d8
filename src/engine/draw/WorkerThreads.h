#pragma once

#include <cstddef>
#include <functional>

/// A thread pool for work that can be split into independent pieces.
class WorkerThreads {
public:
    /// Calls `piece` with each number below `count`, in any order and perhaps on several threads. Returns
    /// when all calls are done. A piece must not throw, but may call ParallelFor itself.
    static void ParallelFor(std::size_t count, const std::function<void(std::size_t)>& piece);
};
