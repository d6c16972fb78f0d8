#include "engine/draw/WorkerThreads.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <vector>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {
constexpr unsigned MostCores = 8;
/// ParallelFor does up to this many pieces on the caller's thread alone, because waking other threads takes
/// time, too.
constexpr std::size_t FewPieces = 3;

/// The work of one call of ParallelFor. A worker thread that wakes late may still hold the job after
/// ParallelFor has returned, and then finds no piece left to do.
class Job {
public:
    Job(const std::function<void(std::size_t)>& piece, std::size_t count)
        : _piece(piece)
        , _count(count) {}

    bool IsOpen() const { return _next < _count; }

    void Work() {
        std::size_t done = 0;
        for (std::size_t mine = _next++; mine < _count; mine = _next++, ++done) _piece(mine);
        const std::lock_guard lock(_mutex);
        if ((_done += done) == _count) _isDone.notify_one();
    }

    void Await() {
        std::unique_lock lock(_mutex);
        _isDone.wait(lock, [this] { return _done == _count; });
    }

private:
    const std::function<void(std::size_t)>& _piece;
    const std::size_t _count;
    std::atomic<std::size_t> _next = 0;
    std::mutex _mutex;
    std::condition_variable _isDone;
    std::size_t _done = 0;
};

class Workers {
public:
    Workers() {
#ifdef __GLIBC__
        mallopt(M_ARENA_MAX, 2); // a heap for each thread would waste memory
#endif
        try {
            for (unsigned core = 1; core < std::min(std::thread::hardware_concurrency(), MostCores); ++core)
                _threads.emplace_back([this](std::stop_token stop) {
                    while (const std::shared_ptr<Job> job = AwaitJob(stop)) job->Work();
                });
        } catch (const std::system_error&) { // no more threads allowed: fewer do the work
        }
    }

    void Offer(std::shared_ptr<Job> job) {
        {
            const std::lock_guard lock(_mutex);
            _newest = std::move(job);
        }
        _hasJob.notify_all();
    }

private:
    std::shared_ptr<Job> AwaitJob(const std::stop_token& stop) {
        std::unique_lock lock(_mutex);
        return _hasJob.wait(lock, stop, [this] { return _newest && _newest->IsOpen(); }) ? _newest : nullptr;
    }

    std::mutex _mutex;
    std::condition_variable_any _hasJob;
    std::shared_ptr<Job> _newest;       ///< the threads that work on an older job still finish it
    std::vector<std::jthread> _threads; ///< the last member, so that the threads end first
};
} // namespace

void WorkerThreads::ParallelFor(std::size_t count, const std::function<void(std::size_t)>& piece) {
    static const pid_t process = getpid();
    if (count <= FewPieces || getpid() != process) { // after a fork(), the child process has no workers
        for (std::size_t i = 0; i < count; ++i) piece(i);
        return;
    }
    static Workers workers;
    const auto job = std::make_shared<Job>(piece, count);
    workers.Offer(job);
    job->Work();
    job->Await();
}
