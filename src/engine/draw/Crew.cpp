/*
 * Hands out numbered pieces of work. Up to FewPieces of them run in a plain loop on the caller's
 * thread; larger jobs go to a pool of threads that starts with the first of them. The caller
 * publishes a job under the mutex, wakes the pool, takes pieces too and waits until all are done.
 */
#include "engine/draw/Crew.h"

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace {
constexpr unsigned MostCores = 8;
/// Waking a thread takes about as long as a piece.
constexpr std::size_t FewPieces = 6;

class Workers {
public:
    Workers() {
        // Counting from 1 leaves a place for the caller: 4 cores give 3 threads.
        for (unsigned core = 1; core < std::min(std::thread::hardware_concurrency(), MostCores); ++core)
            _threads.emplace_back([this](std::stop_token stop) {
                std::unique_lock lock(_mutex);
                while (_hasWork.wait(lock, stop, [this] { return _next < _count; })) Work(lock);
            });
    }

    void Share(std::size_t count, const std::function<void(std::size_t)>& piece) {
        std::unique_lock lock(_mutex);
        _piece = &piece;
        _next = _done = 0;
        _count = count;
        _hasWork.notify_all();
        Work(lock);
        _isDone.wait(lock, [this] { return _done == _count; });
    }

private:
    void Work(std::unique_lock<std::mutex>& lock) {
        while (_next < _count) {
            // Numbers are taken under the lock, but pieces run without it, or they would run one
            // after another.
            const std::size_t mine = _next++;
            lock.unlock();
            (*_piece)(mine);
            lock.lock();
            if (++_done == _count) _isDone.notify_one();
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _hasWork;
    std::condition_variable _isDone;
    const std::function<void(std::size_t)>* _piece = nullptr;
    std::size_t _count = 0, _next = 0, _done = 0;
    std::vector<std::jthread> _threads; ///< last, so that they end first
};
} // namespace

void Crew::Share(std::size_t count, const std::function<void(std::size_t)>& piece) {
    if (count > FewPieces) {
        static Workers workers;
        return workers.Share(count, piece);
    }
    for (std::size_t i = 0; i < count; ++i) piece(i);
}
