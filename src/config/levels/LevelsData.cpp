/*
 * Loads levels in two stages. `ReadLines` cuts the text into lines, and `ReadLine` parses just the
 * number of each and keeps the line as text under it. The whole level is parsed when `Get` first
 * asks for it, and that object is then kept for later calls.
 */
#include "config/levels/LevelsData.h"

#include "engine/core/Log.h"
#include "engine/data/Records.h"

namespace {
/// The only field of a level that is parsed when the levels are loaded.
struct LevelDataShort {
    int Id = 0;
    RECORD(LevelDataShort);
};
RECORD_FIELDS(LevelDataShort, KEY("id", Id));
} // namespace

Keep<LevelData> LazyLevelData::Get() {
    if (_level) return _level;
    auto level = Make<LevelData>();
    ReadJsonInto(_text, level.Get(), kindOf<LevelData>, {.file = "levels_split"});
    // Reached only if the parse didn't throw; otherwise the text stays, and the next call tries
    // again. `clear` alone would keep the memory allocated.
    _text.clear();
    _text.shrink_to_fit();
    return _level = level;
}

void LevelsData::ReadLine(std::string_view line, Lazy& levels) {
    if (line.find_first_not_of(" \t") == std::string_view::npos) return;
    LevelDataShort level;
    std::string error;
    // If a number occurs twice, the later line wins.
    if (ReadJson(line, level, error, {.file = "levels_split"}) && level.Id > 0)
        levels.insert_or_assign(level.Id, LazyLevelData(std::string(line)));
    else
        LogWarning("A level was left out: " + (error.empty() ? "it has no number" : error));
}

LevelsData::Lazy LevelsData::ReadLines(std::string_view text) {
    Lazy levels;
    while (!text.empty()) {
        // A "\r\n" gives one extra empty line, which `ReadLine` skips.
        const std::size_t end = text.find_first_of("\r\n");
        ReadLine(text.substr(0, end), levels);
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    }
    return levels;
}

Keep<LevelData> LevelsData::Get(int id) {
    if (_lazy.empty()) return _parsed.Get(std::to_string(id));
    const auto found = _lazy.find(id);
    return found == _lazy.end() ? nullptr : found->second.Get();
}
