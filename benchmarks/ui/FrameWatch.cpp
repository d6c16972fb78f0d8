/*
 * Plays moments and times their frames one by one. The constructor of Laps plays the moment, while
 * a step in the engine's draw phase ends a lap on the object that the static `running` points to.
 * Measure plays a moment up to four times from a cleared state and keeps the best time of each
 * frame; Show plays it once over whatever is loaded. The pointer and the menu callback are shared,
 * so one Laps is timed at a time.
 */
#include "FrameWatch.h"

#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/anim/Animation.h"
#include "engine/data/Template.h"
#include "engine/draw/Font.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/windows/WindowsController.h"

#include <chrono>

namespace {
using Stopwatch = std::chrono::steady_clock; // the game's own clocks move with its frames

constexpr int MostRuns = 4;
/// Of the levels that some moments play on the way to their window, so that it doesn't take minutes.
constexpr int DrawsOneFrameIn = 30;

struct Lap {
    double milliseconds;
    // Set for the first lap, the first one after the set-up, and whenever the current window
    // differs from that of the lap before.
    bool isFirst;
};

/// The frames of one run.
class Laps {
public:
    Laps(const std::string& moment, double seconds) {
        // The static makes the registration happen once, however many Laps are made; the step does
        // nothing while `running` is null.
        [[maybe_unused]] static const bool known = RegisterStep(Engine::Phase::Draw, [] {
            if (running) running->EndLap();
        });
        // A moment that passes through the menu is timed from there. The six frames draw the menu
        // before Begin, so its own first frames don't count.
        PlayerMoment::WhenInMenu = [this] {
            Renderer::SetOn(true);
            Engine::RunFrames(6);
            Begin();
        };
        Moment::Start(moment);
        // Without a stop in the menu the laps start only now, and the set-up isn't timed.
        if (!running) Begin();
        _isOnTheWay = false;
        _isNew = true;
        Renderer::SetOn(true);
        Engine::RunSeconds(seconds);
    }

    // The step and the callback would otherwise go on using an object that is gone.
    ~Laps() {
        running = nullptr;
        PlayerMoment::WhenInMenu = nullptr;
    }

    std::vector<Lap> all;

private:
    void Begin() {
        running = this;
        _start = Stopwatch::now();
    }

    void EndLap() {
        const std::chrono::duration<double, std::milli> time = Stopwatch::now() - _start;
        AbstractWindow* window = Game::Windows ? Game::Windows->CurrentScreen.Get().Get() : nullptr;
        // Frames of a level played on the way, with no window open, aren't stored.
        const bool isPassedOver = _isOnTheWay && Game::PlayField && !window;
        if (!isPassedOver) {
            const bool wasDrawn = Renderer::On();
            // With drawing switched off by the frame before, this one is drawn here, and its lap
            // includes that.
            if (!wasDrawn) Renderer::DrawNow();
            const std::chrono::duration<double, std::milli> withDrawing = Stopwatch::now() - _start;
            all.push_back({wasDrawn ? time.count() : withDrawing.count(), _isNew || window != _window.Get()});
        }
        // The counter rises only for frames passed over: after the 30th, drawing is on for one
        // frame, then off again.
        Renderer::SetOn(!isPassedOver || ++_passedOver % DrawsOneFrameIn == 0);
        _window = window;
        _isNew = false;
        // Restarted last, so that the bookkeeping above isn't charged to the next frame.
        _start = Stopwatch::now();
    }

    static inline Laps* running = nullptr;
    Stopwatch::time_point _start;
    Ref<AbstractWindow> _window;
    bool _isOnTheWay = true; ///< the moment is still being set up
    bool _isNew = true;
    int _passedOver = 0;
};

void EndMoment() {
    Renderer::SetOn(false);
    PlayerMoment::End();
    Engine::Reset();
}
} // namespace

void FrameWatch::ForgetAll() {
    // The moment goes first, so that its objects no longer hold what is to be freed.
    EndMoment();
    Template::ForgetAll();
    Animation::FreeUnused();
    Picture::FreeUnused();
    Font::DropAll();
}

FrameWatch::Slowest FrameWatch::Measure(const std::string& moment, double seconds) {
    std::vector<Lap> best;
    for (int run = 1;; ++run) {
        ForgetAll();
        const Laps laps(moment, seconds);
        // Takes over the first run whole. Runs with unequal numbers of frames can't be matched one
        // to one, so the newest then replaces what was kept.
        if (best.size() != laps.all.size()) best = laps.all;
        Slowest slowest;
        for (std::size_t i = 0; i < best.size(); ++i) {
            // A frame that took 40 ms and then 30 ms counts as 30, which is within the 33 for a
            // first one.
            best[i].milliseconds = std::min(best[i].milliseconds, laps.all[i].milliseconds);
            double& kind = best[i].isFirst ? slowest.first : slowest.later;
            kind = std::max(kind, best[i].milliseconds);
        }
        if (run == MostRuns || (slowest.first <= Budget.first && slowest.later <= Budget.later))
            return slowest;
    }
}

void FrameWatch::Show(const std::string& moment, double seconds) {
    EndMoment();
    // The laps are dropped on return, so frames that the caller runs afterwards aren't timed.
    const Laps laps(moment, seconds);
}
