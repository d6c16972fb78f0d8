#include "engine/time/Routine.h"

#include "engine/core/Log.h"
#include "engine/time/Clock.h"

#include <list>

namespace {
struct Running {
    Ref<Counted> host;
    Routine routine;
    bool stepping = false;
    bool stopped = false;
};
std::list<Running> running;
bool atEndOfFrame = false; ///< true while RunEndOfFrame runs

/// Resumes a routine if its wait is over. False if the routine must be removed from the list.
bool Go(Running& entry) {
    if (entry.stopped || !entry.host) return false;
    entry.stepping = true;
    const Keep<Counted> host(entry.host.Get());
    bool goesOn = false;
    try {
        goesOn = entry.routine.Step();
    } catch (...) {
        LogException("A routine", Failure::Current());
    }
    entry.stepping = false;
    return goesOn && !entry.stopped && entry.host;
}

void RunAll() {
    // Goes once round the list. Routines that are started meanwhile have already run up to their first wait,
    // and are left out.
    for (std::size_t left = running.size(); left-- > 0 && !running.empty();) {
        running.splice(running.end(), running, running.begin());
        const auto entry = std::prev(running.end());
        if (!Go(*entry)) running.erase(entry);
    }
}
} // namespace

bool Routine::Step() {
    RoutineWait& wait = _handle.promise().wait;
    if (wait.over && (wait.atEndOfFrame != atEndOfFrame || !wait.over())) return true;
    wait = {};
    _handle.resume();
    return !_handle.done();
}

RoutineWait NextFrameWait() {
    return {[frame = Clock::Frame()] { return Clock::Frame() > frame; }};
}
RoutineWait EndOfFrameWait() {
    return {[] { return true; }, true};
}
RoutineWait SecondsWait(double seconds) {
    return {[frame = Clock::Frame(), end = Clock::Time() + seconds] {
        return Clock::Frame() > frame && Clock::Time() >= end;
    }};
}

void Routines::Start(Counted& host, Routine routine) {
    const auto entry = running.insert(running.end(), Running{&host, std::move(routine)});
    if (!Go(*entry)) running.erase(entry);
}

void Routines::Stop(const Counted& host) {
    // Destroys the component's routines, but leaves their entries to RunAll, which may be going through the
    // list now.
    for (Running& entry : running) {
        if (entry.host.Get() != &host) continue;
        entry.stopped = true;
        // A routine that has called this function itself is destroyed after its step.
        if (!entry.stepping) const Routine over = std::move(entry.routine);
    }
}

void Routines::Run() {
    RunAll();
}

void Routines::RunEndOfFrame() {
    if (running.empty()) return;
    atEndOfFrame = true;
    RunAll();
    atEndOfFrame = false;
}

void Routines::Reset() {
    running.clear();
}
