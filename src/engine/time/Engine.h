#pragma once

/// Runs the program, one frame at a time. Needs no display.
///
/// The order within a frame: fixed steps (50 a second, also at time scale 0), input, component updates in
/// order of creation, every-frame streams, routines, tweens and delayed calls, interval streams, late
/// updates, layout, drawing, end-of-frame waits, and the removal of destroyed objects.
class Engine {
public:
    /// The phases of a frame to which other code can add steps by `RegisterStep`.
    enum class Phase { Input, Tweens, Layout, Draw, Count };
    using Step = void (*)();

    static void Frame();
    static void RunFrames(int count);
    static void RunSeconds(double seconds);

    /// Makes the program's main loop end.
    static void Quit();
    static bool Quitting();

    /// Ends a run of the game, so that another can follow: destroys all objects, streams and tweens, and
    /// resets the clocks.
    static void Reset();
};

/// Makes every frame call `step` in this phase. To register a step while the program starts, initialise a
/// static variable with the result:
///
///     static const bool KNOWN = RegisterStep(Engine::Phase::Tweens, &Run);
bool RegisterStep(Engine::Phase phase, Engine::Step step);
/// Makes `Engine::Reset` call `step`, for example to reset static variables.
bool RegisterReset(Engine::Step step);
