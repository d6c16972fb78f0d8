/*
 * Keeps the parts of a sequence sorted by start time and plays them by moving a position along
 * that time line. Show turns a run number and an eased progress into a position, MoveTo picks the
 * parts that the move concerns, and Go sets a tween's time or makes a call. The building methods
 * fill the list, and `lastAppended` carries a start time from Append or AppendPause to a later
 * Join.
 */
#include "engine/time/TweenSequence.h"

#include "engine/core/Log.h"
#include "engine/time/TweenNode.h"

#include <algorithm>

namespace {
void Insert(TweenNode& sequence, SequencePart part, double length) {
    SequenceParts& all = *sequence.extra->sequence;
    sequence.duration = std::max(sequence.duration, part.at + length);
    // Finds the place behind parts with the same start, so these keep the order in which they were
    // added. MoveTo relies on the sorting.
    const auto after = std::upper_bound(all.parts.begin(), all.parts.end(), part.at,
                                        [](double at, const SequencePart& p) { return at < p.at; });
    all.parts.insert(after, std::move(part));
}

/// True if `whole` is this tween, or a sequence that contains the tween, directly or within another sequence.
bool Holds(const TweenNode& whole, const TweenNode& tween) {
    if (&whole == &tween) return true;
    return whole.extra && whole.extra->sequence &&
           std::ranges::any_of(whole.extra->sequence->parts, [&](const SequencePart& part) {
               return part.tween && Holds(*part.tween, tween);
           });
}
} // namespace

SequenceParts::~SequenceParts() {
    for (const SequencePart& part : parts)
        if (part.tween) part.tween->Release();
}

void SequenceParts::Show(const TweenNode& sequence, double newRun, float eased) {
    if (newRun != run) {
        // Plays the current run to its end. Runs between it and the new one are skipped.
        const bool wasBackwards = sequence.backAndForth && static_cast<long>(run) % 2;
        // With `backAndForth`, odd runs go backwards and so end at 0.
        MoveTo(sequence, wasBackwards ? 0 : sequence.duration);
        if (sequence.dead) return;
        if (sequence.backAndForth)
            ResetCalls();
        else
            ToStart();
        // Has to follow ToStart, which sets `run` to 0.
        run = newRun;
    }
    if (!sequence.dead) MoveTo(sequence, eased * sequence.duration);
}

void SequenceParts::ResetCalls() {
    for (SequencePart& part : parts) {
        part.called = false;
        if (part.tween && part.tween->extra && part.tween->extra->sequence)
            part.tween->extra->sequence->ResetCalls();
    }
}

void SequenceParts::ToStart() {
    ResetCalls();
    position = run = 0;
    for (std::size_t i = parts.size(); i-- > 0;)
        if (parts[i].tween) parts[i].tween->ToStart();
}

// Going forward visits earlier parts again, and Go skips those with nothing left to do. Going
// back, a call counts only between the two positions: from 3 to 1, a call at 2 is reached, but one
// at 0.5 isn't.
void SequenceParts::MoveTo(const TweenNode& sequence, double to) {
    const double from = std::exchange(position, to);
    if (to >= from) {
        for (std::size_t i = 0; i < parts.size() && parts[i].at <= to && !sequence.dead; ++i)
            Go(parts[i], to);
    } else {
        for (std::size_t i = parts.size(); i-- > 0 && !sequence.dead;)
            if (parts[i].tween ? parts[i].tween->begun : parts[i].at >= to && parts[i].at <= from)
                Go(parts[i], to);
    }
}

void SequenceParts::Go(SequencePart& part, double to) {
    if (!part.tween) {
        // Marked before the call is made, so a call that throws isn't repeated in the same run.
        if (std::exchange(part.called, true)) return;
        try {
            // Runs a copy, which stays valid if the callback changes the list of parts.
            TweenCallback(part.call)();
        } catch (...) {
            LogException("A sequence's call", Failure::Current());
        }
        return;
    }
    TweenNode& tween = *part.tween;
    // At position 3, a tween that starts at 1 with length 1.5 gets clamp(2, 0, 1.5) = 1.5, its
    // end.
    const double time = std::clamp(to - part.at, 0., tween.Length());
    if (tween.orphaned) tween.End();
    // A tween that hasn't begun is shown even if its time is already right, as at time 0.
    if (tween.dead || (tween.begun && tween.time == time)) return;
    tween.time = time;
    if (time < tween.Length()) tween.done = false;
    if (tween.Show()) tween.Finish();
}

TweenSequence::TweenSequence(OwnerRef owner)
    : Tween(New(owner, 0, static_cast<Counted*>(owner))) {
    TweenNode& node = *TweenNode::Of(*this);
    node.easing = Easing::Linear;
    node.More().sequence = std::make_unique<SequenceParts>();
}

TweenSequence& TweenSequence::Append(Tween tween) {
    // Notes the old end before Join adds the tween there. After Append of 1 s and Join of 2 s,
    // both start at 0, and the next Append starts at 2.
    if (TweenNode* node = TweenNode::Of(*this)) node->extra->sequence->lastAppended = node->duration;
    return Join(tween);
}

TweenSequence& TweenSequence::Join(Tween tween) {
    const TweenNode* node = TweenNode::Of(*this);
    return node ? Put(node->extra->sequence->lastAppended, tween) : *this;
}

TweenSequence& TweenSequence::Put(double at, Tween tween) {
    TweenNode* node = TweenNode::Of(*this);
    TweenNode* part = TweenNode::Of(tween);
    // A tween can be in one sequence only. Holds prevents a cycle, in which its own recursion
    // would never end.
    if (!node || !part || part->nested || Holds(*part, *node)) return *this;
    part->nested = true;
    if (part->loops < 0) part->loops = 1; // a sequence plays an endless tween once
    ::Insert(*node, {at, part, {}}, part->Length());
    return *this;
}

TweenSequence& TweenSequence::AppendPause(float seconds) {
    if (TweenNode* node = TweenNode::Of(*this)) {
        node->extra->sequence->lastAppended = node->duration;
        node->duration += std::max(seconds, 0.f);
    }
    return *this;
}

TweenSequence& TweenSequence::AddCall(float at, TweenCallback callback) {
    // A call has length 0, but one placed after the end still lengthens the sequence up to its
    // time.
    if (TweenNode* node = TweenNode::Of(*this)) ::Insert(*node, {at, nullptr, std::move(callback)}, 0);
    return *this;
}
