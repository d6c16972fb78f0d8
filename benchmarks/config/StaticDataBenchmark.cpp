/*
 * Times how long the game takes to read a configuration far bigger than the packaged one.
 * BigConfiguration copies the packaged files to a temporary folder, points Folders at it and
 * enlarges the files there; it has to live as long as the benchmark reads. Each round makes new
 * localization and static data, then runs engine frames until the loading promise is settled.
 */
#include "Budget.h"
#include "config/StaticData.h"
#include "config/levels/LevelsData.h"
#include "config/store/StaticDataFileName.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/time/Engine.h"

#include <filesystem>

namespace {
// How often a map's entries are there in the end, the originals included.
constexpr int Times = 10;
constexpr int Levels = 3000;
// Language files are filled up to this count, not multiplied.
constexpr std::size_t Texts = 10000;

/// The packaged configuration, ten times as big, in a folder that goes with it. Copies of entries get numbers
/// of their own.
class BigConfiguration {
public:
    // The folders in use are noted first, for the destructor to set again.
    BigConfiguration()
        : _packaged(Folders::Assets())
        , _persistent(Folders::Persistent())
        , _folder(std::filesystem::temp_directory_path() / "big-configuration") {
        std::filesystem::create_directories(_folder / "img");
        // Overwriting matters when an earlier run left its folder behind: its enlarged files are
        // replaced, not enlarged once more.
        std::filesystem::copy(_packaged + "/Static", _folder / "Static",
                              std::filesystem::copy_options::recursive |
                                  std::filesystem::copy_options::overwrite_existing);
        for (const std::string name : {"materials.json", "img/palette.json"})
            std::filesystem::copy_file(_packaged + "/" + name, _folder / name,
                                       std::filesystem::copy_options::overwrite_existing);
        Folders::SetAssets(_folder);
        // Inside the temporary folder, so that stored files stay apart from the player's and go
        // when it is removed.
        Folders::SetPersistent(_folder / "stored");
        for (const std::string& name : StaticDataFileName::ALL()) Enlarge(name);
    }
    ~BigConfiguration() {
        Folders::SetAssets(_packaged);
        Folders::SetPersistent(_persistent);
        std::filesystem::remove_all(_folder);
    }

private:
    // Grows a file by its kind: levels by lines, languages by texts, other maps by copies of their
    // entries. The settings stay as they are, and a file that is no map is written back with the
    // same content.
    void Enlarge(const std::string& name) {
        const std::string path = _folder / "Static/grp_1" / (name + ".json");
        const std::string text = Files::ReadText(path);
        if (name == StaticDataFileName::SETTINGS) return;
        if (name == StaticDataFileName::LEVELS_SPLIT) return Files::WriteText(path, ManyLevels(text));
        Json file = Json::Parse(text);
        if (name.starts_with("lang")) {
            Json texts = file["lang"];
            const Json::Map once = texts.Members();
            // Fills up from the present count and goes round the present texts: with 800 of them,
            // "more_850" gets the text of entry 50. The last key is "more_9999", which the
            // benchmark looks for.
            for (std::size_t i = once.Count(); i < Texts; ++i)
                texts.Set("more_" + std::to_string(i), once.At(i % once.Count()).second);
            file.Set("lang", texts);
        } else if (file.IsMap()) {
            const Json::Map once = file.Members();
            // Key "7" gets copies from "10007" to "90007", nine beside the original.
            for (int i = 1; i < Times; ++i)
                for (const auto& [key, entry] : once) file.Set(std::to_string(i * 1000) + key, entry);
        }
        Files::WriteText(path, file.Print());
    }
    // Repeats the level lines under ids from 1 to 3,000. What stands before a line's first comma
    // is replaced, so the id has to be the first field: {"id":7,"m":20} as third line becomes
    // {"id":3,"m":20}.
    static std::string ManyLevels(const std::string& text) {
        std::string levels;
        std::size_t start = 0;
        for (int id = 1; id <= Levels; ++id) {
            const std::size_t from = text.find(',', start),
                              to = std::min(text.find('\n', start), text.size());
            levels += "{\"id\":" + std::to_string(id) + text.substr(from, to - from) + "\n";
            // Back to the first line at the end of the text, whether or not it ends with a line
            // break.
            start = to + 1 < text.size() ? to + 1 : 0;
        }
        return levels;
    }

    const std::string _packaged, _persistent;
    const std::filesystem::path _folder;
};
} // namespace

/// Everything that a start needs of 3,000 levels and 10,000 texts. A player notices half a second.
static void ReadTheConfigurationAtStart(benchmark::State& state) {
    Budget::Milliseconds(state, 500);
    const BigConfiguration configuration;
    for (auto _ : state) {
        // Clearing away the round before is not part of a start.
        state.PauseTiming();
        Engine::Reset();
        Game::Localization = Make<GameLocalization>();
        state.ResumeTiming();
        Game::Static = Make<StaticData>();
        const Promise<> loading = Game::Static->GetStaticData();
        while (loading.IsPending()) Engine::Frame();
        if (!loading.IsResolved()) return state.SkipWithError("It can't be read");
        // Guards the figure: if the enlarging had no effect, a fast time would mean nothing.
        if (Game::Static->Levels->Count() != Levels || !Game::Localization->ContainsKey("more_9999"))
            state.SkipWithError("The configuration is smaller than that");
    }
    Engine::Reset();
}
BENCHMARK(ReadTheConfigurationAtStart)->Unit(benchmark::kMillisecond);
