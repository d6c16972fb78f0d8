#include "engine/data/DiskSync.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <condition_variable>
#include <fcntl.h>
#include <mutex>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

namespace {
std::atomic<std::chrono::milliseconds> pretendedSlowness;

struct State {
    std::mutex lock;
    std::condition_variable ended;
    std::vector<std::string> noted;    ///< files for the next flush
    std::vector<std::string> underWay; ///< files of the present flush
    bool isAsked = false;              ///< the next flush was asked for
    bool isWorking = false;
    bool hasFailed = false;
    const pid_t process = getpid();
};

/// The state is never destroyed, because its thread may still run when the program ends. After a fork, the
/// child process gets a new state, because the thread doesn't exist there.
State& PresentState() {
    static State* state = new State;
    if (state->process != getpid()) state = new State;
    return *state;
}

/// Flushes one file or folder. Also true if the path no longer exists, or if the file system can't flush it.
bool SyncPath(const std::string& path, int flags) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | flags);
    if (file < 0) return errno == ENOENT || errno == ENOTDIR;
    const bool isDone = DiskSync::WaitFor(file, flags != 0) || errno == EINVAL || errno == EROFS;
    close(file);
    return isDone;
}

bool SyncAll(const std::vector<std::string>& paths) {
    bool isDone = true;
    std::vector<std::string> folders;
    for (const std::string& path : paths) {
        isDone &= SyncPath(path, 0);
        std::string folder = path.substr(0, path.rfind('/') + 1);
        if (!folder.empty() && !std::ranges::count(folders, folder)) folders.push_back(std::move(folder));
    }
    for (const std::string& folder : folders) isDone &= SyncPath(folder, O_DIRECTORY);
    return isDone;
}

/// Flushes the noted files until no further flush is asked for.
void SyncWhatIsAsked(State& state) {
    std::unique_lock lock(state.lock);
    while (std::exchange(state.isAsked, false)) {
        const auto paths = state.underWay = std::exchange(state.noted, {});
        lock.unlock();
        const bool isDone = SyncAll(paths);
        lock.lock();
        state.underWay.clear();
        state.hasFailed |= !isDone; // stays true until Finish has reported it
    }
    state.isWorking = false;
    state.ended.notify_all();
}
} // namespace

void DiskSync::Note(const std::string& path) {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    if (!std::ranges::count(state.noted, path)) state.noted.push_back(path);
}

void DiskSync::Begin() {
    State& state = PresentState();
    std::unique_lock lock(state.lock);
    if (state.noted.empty()) return;
    state.isAsked = true;
    if (std::exchange(state.isWorking, true)) return;
    try {
        std::thread([&state] { SyncWhatIsAsked(state); }).detach();
    } catch (const std::system_error&) { // no thread can be started: the caller waits for the disk
        lock.unlock();
        SyncWhatIsAsked(state);
    }
}

bool DiskSync::Finish() {
    Begin();
    State& state = PresentState();
    std::unique_lock lock(state.lock);
    state.ended.wait(lock, [&state] { return !state.isWorking; });
    return !std::exchange(state.hasFailed, false);
}

bool DiskSync::IsBusy() {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    return state.isWorking;
}

bool DiskSync::IsDue(const std::string& path) {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    return std::ranges::count(state.noted, path) || std::ranges::count(state.underWay, path);
}

bool DiskSync::WaitFor(int file, bool isFolder) {
    std::this_thread::sleep_for(pretendedSlowness.load());
    return (isFolder ? fsync(file) : fdatasync(file)) == 0;
}

void DiskSync::PretendSlowness(std::chrono::milliseconds each) {
    pretendedSlowness = each;
}
