#pragma once

/// Runs the program, one frame at a time. The window's loop, the tests, the bot and the benchmarks all call
/// `Frame`; a display is optional.
///
/// A frame consists of: fixed steps (50 a second, also at time scale 0; they also run the work that other
/// threads have queued), input, updates in order of creation, every-frame streams, routines, tweens and
/// delayed calls, interval streams, late updates, layout, drawing, end-of-frame waits, and the removal of
/// destroyed objects.
class Engine {
public:
    /// The phases of a frame to which other folders can add steps by `RegisterStep`.
    enum class Phase { Input, Tweens, Layout, Draw, Count };
    using Step = void (*)();

    static void Frame();
    static void RunFrames(int count);
    static void RunSeconds(double seconds);

    /// Makes the program's main loop end.
    static void Quit();
    static bool Quitting();

    /// Destroys all objects, streams and tweens, and everything that waits for a promise, and sets the clocks
    /// back to 0. Called at the end of the program, and by tests and tools between two runs of the game.
    static void Reset();
};

/// Makes every frame call `step` in this phase. Called while the program starts:
///
///     static const bool KNOWN = RegisterStep(Engine::Phase::Tweens, &Run);
bool RegisterStep(Engine::Phase phase, Engine::Step step);
/// Makes `Engine::Reset` call `step`, which has to reset the static variables of its source file.
bool RegisterReset(Engine::Step step);
