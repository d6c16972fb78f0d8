#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Failure.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <tuple>
#include <vector>

/// The state that all copies of a promise share, without the value: how it ended, and the handlers that wait
/// for it.
///
/// `Settle` runs all handlers of the promise before it returns, in the order in which they were attached. If
/// a handler settles another promise, that one's handlers run before the next handler of the first. Chains
/// are followed by a loop, not by recursion, so that long ones don't overflow the stack.
///
/// A pending promise owns its handlers, and they own the coroutines that wait for it. So when the last copy
/// of a pending promise is destroyed, these coroutines are destroyed, too, and the promises that they have
/// returned are abandoned. `Abandon` does all that at once.
///
/// `ReportUnheard` reports errors that nobody has handled. `Expected` errors aren't reported.
class PromiseState : public std::enable_shared_from_this<PromiseState> {
public:
    enum class Status : std::uint8_t { Pending, Resolved, Rejected };
    struct Handler {
        virtual ~Handler() = default;
        virtual void Run(PromiseState& settled) = 0;
        /// True if the handler handles an error or passes it on to another promise.
        virtual bool Hears() const { return true; }

        std::source_location waitsAt;    ///< the source line that waits, such as a `co_await`, if known
        const Counted* keeps = nullptr;  ///< the object that the handler keeps in memory
        PromiseState* leadsTo = nullptr; ///< the promise that only this handler can settle
    };

    virtual ~PromiseState();
    Failure failure;
    Status status = Status::Pending;
    bool isHeard = false; ///< somebody has asked how the promise ended: its error isn't reported

    void Attach(std::unique_ptr<Handler> handler);
    /// Settles the promise and runs its handlers before returning. `place` is the source line that a report
    /// of the failure names.
    void Settle(Status newStatus, Failure why = {}, std::source_location place = {});
    /// Settles the promise like `Settle`. But if a `Walk` is running, that loop runs the handlers later, so
    /// that long chains don't overflow the stack.
    void SettleInWalk(Status newStatus, Failure why = {}, std::source_location place = {});

    /// Gives up a pending promise, and destroys its handlers.
    void Abandon();
    bool IsAbandoned() const { return _abandoned; }

    /// Notes a reference cycle: this promise is a member of `owner`, and one of its handlers keeps `owner` in
    /// memory. `OpenRings` frees both once the owner has ended and nothing else holds either of them.
    void NoteRing(Counted* owner, const void* member, const PromiseState* (*stateOf)(const void* member));
    static void OpenRings();

    /// The number of coroutines in memory that return a `Promise`. For tests.
    static inline int livingCoroutines = 0;
    /// Lists the source lines that are waiting for a promise now, such as those of `co_await` and `Then`.
    static std::string WhereFlowsWait();

    /// Destroys the handlers of all pending promises, and ends the effect of `HaltAll`.
    static void DropAllPending();
    /// Keeps `Settle` from running handlers until `DropAllPending` is called. Otherwise, handlers could run
    /// while all objects are being destroyed.
    static void HaltAll();

    /// Reports the errors that nobody has handled, if no copy of the rejected promise is left. If `isTheEnd`
    /// is true, also reports the errors of promises that are still held.
    static void ReportUnheard(bool isTheEnd = false);

private:
    bool _linked = false;
    bool _abandoned = false;

    struct Walk;
    static Walk*& CurrentWalk();
    static void Drop(std::vector<std::unique_ptr<Handler>> handlers);
    int HandlersKeeping(const Counted* object) const;
    void NoteFailure(std::source_location place);
    void Link();
    void Unlink();
    std::vector<std::unique_ptr<Handler>> _handlers;
    PromiseState* _next = nullptr;
    PromiseState* _previous = nullptr;
};

template <class T>
struct ValueState : PromiseState {
    std::optional<T> value;
};
template <>
struct ValueState<void> : PromiseState {};

template <class T = void>
class Promise;

template <class T>
struct PromiseValue {
    using type = T;
    static constexpr bool isPromise = false;
};
template <class T>
struct PromiseValue<Promise<T>> {
    using type = T;
    static constexpr bool isPromise = true;
};

template <class F, class T>
struct HandlerResult {
    using type = std::invoke_result_t<F, const T&>;
};
template <class F>
struct HandlerResult<F, void> {
    using type = std::invoke_result_t<F>;
};

/// Sets the function to which `ReportUnheard` passes the errors. `place` has the source line at which the
/// error first rejected a promise. Without a listener, the errors are written to the log.
void SetUnhandledRejectionListener(std::function<void(const Failure&, const std::string& place)> listener);

/// A value that will be known later, or with `Promise<>` just the end of something. Copies share one state.
/// `Pending()` makes a promise that can be resolved or rejected; a default-constructed one is "no promise"
/// and tests false.
///
/// A coroutine that returns a `Promise` can wait for other promises by `co_await`, which throws the error of
/// a rejected promise. A coroutine that is a member function of a `Counted` object keeps the object in
/// memory.
template <class T>
class Promise {
public:
    using Value = T;
    using Place = std::source_location;
    struct promise_type;

    Promise() = default;
    Promise(std::nullptr_t) {}
    static Promise Pending() { return Promise(std::make_shared<ValueState<T>>()); }
    template <class... V>
    static Promise Resolved(V&&... value) {
        Promise promise = Pending();
        promise.Resolve(std::forward<V>(value)...);
        return promise;
    }
    /// A resolved promise without a value. All calls return the same one.
    static Promise Resolved()
        requires std::is_void_v<T>
    {
        static const Promise resolved = Resolved<>();
        return resolved;
    }
    static Promise Rejected(Failure why = {}, Place place = Place::current()) {
        Promise promise = Pending();
        promise.Reject(std::move(why), place);
        return promise;
    }

    explicit operator bool() const { return _state != nullptr; }
    bool operator==(const Promise& other) const { return _state == other._state; }
    bool IsPending() const { return _state && _state->status == PromiseState::Status::Pending; }
    /// True if the promise is pending, and wasn't abandoned.
    bool IsUnderWay() const { return IsPending() && !_state->IsAbandoned(); }
    bool IsResolved() const { return Ended(PromiseState::Status::Resolved); }
    bool IsRejected() const { return Ended(PromiseState::Status::Rejected); }
    const Failure& Error() const {
        State().isHeard = true;
        return _state->failure;
    }

    /// The value of a resolved promise.
    template <class U = T>
    const U& Get() const
        requires(!std::is_void_v<U>)
    {
        return *State().value;
    }

    /// Resolves the promise, and runs its handlers before returning. Throws std::logic_error if the promise
    /// is settled already; `ResolveOnce` does nothing then.
    template <class... V>
    void Resolve(V&&... value) const {
        RequirePending();
        const auto keep = _state;
        if constexpr (!std::is_void_v<T>)
            keep->value.emplace(std::forward<V>(value)...);
        else
            static_assert(sizeof...(V) == 0);
        keep->Settle(PromiseState::Status::Resolved);
    }
    /// Rejects the promise, and runs its handlers before returning. A rejection without an error is a plain
    /// "no" and is never reported.
    void Reject(Failure why = {}, Place place = Place::current()) const {
        RequirePending();
        const auto keep = _state;
        keep->Settle(PromiseState::Status::Rejected, std::move(why), place);
    }
    template <class... V>
    void ResolveOnce(V&&... value) const {
        if (IsPending()) Resolve(std::forward<V>(value)...);
    }
    void RejectOnce(Failure why = {}, Place place = Place::current()) const {
        if (IsPending()) Reject(std::move(why), place);
    }

    /// Destroys the handlers of a pending promise, and the coroutines that wait for it.
    void Abandon() const {
        if (_state) _state->Abandon();
    }

    /// Calls `onValue` when this promise is resolved. The returned promise resolves with the result; if the
    /// result is a promise, it waits for that one. A rejection skips `onValue` and rejects the returned
    /// promise, too. `owner` stays in memory as long as `onValue` waits.
    template <class F>
        requires(!std::is_base_of_v<Failure, std::remove_cvref_t<F>>)
    auto Then(OwnerRef owner, F&& onValue, Place place = Place::current()) const {
        return Chain<typename HandlerResult<F, T>::type>(owner, std::forward<F>(onValue), nullptr, place);
    }
    template <Captureless F>
    auto Then(F&& onValue, Place place = Place::current()) const {
        return Then(OwnerRef(nullptr), std::forward<F>(onValue), place);
    }
    /// Calls `onValue` when this promise is resolved, or `onError(const Failure&)` when it is rejected. The
    /// returned promise resolves with the result of either, so the result of `onError` must convert to the
    /// type that `onValue` returns.
    template <class F, class G>
        requires(!std::is_same_v<std::remove_cvref_t<G>, std::source_location>)
    auto Then(OwnerRef owner, F&& onValue, G&& onError, Place place = Place::current()) const {
        return Chain<typename HandlerResult<F, T>::type>(owner, std::forward<F>(onValue),
                                                         std::forward<G>(onError), place);
    }

    /// Calls `onError(const Failure&)` when this promise is rejected. The returned promise then resolves with
    /// the result of `onError`, and otherwise with this promise's value. If `onError` returns nothing, the
    /// returned promise has no value.
    template <class G>
    auto Catch(OwnerRef owner, G&& onError, Place place = Place::current()) const {
        using Result = std::invoke_result_t<G, const Failure&>;
        using Inner = typename PromiseValue<Result>::type;
        if constexpr (std::is_void_v<Inner>) {
            if constexpr (std::is_void_v<T>)
                return Chain<Result>(
                    owner,
                    [] {
                        if constexpr (!std::is_void_v<Result>) return Result::Resolved();
                    },
                    std::forward<G>(onError), place);
            else
                return Chain<Result>(
                    owner,
                    [](const T&) {
                        if constexpr (!std::is_void_v<Result>) return Result::Resolved();
                    },
                    std::forward<G>(onError), place);
        } else {
            return Chain<Result>(
                owner,
                [](const T& value) -> Result {
                    if constexpr (PromiseValue<Result>::isPromise)
                        return Result::Resolved(value);
                    else
                        return value;
                },
                std::forward<G>(onError), place);
        }
    }
    template <Captureless G>
    auto Catch(G&& onError, Place place = Place::current()) const {
        return Catch(OwnerRef(nullptr), std::forward<G>(onError), place);
    }

    /// Calls `action` when this promise is resolved or rejected. A rejection isn't passed on to the returned
    /// promise, and its error still counts as unhandled.
    template <class F>
    auto Finally(OwnerRef owner, F action, Place place = Place::current()) const {
        using Result = std::invoke_result_t<F>;
        auto shared = std::make_shared<F>(std::move(action));
        auto onError = [shared](const Failure&) -> Result { return (*shared)(); };
        if constexpr (std::is_void_v<T>)
            return Chain<Result, false>(owner, [shared]() -> Result { return (*shared)(); }, onError, place);
        else
            return Chain<Result, false>(
                owner, [shared](const T&) -> Result { return (*shared)(); }, onError, place);
    }
    template <Captureless F>
    auto Finally(F&& action, Place place = Place::current()) const {
        return Finally(OwnerRef(nullptr), std::forward<F>(action), place);
    }

    /// A promise that resolves when this one is resolved or rejected. An error still counts as unhandled.
    Promise<> EitherWay(Place place = Place::current()) const {
        return Chain<void, false>(nullptr, [](const auto&...) {}, [](const Failure&) {}, place);
    }

    /// A promise that is settled in the same way as this one, but without the value.
    Promise<> WithoutValue(Place place = Place::current()) const {
        if constexpr (std::is_void_v<T>)
            return *this;
        else
            return Then([](const T&) {}, place);
    }

    /// Notes a reference cycle if this promise is a member of `owner`. Call it before a handler is attached
    /// that keeps `owner` in memory.
    void NoteIfMemberOf(const OwnerRef& owner) const {
        if (!owner.HasMember(this) || !IsPending()) return;
        _state->NoteRing(owner, this, [](const void* member) -> const PromiseState* {
            return static_cast<const Promise*>(member)->_state.get();
        });
    }

    ValueState<T>& State() const {
        if (!_state) throw std::logic_error("A promise that was never made is used");
        return *_state;
    }
    const std::shared_ptr<ValueState<T>>& Shared() const { return _state; }
    explicit Promise(std::shared_ptr<ValueState<T>> state)
        : _state(std::move(state)) {}

private:
    template <class Result, class F, class G>
    struct Link;
    template <class Link>
    struct CleanUp : Link {
        using Link::Link;
        bool Hears() const override { return false; }
    };

    bool Ended(PromiseState::Status how) const {
        if (!_state || _state->status == PromiseState::Status::Pending) return false;
        _state->isHeard = true;
        return _state->status == how;
    }

    void RequirePending() const {
        if (State().status != PromiseState::Status::Pending)
            throw std::logic_error("The promise is settled already");
    }
    template <class Result, bool hears = true, class F, class G>
    auto Chain(OwnerRef owner, F&& onValue, G&& onError, Place place) const {
        using Next = typename PromiseValue<Result>::type;
        using Step = Link<Result, std::decay_t<F>, std::decay_t<G>>;
        using Node = std::conditional_t<hears, Step, CleanUp<Step>>;
        Promise<Next> next = Promise<Next>::Pending();
        NoteIfMemberOf(owner);
        State().Attach(std::make_unique<Node>(owner, std::forward<F>(onValue), std::forward<G>(onError),
                                              next.Shared(), place));
        return next;
    }

    std::shared_ptr<ValueState<T>> _state;
};

/// Settles `target` in the same way as `source`, at once or when `source` is settled.
template <class T>
void Follow(const Promise<T>& source, const std::shared_ptr<ValueState<T>>& target,
            std::source_location place = std::source_location::current()) {
    struct Follower : PromiseState::Handler {
        std::shared_ptr<ValueState<T>> target;
        std::source_location place;
        ~Follower() override { target->Abandon(); }
        void Run(PromiseState& settled) override {
            if constexpr (!std::is_void_v<T>) target->value = static_cast<ValueState<T>&>(settled).value;
            target->SettleInWalk(settled.status, settled.failure, place);
        }
    };
    if (!source)
        return target->SettleInWalk(PromiseState::Status::Rejected,
                                    std::logic_error("A step gave no promise"), place);
    auto follower = std::make_unique<Follower>();
    follower->target = target;
    follower->place = place;
    follower->leadsTo = target.get();
    source.State().Attach(std::move(follower));
}

/// The handler that `Then`, `Catch` and the like attach: calls the given function, and settles the promise
/// that they have returned.
template <class T>
template <class Result, class F, class G>
struct Promise<T>::Link : PromiseState::Handler {
    using Next = typename PromiseValue<Result>::type;
    Keep<Counted> owner;
    F onValue;
    G onError;
    std::shared_ptr<ValueState<Next>> next;

    template <class A, class B>
    Link(Counted* o, A&& a, B&& b, std::shared_ptr<ValueState<Next>> n, Place p)
        : owner(o)
        , onValue(std::forward<A>(a))
        , onError(std::forward<B>(b))
        , next(std::move(n)) {
        waitsAt = p;
        keeps = o;
        leadsTo = next.get();
    }
    ~Link() override {
        if (leadsTo) leadsTo->Abandon();
    }

    template <class Call>
    void Settle(Call&& call) {
        if constexpr (std::is_void_v<Result>) {
            call();
            next->SettleInWalk(PromiseState::Status::Resolved);
        } else if constexpr (PromiseValue<Result>::isPromise) {
            Follow<Next>(call(), next, waitsAt);
        } else {
            next->value.emplace(call());
            next->SettleInWalk(PromiseState::Status::Resolved);
        }
    }
    void Run(PromiseState& settled) override {
        leadsTo = nullptr;
        try {
            if (settled.status == PromiseState::Status::Resolved) {
                if constexpr (std::is_void_v<T>)
                    Settle([&]() -> Result { return std::invoke(onValue); });
                else
                    Settle([&]() -> Result {
                        return std::invoke(onValue,
                                           std::as_const(*static_cast<ValueState<T>&>(settled).value));
                    });
            } else if constexpr (std::is_same_v<G, std::nullptr_t>) {
                next->SettleInWalk(PromiseState::Status::Rejected, settled.failure, waitsAt);
            } else {
                Settle([&]() -> Result { return std::invoke(onError, std::as_const(settled.failure)); });
            }
        } catch (...) {
            if (next->status != PromiseState::Status::Pending) throw;
            next->SettleInWalk(PromiseState::Status::Rejected, Failure::Current(), waitsAt);
        }
    }
};

/// Resolves when all promises are resolved, and at once if there are none. Rejected as soon as one of them is
/// rejected.
Promise<> All(const std::vector<Promise<>>& promises);
template <class T>
Promise<std::vector<T>> All(std::vector<Promise<T>> promises);
/// Resolves when each of the promises is either resolved or rejected.
Promise<> AllSettled(const std::vector<Promise<>>& promises);
/// Settled as soon as one of the promises is settled, and in the same way.
Promise<> Race(const std::vector<Promise<>>& promises);
/// Calls the functions one after another, each when the promise of the previous one is resolved. A rejection
/// ends the sequence and rejects the returned promise.
Promise<> Sequence(std::vector<std::function<Promise<>()>> makers);

// --- Coroutines ---

/// The handler that resumes a waiting coroutine when the promise is settled. If the handler is destroyed
/// before that, it destroys the coroutine.
struct ResumeHandler : PromiseState::Handler {
    std::coroutine_handle<> coroutine;
    explicit ResumeHandler(std::coroutine_handle<> c)
        : coroutine(c) {}
    ~ResumeHandler() override {
        if (coroutine) coroutine.destroy();
    }
    void Run(PromiseState&) override { std::exchange(coroutine, nullptr).resume(); }
};

/// Lets a coroutine wait for a promise. Meanwhile, the awaiter holds no copy of the promise, because the
/// promise and the coroutine would otherwise keep each other in memory.
template <class T>
struct PromiseAwaiter {
    Promise<T> promise;
    const Promise<T>* variable = nullptr; ///< the awaited variable; null for a temporary promise

    struct Handler : ResumeHandler {
        PromiseAwaiter* awaiter;
        Handler(std::coroutine_handle<> c, PromiseAwaiter* a)
            : ResumeHandler(c)
            , awaiter(a) {}
        void Run(PromiseState& settled) override {
            awaiter->promise =
                Promise<T>(std::static_pointer_cast<ValueState<T>>(settled.shared_from_this()));
            ResumeHandler::Run(settled);
        }
    };

    bool await_ready() const { return promise && !promise.IsPending(); }
    template <class Frame>
    void await_suspend(std::coroutine_handle<Frame> coroutine,
                       std::source_location place = std::source_location::current()) {
        const Promise<T> source = std::exchange(promise, nullptr);
        PromiseState& state = source.State();
        auto handler = std::make_unique<Handler>(coroutine, this);
        handler->waitsAt = place;
        handler->keeps = coroutine.promise().self;
        handler->leadsTo = coroutine.promise().state.get();
        if (variable) variable->NoteIfMemberOf(coroutine.promise().owner);
        state.Attach(std::move(handler));
    }
    T await_resume() const {
        if (promise.IsRejected()) promise.Error().Throw();
        if constexpr (!std::is_void_v<T>) return *promise.State().value;
    }
};
template <class T>
PromiseAwaiter<T> operator co_await(Promise<T>&& promise) {
    return {std::move(promise)};
}
template <class T>
PromiseAwaiter<T> operator co_await(const Promise<T>& promise) {
    return {promise, &promise};
}

/// A handle by which a callback settles a promise. If the last copy of the handle is destroyed before that,
/// the promise is abandoned.
template <class T = void>
class Settler {
public:
    explicit Settler(Promise<T> promise)
        : _promise(new Promise<T>(std::move(promise)), [](const Promise<T>* last) {
            last->Abandon();
            delete last;
        }) {}
    const Promise<T>* operator->() const { return _promise.get(); }

private:
    std::shared_ptr<const Promise<T>> _promise;
};

template <class T>
struct CoroutineResult {
    std::shared_ptr<ValueState<T>> state = std::make_shared<ValueState<T>>();
    template <class V>
    void return_value(V&& value) {
        state->value.emplace(std::forward<V>(value));
    }
};
template <>
struct CoroutineResult<void> {
    std::shared_ptr<ValueState<void>> state = std::make_shared<ValueState<void>>();
    void return_void() {}
};

/// False if `Self` is a lambda that is a coroutine: the lambda's captures could be destroyed before the
/// coroutine ends. The check works because a lambda's type is incomplete within its own body. It misses
/// lambdas with `auto` parameters.
template <class Self>
concept OutlivesCoroutine = requires { sizeof(std::remove_cvref_t<Self>); };

template <class T, class Self, class... Args>
struct std::coroutine_traits<Promise<T>, Self, Args...> {
    static_assert(OutlivesCoroutine<Self>, "A lambda cannot be a coroutine: make it a function");
    using promise_type = Promise<T>::promise_type;
};

template <class T>
struct Promise<T>::promise_type : CoroutineResult<T> {
    OwnerRef owner = nullptr;
    Keep<Counted> self;
    Failure failure;
    Place failed; ///< line 0 unless the coroutine has thrown

    promise_type() { ++PromiseState::livingCoroutines; }
    template <class Self, class... Args>
    explicit promise_type(Self& object, Args&&...)
        : promise_type() {
        using Plain = std::remove_cvref_t<Self>;
        if constexpr (std::is_base_of_v<Counted, Plain>)
            owner = const_cast<Plain*>(&object);
        else if constexpr (std::is_pointer_v<Plain>) {
            using Target = std::remove_cv_t<std::remove_pointer_t<Plain>>;
            if constexpr (std::is_base_of_v<Counted, Target>) owner = const_cast<Target*>(object);
        }
        self = static_cast<Counted*>(owner);
    }
    ~promise_type() {
        --PromiseState::livingCoroutines;
        if (this->state) this->state->Abandon(); // the coroutine is destroyed before its end
    }

    Promise get_return_object() { return Promise(this->state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        // Destroys the coroutine before its promise is settled, so that its parameters are released before
        // the waiting code goes on.
        struct Finish {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<promise_type> coroutine) noexcept {
                const auto state = std::move(coroutine.promise().state);
                const Place failed = coroutine.promise().failed;
                const auto status =
                    failed.line() ? PromiseState::Status::Rejected : PromiseState::Status::Resolved;
                Failure why = std::move(coroutine.promise().failure);
                const Keep<Counted> object = coroutine.promise().self;
                coroutine.destroy();
                state->SettleInWalk(status, std::move(why), failed);
            }
            void await_resume() noexcept {}
        };
        return Finish{};
    }
    void unhandled_exception(Place place = Place::current()) {
        failed = place;
        failure = Failure::Current();
    }
};

template <class T>
Promise<std::vector<T>> All(std::vector<Promise<T>> promises) {
    std::vector<Promise<>> endings;
    for (const auto& promise : promises) endings.push_back(promise.WithoutValue());
    co_await All(endings);
    std::vector<T> values;
    for (const auto& promise : promises) values.push_back(promise.Get());
    co_return values;
}
