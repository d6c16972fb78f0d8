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

/// The untyped half of a promise: its state and who waits for it.
///
/// Settling runs every handler before the settling call returns, in the order attached and depth first: what
/// a handler settles in turn runs its own handlers before the next one. Chains are walked with a list, not by
/// recursion, so that a chain of any length uses the same stack.
///
/// A pending promise owns its handlers, and they own what waits for them (derived promises, coroutines). So a
/// promise that is dropped unsettled takes its whole chain with it. An abandoned one does so at once, even
/// while somebody holds it or a later link: coroutines that wait for it unwind, and release their locks.
///
/// An error that nobody hears of is reported at the end of the frame in which the promise's last holder has
/// gone: until then, the holder may still ask for it.
class PromiseState : public std::enable_shared_from_this<PromiseState> {
public:
    enum class Status : std::uint8_t { Pending, Resolved, Rejected };
    struct Handler {
        virtual ~Handler() = default;
        virtual void Run(PromiseState& settled) = 0;
        /// Does it answer for a failure, or pass it on to somebody?
        virtual bool Hears() const { return true; }

        std::source_location waitsAt;    ///< the line of the `co_await` or `Then`, if it has one
        const Counted* keeps = nullptr;  ///< whose memory it holds
        PromiseState* leadsTo = nullptr; ///< what only it can settle
    };

    virtual ~PromiseState();
    Failure failure;
    Status status = Status::Pending;
    bool isHeard = false; ///< somebody has asked how it ended

    void Attach(std::unique_ptr<Handler> handler);
    /// Marks the state settled and runs its handlers before returning. A failure names the place it comes
    /// from.
    void Settle(Status newStatus, Failure why = {}, std::source_location place = {});
    /// The same for a state that a handler or a coroutine of a running walk settles: joins that walk.
    void SettleInWalk(Status newStatus, Failure why = {}, std::source_location place = {});

    /// It will never be settled: drops its handlers, and those that come later.
    void Abandon();
    bool IsAbandoned() const { return _abandoned; }

    /// A handler that keeps an object waits for a promise that is a member of that object: a ring, which
    /// OpenRings breaks when the object has ended and nothing else holds either of them.
    void NoteRing(Counted* owner, const void* member, const PromiseState* (*stateOf)(const void* member));
    static void OpenRings();

    /// For tests that look for leaks.
    static inline int livingCoroutines = 0;
    /// In words, with the line of each `co_await` and `Then` that waits now: no debugger shows them.
    static std::string WhereFlowsWait();

    /// Drops the handlers of everything still pending: at the program's end, so that nothing keeps anything.
    static void DropAllPending();
    /// No chain goes on until `DropAllPending`, which must follow within the frame. What is destroyed at the
    /// end settles its promises, and whoever waited for them would find the game half gone.
    static void HaltAll();

    /// Tells the listener of each error that nobody can hear of any more; at the end, also of those that
    /// somebody still holds.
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

/// Hears of errors that nobody handled, with the place each comes from and the one where it was left. Without
/// a listener they are logged.
void SetUnhandledRejectionListener(std::function<void(const Failure&, const std::string& place)> listener);

/// A value or an ending that comes later. A default-made one is "no promise" and tests false; Pending() makes
/// one to settle. Copies share one state.
///
/// Promises can be awaited in coroutines that return a Promise; a member coroutine keeps its own object. A
/// rejection is thrown there: as its error, or as Rejection when there is none.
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
    /// All that are resolved without a value are one and the same.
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
    /// Pending, and not abandoned: the flow behind it still runs.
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

    /// Settling a settled promise is an error (std::logic_error); the Once forms then do nothing.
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
    /// Without an error it is a plain "no", which nobody has to hear.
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

    /// For a wait that can no longer end; see PromiseState. Nothing happens to a settled one.
    void Abandon() const {
        if (_state) _state->Abandon();
    }

    /// Runs onValue when resolved; its result (nothing, a value, or a promise that is awaited) is the new
    /// promise's. A rejection is passed on. The owner stays in memory until then.
    template <class F>
        requires(!std::is_base_of_v<Failure, std::remove_cvref_t<F>>)
    auto Then(OwnerRef owner, F&& onValue, Place place = Place::current()) const {
        return Chain<typename HandlerResult<F, T>::type>(owner, std::forward<F>(onValue), nullptr, place);
    }
    template <Captureless F>
    auto Then(F&& onValue, Place place = Place::current()) const {
        return Then(OwnerRef(nullptr), std::forward<F>(onValue), place);
    }
    /// With both ways handled; onError(const Failure&) gives the same kind of result.
    template <class F, class G>
        requires(!std::is_same_v<std::remove_cvref_t<G>, std::source_location>)
    auto Then(OwnerRef owner, F&& onValue, G&& onError, Place place = Place::current()) const {
        return Chain<typename HandlerResult<F, T>::type>(owner, std::forward<F>(onValue),
                                                         std::forward<G>(onError), place);
    }

    /// Runs onError(const Failure&) when rejected; the chain goes on resolved, with the handler's value if it
    /// gives one of this type, or without a value.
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

    /// Runs either way; the chain goes on resolved. It only cleans up: an error is reported all the same,
    /// unless somebody else hears of it.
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

    /// Goes on resolved either way. Like Finally, it hides no error.
    Promise<> EitherWay(Place place = Place::current()) const {
        return Chain<void, false>(nullptr, [](const auto&...) {}, [](const Failure&) {}, place);
    }

    /// The same ending without the value.
    Promise<> WithoutValue(Place place = Place::current()) const {
        if constexpr (std::is_void_v<T>)
            return *this;
        else
            return Then([](const T&) {}, place);
    }

    /// To be called before a handler that keeps this owner is attached.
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

/// Settles `target` as `source` was or will be.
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

/// One step of a chain.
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

/// Waits for all of them, in any order. Empty: resolved. One rejection rejects it, at once.
Promise<> All(const std::vector<Promise<>>& promises);
template <class T>
Promise<std::vector<T>> All(std::vector<Promise<T>> promises);
/// Waits until each has ended in some way; always resolves.
Promise<> AllSettled(const std::vector<Promise<>>& promises);
/// Ends as the first of them does.
Promise<> Race(const std::vector<Promise<>>& promises);
/// Starts each when the one before has resolved; a rejection ends it.
Promise<> Sequence(std::vector<std::function<Promise<>()>> makers);

// --- Coroutines ---

/// What a suspended coroutine leaves with the promise it waits for. Dropped unrun, it takes the coroutine
/// along.
struct ResumeHandler : PromiseState::Handler {
    std::coroutine_handle<> coroutine;
    explicit ResumeHandler(std::coroutine_handle<> c)
        : coroutine(c) {}
    ~ResumeHandler() override {
        if (coroutine) coroutine.destroy();
    }
    void Run(PromiseState&) override { std::exchange(coroutine, nullptr).resume(); }
};

/// A coroutine must not hold the promise that it waits for, or the two would keep each other for ever when
/// nobody settles the promise. So the awaiter lets go of the promise, and gets it back with the answer.
template <class T>
struct PromiseAwaiter {
    Promise<T> promise;
    const Promise<T>* variable = nullptr; ///< where it is kept, if anywhere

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

/// The only one who can settle a promise, such as the callback of a timer. When its last copy goes and the
/// promise is still pending, that is abandoned.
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

/// A lambda dies before the coroutine made by it ends, and its captures with it. Inside its own body its type
/// is still incomplete, unless it has `auto` parameters: those go unnoticed.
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
    Place failed; ///< where the function begins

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
        if (this->state) this->state->Abandon(); // it was dropped before its end
    }

    Promise get_return_object() { return Promise(this->state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        // The frame goes first, then whoever waits is told: nothing of the coroutine is alive in their steps.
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
