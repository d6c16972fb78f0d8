#include "Budget.h"
#include "devtools/hand/Hand.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Regex.h"
#include "engine/draw/Renderer.h"
#include "engine/sound/SoundDevice.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "ui/FrameWatch.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

#include <fstream>

// What the process holds at most, with sound and drawn at 720 x 1280. The second goes on where the first has
// ended.

namespace {
constexpr double MostMegabytes = 200;
/// Comes once: the log reaches its full length, and levels that were played stay read. That is some 3 MB, and
/// the heap's holes differ from run to run.
constexpr double MostMegabytesOfPlay = 6;
double afterEveryWindow = MostMegabytes;

void ForgetPeak() {
    std::ofstream("/proc/self/clear_refs") << 5;
}

/// The process's peak since it was forgotten, whatever was given back since.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "VmHWM:" && status >> word) return std::stod(word) / 1024;
    return 0;
}

/// Each window's first moment, every place, and what boards show. Templates, pictures, letters and sounds
/// stay from one to the next.
void MemoryAfterEveryWindow(benchmark::State& state) {
    SoundDevice::Open();
    for (auto _ : state) {
        const Regex wanted("^(Windows|Places|Board|Chips|Level)/");
        std::string last;
        for (const std::string& name : Moment::Names()) {
            const std::string subject = name.substr(0, name.find('/', name.find('/') + 1));
            if (!wanted.Matches(name) || subject == last) continue;
            last = subject;
            FrameWatch::Show(name, name.starts_with("Windows/") ? 0.7 : 2.5);
        }
    }
    Budget::Megabytes(state, MostMegabytes, PeakMegabytes());
    afterEveryWindow = std::min(PeakMegabytes(), MostMegabytes);
}
BENCHMARK(MemoryAfterEveryWindow)->Iterations(1);

/// Level after level, with all that comes between them: that must add next to nothing to what the windows
/// took. Two frames a second are drawn.
void MemoryInAnHourOfPlay(benchmark::State& state) {
    static bool isPlaying = false;
    [[maybe_unused]] static const bool known = RegisterStep(Engine::Phase::Layout, [] {
        static int frame = 0;
        if (isPlaying) Renderer::SetOn(++frame % 30 == 0);
    });
    Renderer::SetOn(false);
    PlayerMoment::AtLevel(2);
    isPlaying = true;
    ForgetPeak();
    for (auto _ : state)
        for (const double end = Clock::UnscaledTime() + 3600; Clock::UnscaledTime() < end;) {
            Hand::PlayLevel();
            Game::HUD->Content->MenuPanel->SelectTab(MenuSlider::TAB_MAIN); // a tutorial may have led away
            ++state.counters["levels"].value;
        }
    isPlaying = false;
    Renderer::SetOn(false);
    PlayerMoment::End();
    SoundDevice::Close();
    Budget::Megabytes(state, afterEveryWindow + MostMegabytesOfPlay, PeakMegabytes());
}
BENCHMARK(MemoryInAnHourOfPlay)->Iterations(1);
} // namespace
