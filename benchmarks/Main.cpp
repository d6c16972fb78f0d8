#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Engine.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <fstream>
#include <map>
#include <string>

namespace {
/// What a measured thing may take at most, in milliseconds, or megabytes of memory; those without a budget
/// are only watched.
const std::map<std::string, double> budgets{
    {"FramesOfAFullBoard/screen, percent:100", 16},
    {"FramesOfAFullBoard/screen, percent:150", 16},
    {"FramesOfAFullBoard/screen, percent:200", 16},
    {"FramesOfAFullBoard/screen, percent:0", 1},
    {"OpensAWindowForTheFirstTime", 5},
    {"OpensAWindowAgain", 0.3},
    {"RunsTenThousandTweens", 1},
    {"FrameOfScrollingAThousandLines", 8},
    {"FrameOfScrollingTenThousandPlayers", 8},
    {"LoadingAPageOfTheChat", 4},
    {"ReadFiveMegabytesOfLevels", 60},
    {"ReadTheConfigurationAtStart", 150},
    {"EmptyFrames", 0.001},
    {"StartToFirstFrame", 300},
    {"StartToMenu", 400},
    {"Validate3000Levels", 1000},
    {"IdleMemory", 120},
    {"PlayedMove", 0.1},
    {"MenuAtRest", 1},
    {"MenuWithAllIcons", 1},
    {"SlowestFrameOfSlidingTabs", 16},
    {"SlowestFrameOfARebuild", 16},
    {"SlowestWindow/first", 33},
    {"SlowestWindow/later", 16},
    {"ApplyAnswer", 0.2},
    {"LocalOperationWithoutTheDisk", 1},
    {"LocalOperationOnTheDisk", 16},
};

std::map<std::string, double> ReadLast(const std::string& file) {
    std::map<std::string, double> last;
    std::ifstream stream(file);
    for (std::string name; stream >> name;) stream >> last[name];
    return last;
}

std::string Megabytes(double figure) {
    return std::to_string(static_cast<int>(figure)) + " MB";
}

std::string Milliseconds(double milliseconds) {
    char text[32];
    if (milliseconds >= 1)
        std::snprintf(text, sizeof text, "%.1f ms", milliseconds);
    else if (milliseconds >= 0.001)
        std::snprintf(text, sizeof text, "%.1f µs", milliseconds * 1e3);
    else
        std::snprintf(text, sizeof text, "%.0f ns", milliseconds * 1e6);
    return text;
}

/// One line for each measurement: the figure, its budget, and the last figure on this machine.
class Table : public benchmark::BenchmarkReporter {
public:
    explicit Table(std::string file)
        : _file(std::move(file))
        , _last(ReadLast(_file))
        , _now(_last) {}

    bool ReportContext(const Context&) override {
        std::printf("%-44s %10s %10s %10s\n", "", "now", "budget", "last");
        return true;
    }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            const std::string name = Plain(run.benchmark_name());
            if (run.error_occurred) {
                std::printf("%-44s %s\n", name.c_str(), run.error_message.c_str());
                continue;
            }
            const auto memory = run.counters.find("MB");
            const bool isMemory = memory != run.counters.end();
            const double figure =
                isMemory ? memory->second.value
                         : run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit) * 1e3;
            const auto text = isMemory ? &Megabytes : &Milliseconds;
            const auto budget = budgets.find(name);
            const auto last = _last.find(name);
            const bool over = budget != budgets.end() && figure > budget->second;
            std::printf("%-44s %10s %10s %10s%s", name.c_str(), text(figure).c_str(),
                        budget == budgets.end() ? "" : text(budget->second).c_str(),
                        last == _last.end() ? "" : text(last->second).c_str(), over ? "  OVER" : "");
            for (const auto& [counter, value] : run.counters)
                if (counter != "MB") std::printf("  %s %.3g", counter.c_str(), value.value);
            std::printf("%s%s\n", run.report_label.empty() ? "" : "  ", run.report_label.c_str());
            std::fflush(stdout);
            _now[name] = figure;
        }
    }
    void Finalize() override {
        std::ofstream stream(_file);
        for (const auto& [name, figure] : _now) stream << name << ' ' << figure << '\n';
    }

private:
    /// Without what the library adds, such as "/manual_time".
    static std::string Plain(std::string name) {
        for (const char* suffix : {"/manual_time", "/real_time"})
            if (name.ends_with(suffix)) name.resize(name.size() - std::string(suffix).size());
        return name.substr(0, name.find("/iterations:"));
    }

    std::string _file;
    std::map<std::string, double> _last;
    std::map<std::string, double> _now;
};
} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    Table table(std::string(words[0]) + ".last");
    benchmark::RunSpecifiedBenchmarks(&table);
    PlayerMoment::End();
    Engine::Reset();
    return 0;
}
