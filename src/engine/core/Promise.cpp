#include "engine/core/Promise.h"

#include "engine/core/Log.h"

#include <algorithm>

namespace {
PromiseState* firstPending = nullptr;
bool isHalted = false;

struct Ring {
    std::weak_ptr<PromiseState> state;
    Counted* owner; ///< valid while handlers wait for the promise
    const void* member;
    const PromiseState* (*stateOf)(const void* member);
};
std::vector<Ring> rings;

/// A promise that was rejected with an error, and had no handler that `Hears` errors. See `ReportUnheard`.
struct Unheard {
    std::shared_ptr<PromiseState> state;
    std::source_location place;
};
std::vector<Unheard> unheard;

/// The object that the running handler keeps in memory, or null.
const Counted* stepOwner = nullptr;

void RunStep(PromiseState::Handler& handler, PromiseState& settled) {
    const Counted* outer = std::exchange(stepOwner, handler.keeps);
    try {
        handler.Run(settled);
    } catch (...) {
        stepOwner = outer;
        throw;
    }
    stepOwner = outer;
}

/// True if `failure` is a `MissingObject`, and the running handler's own object no longer exists. Such a
/// failure isn't reported.
bool EndsWithItsObject(const Failure& failure) {
    return stepOwner && !stepOwner->Exists() && failure.Is<MissingObject>();
}

std::function<void(const Failure&, const std::string&)>& UnhandledListener() {
    static std::function<void(const Failure&, const std::string&)> listener;
    return listener;
}

void Report(const Failure& failure, std::source_location place) {
    try {
        const std::string origin = PlaceText(failure.Origin()), end = PlaceText(place);
        const std::string where = origin == end ? end : origin + ", left at " + end;
        if (UnhandledListener())
            UnhandledListener()(failure, where);
        else
            WriteLog(LogKind::Exception, "Promise Exception: " + failure.Text(), where);
    } catch (...) {
        // Ignored: a listener that throws must not end the program.
    }
}
} // namespace

/// The loop that runs the handlers of settled promises, depth first: it always goes on with the step that was
/// added last.
struct PromiseState::Walk {
    struct Step {
        std::shared_ptr<PromiseState> state;
        std::vector<std::unique_ptr<Handler>> handlers;
        std::size_t next = 0;
    };
    std::vector<Step> steps;
    Walk* outer;

    Walk()
        : outer(std::exchange(CurrentWalk(), this)) {}
    ~Walk() { CurrentWalk() = outer; }

    void Run() {
        while (!steps.empty()) {
            Step& step = steps.back();
            if (step.next == step.handlers.size()) {
                // The step leaves the list before it is destroyed, so that no destructor finds the list half
                // changed.
                const Step done = std::move(step);
                steps.pop_back();
                continue;
            }
            const std::unique_ptr<Handler> handler = std::move(step.handlers[step.next++]);
            const std::shared_ptr<PromiseState> state = step.state;
            RunStep(*handler, *state);
        }
    }
};

PromiseState::Walk*& PromiseState::CurrentWalk() {
    static Walk* walk = nullptr;
    return walk;
}

PromiseState::~PromiseState() {
    Unlink();
    Drop(std::move(_handlers));
}

void PromiseState::Abandon() {
    if (status != Status::Pending) return;
    _abandoned = true;
    Unlink();
    Drop(std::exchange(_handlers, {}));
}

void PromiseState::NoteRing(Counted* owner, const void* member, const PromiseState* (*stateOf)(const void*)) {
    const auto same = [&](const Ring& ring) {
        return ring.owner == owner && ring.state.lock().get() == this;
    };
    if (std::ranges::none_of(rings, same)) rings.push_back({weak_from_this(), owner, member, stateOf});
}

int PromiseState::HandlersKeeping(const Counted* object) const {
    int count = 0;
    for (std::vector<const PromiseState*> left{this}; !left.empty();) {
        const PromiseState* state = left.back();
        left.pop_back();
        for (const auto& handler : state->_handlers) {
            count += handler->keeps == object;
            if (handler->leadsTo) left.push_back(handler->leadsTo);
        }
    }
    return count;
}

void PromiseState::OpenRings() {
    std::erase_if(rings,
                  [](const Ring& ring) { return ring.state.expired() || !ring.state.lock()->_linked; });
    for (const Ring& first : rings) {
        if (first.owner->Exists()) continue;
        std::vector<std::shared_ptr<PromiseState>> own;
        int keepers = 0;
        for (const Ring& ring : rings) {
            if (ring.owner != first.owner || ring.state.use_count() > 1) continue;
            const auto state = ring.state.lock();
            if (ring.stateOf(ring.member) != state.get()) continue;
            keepers += state->HandlersKeeping(ring.owner);
            own.push_back(state);
        }
        if (keepers != first.owner->Keepers()) continue;
        for (const auto& state : own) state->Abandon();
        return OpenRings(); // starts again, because `rings` may now point to freed owners
    }
}

void PromiseState::Drop(std::vector<std::unique_ptr<Handler>> handlers) {
    if (handlers.empty()) return;
    // Handlers are destroyed by a loop: in a long chain, each destructor would otherwise call the next one,
    // and the stack would overflow.
    static std::vector<std::unique_ptr<Handler>> doomed;
    static bool ending = false;
    std::move(handlers.begin(), handlers.end(), std::back_inserter(doomed));
    if (ending) return;
    ending = true;
    while (!doomed.empty()) {
        const auto handler = std::move(doomed.back());
        doomed.pop_back();
    }
    ending = false;
}

void PromiseState::Link() {
    if (_linked) return;
    _linked = true;
    _next = firstPending;
    if (_next) _next->_previous = this;
    firstPending = this;
}

void PromiseState::Unlink() {
    if (!_linked) return;
    _linked = false;
    if (_next) _next->_previous = _previous;
    (_previous ? _previous->_next : firstPending) = _next;
    _next = _previous = nullptr;
}

void PromiseState::DropAllPending() {
    while (firstPending) {
        const auto state = firstPending->shared_from_this();
        state->Unlink();
        const auto handlers = std::move(state->_handlers);
        state->_handlers.clear();
    }
    isHalted = false;
}

void PromiseState::HaltAll() {
    isHalted = true;
}

std::string PromiseState::WhereFlowsWait() {
    std::string places;
    for (const PromiseState* state = firstPending; state; state = state->_next)
        for (const auto& handler : state->_handlers)
            if (handler->waitsAt.line()) places += "\n  " + PlaceText(handler->waitsAt);
    return places.empty() ? "No flow waits" : "Flows wait at" + places;
}

void PromiseState::Attach(std::unique_ptr<Handler> handler) {
    if (status != Status::Pending) {
        if (handler->Hears()) isHeard = true;
        const auto keep = shared_from_this();
        RunStep(*handler, *this);
        return;
    }
    if (_abandoned) return;
    _handlers.push_back(std::move(handler));
    Link();
}

void PromiseState::Settle(Status newStatus, Failure why, std::source_location place) {
    status = newStatus;
    failure = std::move(why);
    if (isHalted) return; // DropAllPending destroys the handlers
    if (failure) NoteFailure(place);
    Unlink();
    if (_handlers.empty()) return;
    Walk walk;
    walk.steps.push_back({shared_from_this(), std::exchange(_handlers, {})});
    walk.Run();
}

void PromiseState::SettleInWalk(Status newStatus, Failure why, std::source_location place) {
    Walk* walk = CurrentWalk();
    if (!walk) return Settle(newStatus, std::move(why), place);
    status = newStatus;
    failure = std::move(why);
    if (failure) NoteFailure(place);
    Unlink();
    if (!_handlers.empty()) walk->steps.push_back({shared_from_this(), std::exchange(_handlers, {})});
}

void PromiseState::NoteFailure(std::source_location place) {
    if (EndsWithItsObject(failure)) failure = ExpectedError(failure.Text());
    failure.ComesFrom(place);
    if (!_abandoned && std::ranges::none_of(_handlers, &Handler::Hears) && !failure.Is<Expected>())
        unheard.push_back({shared_from_this(), place});
}

void PromiseState::ReportUnheard(bool isTheEnd) {
    std::vector<Unheard> lost; // reported after the search, because a listener may reject further promises
    std::erase_if(unheard, [&](const Unheard& one) {
        if (one.state->isHeard) return true;
        if (one.state.use_count() > 1 && !isTheEnd) return false;
        // If several promises were rejected with the same error, `lost` gets only one of them.
        const auto same = [&](const Unheard& other) { return other.state->failure == one.state->failure; };
        if (std::ranges::none_of(lost, same)) lost.push_back(one);
        return true;
    });
    for (const Unheard& one : lost) Report(one.state->failure, one.place);
}

void SetUnhandledRejectionListener(std::function<void(const Failure&, const std::string&)> listener) {
    UnhandledListener() = std::move(listener);
}

namespace {
/// The handler that `All`, `AllSettled` and `Race` attach to each of their promises. `left` counts the
/// promises that aren't settled yet.
struct Gathering : PromiseState::Handler {
    enum class Kind { All, Settled, Race };
    Settler<> whole;
    std::shared_ptr<std::size_t> left;
    Kind kind;

    Gathering(Settler<> whole, std::shared_ptr<std::size_t> left, Kind kind)
        : whole(std::move(whole))
        , left(std::move(left))
        , kind(kind) {}

    /// True while a failure would still reject the promise that `All` or `Race` has returned.
    bool Hears() const override { return kind != Kind::Settled && whole->IsPending(); }

    void Run(PromiseState& settled) override {
        using Status = PromiseState::Status;
        PromiseState* result = &whole->State();
        if (result->status != Status::Pending) return;
        const bool last = --*left == 0;
        if (kind == Kind::Race || (kind == Kind::All && settled.status == Status::Rejected))
            result->SettleInWalk(settled.status, settled.failure);
        else if (last)
            result->SettleInWalk(Status::Resolved);
    }
};

Promise<> Gather(const std::vector<Promise<>>& promises, Gathering::Kind kind) {
    if (promises.empty() && kind != Gathering::Kind::Race) return Promise<>::Resolved();
    const Promise<> result = Promise<>::Pending();
    const auto left = std::make_shared<std::size_t>(promises.size());
    const Settler whole(result);
    for (const auto& promise : promises)
        promise.State().Attach(std::make_unique<Gathering>(whole, left, kind));
    return result;
}
} // namespace

Promise<> All(const std::vector<Promise<>>& promises) {
    return Gather(promises, Gathering::Kind::All);
}
Promise<> AllSettled(const std::vector<Promise<>>& promises) {
    return Gather(promises, Gathering::Kind::Settled);
}
Promise<> Race(const std::vector<Promise<>>& promises) {
    return Gather(promises, Gathering::Kind::Race);
}

Promise<> Sequence(std::vector<std::function<Promise<>()>> makers) {
    for (const auto& make : makers) co_await make();
}
