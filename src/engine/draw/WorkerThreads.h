#pragma once

#include <cstddef>
#include <functional>

/// A thread pool for work that can be split into independent pieces. No piece may write what another one
/// reads or writes.
class WorkerThreads {
public:
    /// Calls `piece` with each number below `count`, in any order, and returns when all calls are done. If
    /// there are more than a few, other threads share them with the calling one. A piece must not throw. Any
    /// thread may call ParallelFor, even within a piece.
    static void ParallelFor(std::size_t count, const std::function<void(std::size_t)>& piece);
};
