/*
 * Times the journal when it is read at the start, when a record is added and when a batch is
 * removed, each with nothing waiting and with about nine megabytes. JournalFolder turns the
 * persistent folder to a directory of its own, fills a journal there, and puts the setting back at
 * its end.
 */
#include "Budget.h"
#include "engine/data/Folders.h"
#include "net/operations/LogOperations.h"
#include "service/Journal.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {
constexpr std::size_t BytesOfAYear = 9 << 20; ///< without a connection
constexpr double Frame = 16;

/// A journal on the disk in which so many bytes wait.
class JournalFolder {
public:
    explicit JournalFolder(std::size_t bytes) {
        std::filesystem::create_directories(_folder);
        Folders::SetPersistent(_folder);
        // The size is taken from a further record, not from the one added, so `bytes` is met only
        // roughly. With 0, nothing is added.
        for (std::size_t written = 0; written < bytes; written += NewRecord().size())
            journal.Add(NewRecord());
        journal.Save();
    }
    ~JournalFolder() {
        Folders::SetPersistent(_persistent);
        std::filesystem::remove_all(_folder);
    }
    static std::string NewRecord() {
        const LogOperation event("winOpen", Json::Map{{"win", "StartLevelWindow"}, {"val", 12}});
        event.RequestObject().Sequence = ++_number;
        return Journal::Record(event, BaseApiResponse());
    }

    Journal journal;

private:
    // Shared by all folders, so that no two records get the same number.
    static inline std::uint32_t _number = 0;
    // Read before the constructor's body changes the setting, so that the destructor can give it
    // back.
    const std::string _persistent = Folders::Persistent();
    const std::filesystem::path _folder = std::filesystem::path(Folders::Cache()) / "journal-benchmark";
};

std::size_t Waiting(const benchmark::State& state) {
    return state.range(0) ? BytesOfAYear : 0;
}

/// What the start of the game reads.
void JournalStart(benchmark::State& state) {
    Budget::Milliseconds(state, 100);
    const JournalFolder folder(Waiting(state));
    for (auto _ : state) {
        // A new journal in each pass, so that every Read begins with an empty one.
        Journal next;
        next.Read();
        benchmark::DoNotOptimize(next.Count());
    }
}

/// One more record, and the save that follows it.
void JournalRecord(benchmark::State& state) {
    Budget::Milliseconds(state, Frame / 4);
    JournalFolder folder(Waiting(state));
    for (auto _ : state) {
        folder.journal.Add(JournalFolder::NewRecord());
        folder.journal.Save();
    }
}

/// The server has taken a batch.
void JournalBatch(benchmark::State& state) {
    Budget::Milliseconds(state, Frame / 4);
    JournalFolder folder(Waiting(state));
    for (auto _ : state) {
        benchmark::DoNotOptimize(folder.journal.Oldest(50));
        folder.journal.RemoveOldest(50);
        folder.journal.Save();
    }
}

BENCHMARK(JournalStart)->ArgName("year")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
BENCHMARK(JournalRecord)->ArgName("year")->Arg(0)->Arg(1)->Iterations(200)->Unit(benchmark::kMillisecond);
// The passes are fixed in number because each takes records away: 200 times 50 makes 10,000.
BENCHMARK(JournalBatch)->ArgName("year")->Arg(0)->Arg(1)->Iterations(200)->Unit(benchmark::kMillisecond);
} // namespace
