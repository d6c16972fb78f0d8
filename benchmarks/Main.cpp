/*
 * Runs the registered benchmarks, prints a table of their figures and turns the outcome into an
 * exit code. The table reads the figures of earlier runs when it is made; the library then hands
 * it finished runs through ReportRuns, and Finalize writes the figures back for the next time.
 * Budgets arrive as counters, which Report takes out of a run before it prints whatever counters
 * are left.
 */
#include "Budget.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/time/Engine.h"

#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace {
// A line is a figure and then a name, which may contain spaces and so is read to the end of the
// line. Without a file the map stays empty and the "last" column too.
std::map<std::string, double> ReadLast(const std::string& file) {
    std::map<std::string, double> last;
    std::ifstream stream(file);
    double figure = 0;
    for (std::string name; stream >> figure && std::getline(stream >> std::ws, name);) last[name] = figure;
    return last;
}

std::string Megabytes(double figure) {
    return std::to_string(std::lround(figure)) + " MB";
}

std::string Percent(double figure) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1f %%", figure);
    return text;
}

// Picks the unit by size: 0.25 becomes "250.0 us", and 0.0005 becomes "500 ns".
std::string Milliseconds(double milliseconds) {
    char text[32];
    if (milliseconds >= 1)
        std::snprintf(text, sizeof text, "%.1f ms", milliseconds);
    else if (milliseconds >= 0.001)
        std::snprintf(text, sizeof text, "%.1f us", milliseconds * 1e3);
    else
        std::snprintf(text, sizeof text, "%.0f ns", milliseconds * 1e6);
    return text;
}

/// One line for each measurement: the figure, its budget, and the last figure on this machine.
class Table : public benchmark::BenchmarkReporter {
public:
    explicit Table(std::string file)
        : _file(std::move(file))
        , _last(ReadLast(_file)) {}

    /// Nothing is over its budget, and nothing has failed.
    bool IsGreen() const { return _isGreen; }

    bool ReportContext(const Context&) override {
        std::printf("%-44s %10s %10s %10s\n", "", "now", "budget", "last");
        return true;
    }

    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) Report(Plain(run.benchmark_name()), run);
        std::fflush(stdout);
    }

    void Finalize() override {
        std::ofstream stream(_file);
        // Benchmarks that were filtered out or failed this time keep their earlier figures, as the
        // whole map is written.
        for (const auto& [name, figure] : _last) stream << figure << ' ' << name << '\n';
    }

private:
    // Takes the run by value, because its counters are removed one after the other.
    void Report(const std::string& name, Run run) {
        if (run.error_occurred) {
            std::printf("%-44s FAILED: %s\n", name.c_str(), run.error_message.c_str());
            _isGreen = false;
            return;
        }
        const auto take = [&run](const char* counter) {
            const auto node = run.counters.extract(counter);
            return node ? std::optional(node.mapped().value) : std::nullopt;
        };
        const std::optional<double> budget = take(Budget::Limit), memory = take(Budget::Memory),
                                    share = take(Budget::Percent);
        // The library gives the time in the run's own unit. Dividing by the units in a second and
        // multiplying by 1e3 gives milliseconds: 5000 ns / 1e9 * 1e3 = 0.005.
        const double mean = run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit) * 1e3;
        // A benchmark's own figure goes before the mean time, memory first, then a share, then a
        // time.
        const double figure = memory.value_or(share.value_or(take(Budget::Time).value_or(mean)));
        const auto text = memory ? &Megabytes : share ? &Percent : &Milliseconds;
        // A share fails below its goal, the others above their budget. Without a budget nothing
        // can be over.
        const bool isOver = budget && (share ? figure < *budget : figure > *budget);
        std::printf("%-44s %10s %10s %10s%s", name.c_str(), text(figure).c_str(),
                    budget ? text(*budget).c_str() : "",
                    _last.contains(name) ? text(_last[name]).c_str() : "", isOver ? "  OVER" : "");
        for (const auto& [counter, value] : run.counters)
            std::printf("  %s %.3g", counter.c_str(), value.value);
        std::printf("%s%s\n", run.report_label.empty() ? "" : "  ", run.report_label.c_str());
        _isGreen &= !isOver;
        // Stored after printing, or the "last" column would show the new figure.
        _last[name] = figure;
    }

    /// Without what the library adds, such as "/manual_time".
    static std::string Plain(std::string name) {
        // "IdleMemory/real_time" becomes "IdleMemory". The suffix goes first, since it stands
        // behind "/iterations:"; a name without either stays whole.
        for (const char* suffix : {"/manual_time", "/real_time"})
            if (name.ends_with(suffix)) name.resize(name.size() - std::string(suffix).size());
        return name.substr(0, name.find("/iterations:"));
    }

    std::string _file;
    std::map<std::string, double> _last;
    bool _isGreen = true;
};
} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 2;
    Table table(std::string(words[0]) + ".last");
    const std::size_t measured = benchmark::RunSpecifiedBenchmarks(&table);
    PlayerMoment::End();
    Engine::Reset();
    // 2 stands for unknown arguments, 1 for a failure, a missed budget or nothing measured.
    return measured > 0 && table.IsGreen() ? 0 : 1;
}
