#pragma once

#include "engine/time/Tween.h"

#include <vector>

struct SequenceParts;

/// The state of one tween; a `Tween` is a handle to it. Nodes are reused and never move in memory. Most of
/// what an update needs comes first, and `extra` is only allocated for tweens that need it.
struct TweenNode {
    static constexpr std::uint32_t None = std::numeric_limits<std::uint32_t>::max();
    static constexpr int MostTies = 4;

    struct Extra {
        TweenCallback step, complete, end;
        Promise<> ending;
        std::shared_ptr<const Curve> curve;
        std::unique_ptr<SequenceParts> sequence;
        ~Extra();
    };
    /// An entry in the linked list of all tweens that are killed when `object` ends.
    struct Tie {
        Keep<Counted> object;
        std::uint32_t next = None; ///< number of the next entry: slot * MostTies + index in `ties`
        std::uint32_t previous = None;
        bool linked = false;
    };

    const TweenChannel* channel = nullptr;
    alignas(void*) std::byte access[Tween::RoomInside];
    float from[4];
    float to[4];
    double time; ///< seconds from the beginning of the tween, including the delay
    double duration;
    float delay;
    std::int32_t loops;
    Easing::Name easing;
    std::int8_t onlyLane;
    bool backAndForth, relative, startGiven, shortestTurn;
    bool begun, playing, unscaled, kept;
    bool orphaned;    ///< the tween was tied to an object that had already ended
    bool completing;  ///< Complete() is running; a callback that calls it again changes nothing
    bool done;        ///< has completed, and wasn't rewound afterwards
    bool nested;      ///< belongs to a sequence, which plays it
    bool dead = true; ///< the tween is over, or the node isn't in use

    std::uint32_t age = 0;
    std::uint32_t slot;
    const void* target = nullptr;
    std::unique_ptr<Extra> extra;
    Tie ties[MostTies];

    static TweenNode& At(std::uint32_t slot);
    static TweenNode* Of(const Tween& tween) {
        TweenNode* node = tween._slot == None ? nullptr : &At(tween._slot);
        return node && node->age == tween._age && !node->dead ? node : nullptr;
    }
    static TweenNode& Take();
    static void Run(); ///< updates all running tweens

    Tween Handle() const;
    Extra& More() {
        if (!extra) extra = std::make_unique<Extra>();
        return *extra;
    }
    /// Seconds from the start to the end: the delay and all runs. An endless tween counts as one run.
    double Length() const { return delay + duration * (loops < 0 ? 1 : loops); }

    void AddTie(Counted* object);
    void Unlink();
    /// Sets the value to what it is at `time`. True if that is the end of the tween.
    bool Show();
    /// Calls the completion callback. Then ends the tween, unless it can be played again.
    void Finish();
    void End();
    /// Pauses the tween and sets the value back to its start.
    void ToStart();
    void Release();

    void Apply(float share);

private:
    void Begin();
    float Eased(float share) const;
};

/// A tween or a callback that begins `at` seconds after the start of its sequence.
struct SequencePart {
    double at;
    TweenNode* tween;
    TweenCallback call;
    bool called = false;
};

struct SequenceParts {
    /// Sorted by start time. Parts that start at the same time stay in the order in which they were added.
    std::vector<SequencePart> parts;
    double lastAppended = 0;
    double position = 0;
    double run = 0;

    ~SequenceParts();
    void Show(const TweenNode& sequence, double run, float eased);
    void ToStart();

private:
    void ResetCalls();
    void MoveTo(const TweenNode& sequence, double position);
    void Go(SequencePart& part, double position);
};
