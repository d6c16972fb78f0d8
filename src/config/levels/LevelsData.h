#pragma once

#include "config/levels/LevelData.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>
#include <unordered_map>

/// A level that stays unparsed JSON text until it is first asked for.
class LazyLevelData {
public:
    explicit LazyLevelData(std::string text)
        : _text(std::move(text)) {}

    /// The level, which is parsed by the first call. Throws a JsonError if the text isn't valid.
    Keep<LevelData> Get();

private:
    std::string _text;
    Keep<LevelData> _level;
};

/// All levels of the configuration, by number. `Get` always returns the same object for a number, so play a
/// `Clone` of it.
class LevelsData : public Counted {
public:
    using Parsed = OrderedMap<std::string, Keep<LevelData>>;
    using Lazy = std::unordered_map<int, LazyLevelData>;

    LevelsData() = default;
    /// Takes levels that are parsed already. Their keys are the level numbers as text.
    explicit LevelsData(Parsed levels)
        : _parsed(std::move(levels)) {}
    /// Takes the levels of the file "levels_split", which are parsed later.
    explicit LevelsData(Lazy levels)
        : _lazy(std::move(levels)) {}

    /// Reads a text that has one level per line, as JSON. Lines without a level number are left out.
    static Lazy ReadLines(std::string_view text);
    static void ReadLine(std::string_view line, Lazy& levels);

    /// The level with this number; null if there is none.
    Keep<LevelData> Get(int id);
    std::size_t Count() const { return _lazy.empty() ? _parsed.Count() : _lazy.size(); }

private:
    Parsed _parsed;
    Lazy _lazy;
};
