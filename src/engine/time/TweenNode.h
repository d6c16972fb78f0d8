#pragma once

#include "engine/time/Tween.h"

#include <vector>

struct SequenceParts;

/// What is behind a Tween's handle. Nodes lie in blocks that never move and are used again; what the update
/// touches comes first, what few tweens have is behind `extra`.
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
    /// A link in the list of all tweens that end with one object.
    struct Tie {
        Keep<Counted> object;
        std::uint32_t next = None; ///< slot * MostTies + index of the tie
        std::uint32_t previous = None;
        bool linked = false;
    };

    const TweenChannel* channel = nullptr;
    alignas(void*) std::byte access[Tween::RoomInside];
    float from[4];
    float to[4];
    double time; ///< since it was made, delay included
    double duration;
    float delay;
    std::int32_t loops;
    Easing::Name easing;
    std::int8_t onlyLane;
    bool backAndForth, relative, startGiven, shortestTurn;
    bool begun, playing, unscaled, kept;
    bool orphaned;    ///< made for an object that was gone already
    bool completing;  ///< it jumps to its end, and its own step may ask for that again
    bool done;        ///< its completion was told, and nothing was rewound since
    bool nested;      ///< a sequence plays it
    bool dead = true; ///< waits to be used again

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
    static void Run(); ///< one update of them all

    Tween Handle() const;
    Extra& More() {
        if (!extra) extra = std::make_unique<Extra>();
        return *extra;
    }
    /// Delay and all runs; endless ones count once.
    double Length() const { return delay + duration * (loops < 0 ? 1 : loops); }

    void AddTie(Counted* object);
    void Unlink();
    /// Shows the state at `time`; true when that is the end.
    bool Show();
    /// What the end of its time brings: callbacks, and the end of the node unless it is kept.
    void Finish();
    void End();
    /// Back to the start, without any callback.
    void ToStart();
    void Release();

    void Apply(float share);

private:
    void Begin();
    float Eased(float share) const;
};

/// A tween or a call at a time of a sequence.
struct SequencePart {
    double at;
    TweenNode* tween;
    TweenCallback call;
    bool called = false;
};

struct SequenceParts {
    std::vector<SequencePart> parts; ///< by time; equal ones as they were added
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
