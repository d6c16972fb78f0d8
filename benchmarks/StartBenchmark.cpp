#include "Budget.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <string>

// The whole program as players start it, beside this one in the same build folder.

namespace {
/// Runs the game for so many frames; what it prints is read line by line.
class Program {
public:
    explicit Program(int frames) {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "spoonful";
        // In its window, where there is a desktop: that costs, too.
        const std::string command = "env -u SDL_VIDEODRIVER " + program.string() + " --frames ";
        _output = popen((command + std::to_string(frames)).c_str(), "r");
    }
    ~Program() {
        if (_output) pclose(_output);
    }
    Program(const Program&) = delete;

    std::string ReadLine() const {
        char line[200];
        return _output && std::fgets(line, sizeof line, _output) ? line : "";
    }

private:
    std::FILE* _output;
};
} // namespace

/// A player who sees nothing yet notices half a second.
static void StartToFirstFrame(benchmark::State& state) {
    Budget::Milliseconds(state, 500);
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        const Program game(1);
        if (game.ReadLine().empty()) return state.SkipWithError("the game does not start");
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
BENCHMARK(StartToFirstFrame)->Unit(benchmark::kMillisecond)->UseManualTime();

static void IdleMemory(benchmark::State& state) {
    int megabytes = 0;
    for (auto _ : state) {
        const Program game(100);
        game.ReadLine();
        if (std::sscanf(game.ReadLine().c_str(), "%*d frames are drawn, with %d", &megabytes) != 1)
            return state.SkipWithError("the game does not tell its memory");
    }
    Budget::Megabytes(state, 120, megabytes);
}
BENCHMARK(IdleMemory)->UseRealTime();
