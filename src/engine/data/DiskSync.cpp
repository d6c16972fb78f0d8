#include "engine/data/DiskSync.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <future>
#include <mutex>
#include <unistd.h>
#include <utility>
#include <vector>

namespace {
using Syncing = std::shared_future<bool>;

struct State {
    std::mutex lock;
    std::vector<std::string> noted;
    Syncing running;
    const pid_t process = getpid();

    bool IsBusy() const {
        return running.valid() && running.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    }
};

/// Never taken apart: the thread may outlive the program's end. A copy of the process has no such thread, and
/// waits for none.
State& PresentState() {
    static State* state = new State;
    if (state->process != getpid()) state = new State;
    return *state;
}

/// What is gone by now has been replaced or deleted since, and is no loss.
bool SyncPath(const std::string& path, int flags) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | flags);
    if (file < 0) return errno == ENOENT || errno == ENOTDIR;
    const bool isFolder = flags != 0;
    const bool isDone = (isFolder ? fsync(file) : fdatasync(file)) == 0 || errno == EINVAL || errno == EROFS;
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
} // namespace

void DiskSync::Note(const std::string& path) {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    if (!std::ranges::count(state.noted, path)) state.noted.push_back(path);
}

void DiskSync::Begin() {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    if (state.noted.empty()) return;
    const bool isBusy = state.IsBusy();
    // What the disk has refused once stays refused until somebody has heard of it.
    const bool wasDone = isBusy || !state.running.valid() || state.running.get();
    const auto sync = [paths = std::exchange(state.noted, {}), earlier = isBusy ? state.running : Syncing(),
                       wasDone] {
        const bool isEarlierDone = !earlier.valid() || earlier.get();
        return SyncAll(paths) && isEarlierDone && wasDone;
    };
    state.running = std::async(std::launch::async, sync).share();
}

bool DiskSync::Finish() {
    Begin();
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    return !state.running.valid() || std::exchange(state.running, {}).get();
}

bool DiskSync::IsBusy() {
    State& state = PresentState();
    const std::scoped_lock lock(state.lock);
    return state.IsBusy();
}
