/*
 * Plays tweens from a pool of reusable nodes, which handles address by slot and age. `Tween::New`
 * takes a node and appends its slot to `underWay`. `TweenNode::Run` then adds the frame's time to
 * the nodes that are playing, has `Show` compute and write the value, and calls `Finish` once the
 * last run is over. `End` marks a node dead and makes its handles stale, but the slot is freed
 * later, by `Sweep`, so that a callback may kill its own tween. Linked lists with their heads in
 * `firstTies` lead from an object to the tweens that must die with it.
 */
#include "engine/time/Tween.h"

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/time/TweenNode.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace {
constexpr std::uint32_t BlockSize = 256;
/// In seconds; lets a tween end in the right frame, despite rounding errors.
constexpr double Tolerance = 1e-5;

/// The nodes of all tweens. They are never destroyed, not even at the program's end.
auto& blocks = *new std::vector<std::unique_ptr<TweenNode[]>>;
// Free slots, used as a stack: the slot released last is taken first.
std::vector<std::uint32_t> unused;
/// Slots that `TweenNode::Run` goes through, in the order in which the tweens were made.
std::vector<std::uint32_t> underWay;
// For each object with linked ties, the number of the first entry in its list. `Unlink` erases the
// key together with the last entry.
std::unordered_map<const Counted*, std::uint32_t> firstTies;
// How many calls of `Run` are in progress. Only the outermost one may sweep.
int updating = 0;

// With four ties per node, place 22 is entry 2 of slot 5.
TweenNode::Tie& TieAt(std::uint32_t place) {
    return TweenNode::At(place / TweenNode::MostTies).ties[place % TweenNode::MostTies];
}

/// Calls a tween's callback, or code that reads or writes the tween's value. If that throws, logs the error
/// and returns false.
template <class F>
bool Guarded(const TweenNode& node, const char* what, F&& action) {
    try {
        action();
        return true;
    } catch (...) {
        // `Unlink` leaves `object` set, so the owner's type can still be logged when the end
        // callback of a killed tween throws.
        const Counted* owner = node.ties[0].object;
        LogException(std::string(what) + (owner ? " of a " + TypeName(typeid(*owner)) : ""),
                     Failure::Current());
        return false;
    }
}

// Collects handles before it kills anything, because `Kill` unlinks entries from the very list
// that is walked here, and callbacks may kill further tweens. A handle whose tween is over by its
// turn does nothing.
void KillTied(Counted& object) {
    const auto first = firstTies.find(&object);
    if (first == firstTies.end()) return;
    std::vector<Tween> tied;
    for (std::uint32_t place = first->second; place != TweenNode::None; place = TieAt(place).next)
        tied.push_back(TweenNode::At(place / TweenNode::MostTies).Handle());
    std::reverse(tied.begin(), tied.end()); // the tween that was tied first is killed first
    for (const Tween& tween : tied) tween.Kill();
}

/// Frees the tweens that are over. Must not be called while tweens are updated, because the running callback
/// may belong to one of them.
void Sweep() {
    std::vector<std::uint32_t> over;
    std::erase_if(underWay, [&](std::uint32_t slot) {
        const TweenNode& node = TweenNode::At(slot);
        // A nested node leaves the list without being released, because it belongs to its
        // sequence.
        if (node.dead && !node.nested) over.push_back(slot);
        return node.dead || node.nested;
    });
    // The tweens are freed after the search, because the destructors of their callbacks may start new ones.
    for (const std::uint32_t slot : over) TweenNode::At(slot).Release();
}

// Drops the tweens in `underWay` without going through `End`, so their end callbacks aren't
// called. All are unlinked before the first is released, so an object that ends while callbacks
// are destroyed no longer finds them.
void Forget() {
    for (const std::uint32_t slot : underWay) {
        TweenNode& node = TweenNode::At(slot);
        node.Unlink();
        node.dead = true;
    }
    Sweep();
    if (!underWay.empty()) Forget(); // destructors of callbacks have started new tweens
}

// Exists for the side effects of its initializer, which hooks this code into the engine at program
// start. Because of `&&`, each step needs the one before it to return true.
const bool KNOWN = RegisterStep(Engine::Phase::Tweens, &TweenNode::Run) && RegisterReset(&Forget) &&
                   (Counted::onTiedEnded = &KillTied);
} // namespace

// --- Nodes ---

TweenNode::Extra::~Extra() = default;

// Slot 600 is node 88 of block 2. The slot isn't checked, so it must come from `Take`. References
// stay valid while `blocks` grows, because the vector moves only the pointers to the arrays.
TweenNode& TweenNode::At(std::uint32_t slot) {
    return blocks[slot / BlockSize][slot % BlockSize];
}

// Resets the plain settings. The channel, target, extra and ties were already cleared by
// `Release`, and `age` is deliberately carried on, so that handles to the node's former tween
// don't match the new one.
TweenNode& TweenNode::Take() {
    if (unused.empty()) {
        const auto first = static_cast<std::uint32_t>(blocks.size()) * BlockSize;
        blocks.push_back(std::make_unique<TweenNode[]>(BlockSize));
        // Pushed in descending order, so that the lowest slot is taken first.
        for (std::uint32_t i = BlockSize; i-- > 0;) {
            At(first + i).slot = first + i;
            unused.push_back(first + i);
        }
    }
    TweenNode& node = At(unused.back());
    unused.pop_back();
    node.time = node.duration = node.delay = 0;
    node.loops = 1;
    node.easing = Easing::OutQuad;
    node.onlyLane = -1;
    node.backAndForth = node.relative = node.startGiven = node.shortestTurn = false;
    node.orphaned = node.begun = node.unscaled = node.kept = node.done = node.nested = node.dead = false;
    node.completing = false;
    node.playing = true;
    return node;
}

// `drop` and the destructors in `extra` can run foreign code that starts tweens. The slot is
// therefore put back last, or such a tween could take this node while it is being cleared.
// `Unlink` must come before the ties lose their objects, which are its keys into `firstTies`.
void TweenNode::Release() {
    Unlink();
    if (channel && channel->drop) channel->drop(access);
    channel = nullptr;
    target = nullptr;
    dead = true;
    ++age;
    extra.reset();
    for (Tie& tie : ties) tie.object = nullptr;
    unused.push_back(slot);
}

Tween TweenNode::Handle() const {
    Tween tween;
    tween._slot = slot;
    tween._age = age;
    return tween;
}

// Puts the new entry at the front of the object's list. A null object adds nothing, and an object
// that is already linked isn't added twice. For an object that has already ended, the tween is
// marked as orphaned, and `Run` ends it instead of playing it.
void TweenNode::AddTie(Counted* object) {
    if (!object) return;
    if (!object->Exists()) orphaned = true;
    for (Tie& tie : ties) {
        if (tie.object.Get() == object && tie.linked) return;
        // An entry that was unlinked still holds its object, and so still takes up one of the four
        // places.
        if (tie.object) continue;
        const auto place = static_cast<std::uint32_t>(slot * MostTies + (&tie - ties));
        const auto [first, isNew] = firstTies.try_emplace(object, place);
        tie.object = object;
        tie.previous = None;
        tie.next = isNew ? None : first->second;
        tie.linked = true;
        if (!isNew) TieAt(first->second).previous = place;
        first->second = place;
        object->MarkTied();
        return;
    }
    LogWarning("A tween is tied to more objects than it can be");
}

// Takes each entry out of its object's list: a neighbour is joined to the other neighbour, or the
// head moves on, or the object's key goes with its only entry. A second call changes nothing,
// because `linked` is false by then.
void TweenNode::Unlink() {
    for (Tie& tie : ties) {
        if (!tie.linked) continue;
        tie.linked = false;
        if (tie.next != None) TieAt(tie.next).previous = tie.previous;
        if (tie.previous != None)
            TieAt(tie.previous).next = tie.next;
        else if (tie.next != None)
            firstTies[tie.object.Get()] = tie.next;
        else
            firstTies.erase(tie.object.Get());
    }
}

void TweenNode::Run() {
    const double scaled = Clock::DeltaTime(), unscaled = Clock::UnscaledDeltaTime();
    ++updating;
    // The count is fixed beforehand, so tweens started by callbacks wait for the next update. The
    // loop uses an index because those new tweens can make the vector reallocate.
    for (std::size_t i = 0, count = underWay.size(); i < count; ++i) {
        TweenNode& node = At(underWay[i]);
        if (node.dead || !node.playing || node.nested) continue;
        if (node.orphaned) {
            node.End();
            continue;
        }
        node.time += node.unscaled ? unscaled : scaled;
        if (node.Show()) node.Finish();
    }
    if (--updating == 0) Sweep();
}

// For a delay of 1, a duration of 2 and 3 loops, time 4.5 gives 3.5 seconds played and 1.75 runs,
// which is run 1 with a share of 0.75. Before the delay has passed, a tween that hasn't begun is
// left alone, while one that was rewound shows its start value.
bool TweenNode::Show() {
    const double played = time - delay;
    if (played < 0 && !begun) return false;
    if (!begun) Begin();
    const double length = duration * loops;
    double run = loops - 1;
    float share = 1;
    // An endless tween has a negative `length`, so it is compared by duration instead: it reaches
    // an end only if it has none.
    const bool atEnd = loops >= 0 ? played >= length - Tolerance : duration <= 0;
    if (!atEnd) {
        const double runs = std::max(played, 0.) / duration;
        run = std::floor(runs);
        share = static_cast<float>(runs - run);
    }
    // Odd runs go backwards. The share is turned round before easing, so the value retraces its
    // way exactly. With two loops the last run is run 1, and the tween ends at its start value.
    if (backAndForth && std::fmod(run, 2) == 1) share = 1 - share;
    if (extra && extra->sequence)
        extra->sequence->Show(*this, run, Eased(share));
    else
        Apply(Eased(share));
    if (!dead && extra && extra->step) Guarded(*this, "A tween's step", extra->step);
    // The step callback or a failed write may have ended the tween, and then `Finish` must not
    // follow.
    return atEnd && !dead;
}

// Runs once in a tween's life, as rewinding leaves `begun` set. Otherwise a replay would read a
// new start and add a relative target twice.
void TweenNode::Begin() {
    begun = true;
    if (!channel) return;
    if (!startGiven && channel->read)
        Guarded(*this, "The start of a tween", [&] { channel->read(access, from); });
    // From 350 to 10 the difference is -340, whose remainder is 20, so the target becomes 370.
    if (shortestTurn) to[0] = from[0] + std::remainder(to[0] - from[0], 360.f);
    if (relative)
        for (int i = 0; i < channel->lanes; ++i) to[i] += from[i];
}

float TweenNode::Eased(float share) const {
    return easing == Easing::Own ? extra->curve->At(share) : Easing::At(easing, share);
}

void TweenNode::Apply(float share) {
    if (!channel || orphaned) return;
    const bool fine = Guarded(*this, "A tween", [&] {
        float lanes[4];
        // The channel writes all lanes together, so the current values are read first and those of
        // the other lanes are written back as they are.
        if (onlyLane >= 0) channel->read(access, lanes);
        for (int i = 0; i < channel->lanes; ++i)
            if (onlyLane < 0 || onlyLane == i)
                lanes[i] = share == 1 ? to[i] : from[i] + (to[i] - from[i]) * share;
        channel->write(access, lanes);
    });
    // Ending the tween keeps a failing setter from logging an error in every frame. `dead` is
    // checked because the code may have killed the tween before it threw.
    if (!fine && !dead) End();
}

void TweenNode::Finish() {
    if (done) return;
    done = true;
    const std::uint32_t before = age;
    // Paused before the callback, so that a `Replay` in the callback isn't undone afterwards.
    if (kept || nested) playing = false;
    if (extra) {
        // The promise is taken out first: if the callback kills the tween, the promise must not be rejected.
        const Promise<> ending = std::exchange(extra->ending, nullptr);
        // Calls a copy, since the callback may replace itself through `OnComplete`.
        if (const TweenCallback complete = extra->complete) Guarded(*this, "A tween's completion", complete);
        if (ending) ending.ResolveOnce();
    }
    // A changed age means that the callback killed the tween, and a cleared `done` that it rewound
    // it. In neither case may the tween be ended here.
    if (age == before && done && !kept && !nested) End();
}

// Time goes back to 0, so a replay waits for the delay again. If the tween hasn't begun, its start
// may not be known yet, and the value isn't touched.
void TweenNode::ToStart() {
    playing = done = false;
    time = 0;
    if (dead || !begun) return;
    if (extra && extra->sequence)
        extra->sequence->ToStart();
    else
        Apply(Eased(0));
}

// The caller must make sure that the node isn't dead yet. The age changes before the callback
// runs, so a `Kill` through an old handle can't end the tween twice.
void TweenNode::End() {
    dead = true;
    ++age;
    Unlink();
    if (!extra) return;
    if (const TweenCallback end = extra->end) Guarded(*this, "A tween's end", end);
    if (extra->sequence)
        for (const SequencePart& part : extra->sequence->parts)
            if (part.tween && !part.tween->dead) part.tween->End();
    // `Finish` takes the promise out. So a promise that is still there waits for a completion that won't come
    // any more.
    if (const Promise<> ending = extra->ending) ending.RejectOnce();
}

// --- The handle ---

Tween Tween::New(OwnerRef owner, float seconds, const void* target) {
    TweenNode& node = TweenNode::Take();
    node.duration = seconds > 0 ? seconds : 0;
    node.target = target;
    node.AddTie(owner);
    underWay.push_back(node.slot);
    return node.Handle();
}

// Must follow the construction of the object in `access`, because `Release` destroys that object
// through the channel. Only the channel's address is stored, so it has to outlive the tween.
void Tween::SetChannel(const TweenChannel& channel) const {
    TweenNode& node = TweenNode::At(_slot);
    node.channel = &channel;
    node.startGiven = !channel.read;
}
// Like `FromLanes` and `ToLanes`, this doesn't check the age, so it is meant for a handle that was
// just made.
void* Tween::Access() const {
    return TweenNode::At(_slot).access;
}
float* Tween::FromLanes() const {
    return TweenNode::At(_slot).from;
}
float* Tween::ToLanes() const {
    return TweenNode::At(_slot).to;
}

void Tween::StartFrom(const float* lanes, int count) const {
    TweenNode* node = TweenNode::Of(*this);
    if (!node || !node->channel) return;
    if (count != node->channel->lanes) return LogError("A tween's start is of another kind than its end");
    std::copy_n(lanes, count, node->from);
    node->startGiven = true;
    // Without `read`, writing would already call the step function of a `Value` tween, so that
    // waits until the tween begins.
    if (node->channel->read) node->Apply(0);
}

namespace {
// Applies a change if the tween isn't over, and returns the same handle either way, so that
// settings can be chained.
template <class F>
Tween Change(const Tween& tween, F change) {
    if (TweenNode* node = TweenNode::Of(tween)) change(*node);
    return tween;
}
} // namespace

Tween Tween::Ease(Easing easing) const {
    return Change(*this, [&](TweenNode& node) {
        node.easing = easing.Way();
        if (easing.OwnCurve()) node.More().curve = easing.OwnCurve();
    });
}
Tween Tween::Delay(float seconds) const {
    return Change(*this, [&](TweenNode& node) { node.delay = seconds; });
}
Tween Tween::Relative() const {
    return Change(*this, [](TweenNode& node) { node.relative = true; });
}
Tween Tween::ShortestTurn() const {
    return Change(*this, [](TweenNode& node) { node.shortestTurn = true; });
}
Tween Tween::Only(int lane) const {
    return Change(*this, [&](TweenNode& node) {
        // Ignored without `read`, as `Apply` then couldn't find out the other lanes.
        if (node.channel && node.channel->read) node.onlyLane = static_cast<std::int8_t>(lane);
    });
}
Tween Tween::Loops(int count) const {
    // -5 becomes `Endless`, and 0 becomes 1.
    return Change(*this, [&](TweenNode& node) { node.loops = count < 0 ? Endless : std::max(count, 1); });
}
Tween Tween::BackAndForth(int count) const {
    return Change(Loops(count), [](TweenNode& node) { node.backAndForth = true; });
}
Tween Tween::Unscaled() const {
    return Change(*this, [](TweenNode& node) { node.unscaled = true; });
}
Tween Tween::KeepAfterEnd() const {
    return Change(*this, [](TweenNode& node) { node.kept = true; });
}
Tween Tween::Tie(OwnerRef object) const {
    return Change(*this, [&](TweenNode& node) { node.AddTie(object); });
}
Tween Tween::Untie() const {
    return Change(*this, [](TweenNode& node) { node.Unlink(); });
}
Tween Tween::Target(const void* target) const {
    return Change(*this, [&](TweenNode& node) { node.target = target; });
}

Tween Tween::SetOnStep(TweenCallback callback) const {
    return Change(*this, [&](TweenNode& node) { node.More().step = std::move(callback); });
}
Tween Tween::SetOnComplete(TweenCallback callback) const {
    return Change(*this, [&](TweenNode& node) { node.More().complete = std::move(callback); });
}
Tween Tween::SetOnEnd(TweenCallback callback) const {
    return Change(*this, [&](TweenNode& node) { node.More().end = std::move(callback); });
}
TweenCallback Tween::CompleteCallback() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->extra ? node->extra->complete : TweenCallback();
}
TweenCallback Tween::EndCallback() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->extra ? node->extra->end : TweenCallback();
}

// Callers share one promise while it is pending. After a kept tween has completed, the next call
// makes a new promise for its next completion.
Promise<> Tween::Ending() const {
    TweenNode* node = TweenNode::Of(*this);
    if (!node) return Promise<>::Rejected();
    Promise<>& ending = node->More().ending;
    if (!ending || !ending.IsPending()) ending = Promise<>::Pending();
    return ending;
}

void Tween::Pause() const {
    Change(*this, [](TweenNode& node) { node.playing = false; });
}
void Tween::Play() const {
    // A completed tween stays paused until `Rewind` clears `done`.
    Change(*this, [](TweenNode& node) { node.playing = !node.done; });
}
void Tween::Rewind() const {
    Change(*this, [](TweenNode& node) { node.ToStart(); });
}
void Tween::Replay() const {
    Rewind();
    Play();
}
// Works on a paused tween too. With a delay of 1, a duration of 2 and 3 loops it jumps to time 7,
// showing nothing in between. `completing` stops the recursion when the step callback calls
// `Complete` again.
void Tween::Complete() const {
    Change(*this, [](TweenNode& node) {
        if (node.orphaned) return node.End();
        if (node.loops < 0 || node.done || std::exchange(node.completing, true)) return;
        node.time = node.Length();
        const bool atEnd = node.Show();
        node.completing = false;
        if (atEnd) node.Finish();
    });
}
void Tween::Kill() const {
    Change(*this, [](TweenNode& node) { node.End(); });
}
// Searches the blocks rather than `underWay`, which lacks nested tweens, so its cost grows with
// the size of the pool. Killing waits until the search is over, because callbacks may start tweens
// and add a block.
void Tween::KillAll(const void* target) {
    if (!target) return;
    std::vector<Tween> found;
    for (const auto& block : blocks)
        for (std::uint32_t i = 0; i < BlockSize; ++i)
            if (const TweenNode& node = block[i]; !node.dead && node.target == target)
                found.push_back(node.Handle());
    for (const Tween& tween : found) tween.Kill();
}

bool Tween::Active() const {
    return TweenNode::Of(*this);
}
bool Tween::Playing() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node && node->playing;
}
float Tween::Elapsed() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node ? static_cast<float>(
                      std::clamp(node->time - node->delay, 0., node->duration * std::abs(node->loops)))
                : 0;
}
float Tween::Duration() const {
    const TweenNode* node = TweenNode::Of(*this);
    return node ? static_cast<float>(node->duration) : 0;
}
