#include "engine/core/MainThread.h"

#include <deque>
#include <mutex>
#include <thread>

namespace {
std::thread::id MainThreadId() {
    static const std::thread::id id = std::this_thread::get_id();
    return id;
}
// Makes MainThreadId() remember the thread that starts the program.
[[maybe_unused]] const std::thread::id mainThread = MainThreadId();

/// The actions queued by other threads. Never destroyed, because a thread that outlives main() may still add
/// one.
struct Queue {
    std::recursive_mutex lock;
    std::deque<std::function<void()>> actions;
};
Queue& TheQueue() {
    static Queue* const queue = new Queue;
    return *queue;
}
} // namespace

bool IsMainThread() {
    return std::this_thread::get_id() == MainThreadId();
}

void RunOnMainThread(std::function<void()> action) {
    if (IsMainThread()) return action();
    Queue& queue = TheQueue();
    const std::lock_guard guard(queue.lock);
    queue.actions.push_back(std::move(action));
}

void DrainMainThreadQueue() {
    Queue& queue = TheQueue();
    const std::lock_guard guard(queue.lock);
    while (!queue.actions.empty()) {
        const std::function<void()> action = std::move(queue.actions.front());
        queue.actions.pop_front();
        action();
    }
}
