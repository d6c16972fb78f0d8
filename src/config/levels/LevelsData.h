#pragma once

#include "config/levels/LevelData.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>
#include <unordered_map>

/// One level that stays a text until somebody wants to play it.
class LazyLevelData {
public:
    explicit LazyLevelData(std::string text)
        : _text(std::move(text)) {}

    /// Throws a JsonError for a level that cannot be read; the next call tries again.
    Keep<LevelData> Get();

private:
    std::string _text;
    Keep<LevelData> _level;
};

/// Every level of the configuration, by number. What Get gives is shared: play a Clone.
class LevelsData : public Counted {
public:
    using Parsed = OrderedMap<std::string, Keep<LevelData>>;
    using Lazy = std::unordered_map<int, LazyLevelData>;

    LevelsData() = default;
    /// From the file "levels": the number as text, and the level.
    explicit LevelsData(Parsed levels)
        : _parsed(std::move(levels)) {}
    /// From the file "levels_split".
    explicit LevelsData(Lazy levels)
        : _lazy(std::move(levels)) {}

    /// One level a line. A later line with the same number replaces the earlier one; a line that is no level
    /// is logged and left out.
    static Lazy ReadLines(std::string_view text);
    static void ReadLine(std::string_view line, Lazy& levels);

    /// Null if there is none.
    Keep<LevelData> Get(int id);
    std::size_t Count() const { return _lazy.empty() ? _parsed.Count() : _lazy.size(); }

private:
    Parsed _parsed;
    Lazy _lazy;
};
