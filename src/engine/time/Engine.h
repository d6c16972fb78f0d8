#pragma once

/// One frame of the whole world. The window's loop, tests, the bot and the benchmarks all call Frame; only
/// who calls it, and whether anything is drawn, differ.
///
/// Within a frame: fixed steps (50 a second, also at time scale 0; work from other threads is done there),
/// input, updates in order of creation, every-frame streams, routines, tweens and delayed calls, interval
/// streams, late updates, layout, drawing, end-of-frame waits, and the end of what was destroyed.
class Engine {
public:
    /// The steps of a frame that other folders take part in.
    enum class Phase { Input, Tweens, Layout, Draw, Count };
    using Step = void (*)();

    static void Frame();
    static void RunFrames(int count);
    static void RunSeconds(double seconds);

    /// Asks the loop to end after this frame.
    static void Quit();
    static bool Quitting();

    /// Ends every object, stream, tween and pending promise, and sets the clocks back: the end of the
    /// program, and the beginning of each test.
    static void Reset();
};

/// From now on the step is a part of each frame:
///     static const bool KNOWN = RegisterStep(Engine::Phase::Tweens, &Run);
bool RegisterStep(Engine::Phase phase, Engine::Step step);
/// The same for Reset: the step forgets what its folder keeps between frames.
bool RegisterReset(Engine::Step step);
