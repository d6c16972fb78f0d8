/*
 * Loads a list of configuration files into one response, spread over several frames. Parse sends
 * each name down one of three paths: levels line by line, texts by language, and other files
 * straight into the field with the same key. All three go through FromGroupOrFirst, which turns to
 * group 1 if the player's group has nothing to offer. After the files, Parse adds the versions and
 * the model data.
 */
#include "config/store/StaticDataParser.h"

#include "config/store/FileResourcesLoader.h"
#include "config/store/StaticDataFileName.h"
#include "core/Utils.h"
#include "engine/time/Clock.h"

#include <stdexcept>

RECORD_FIELDS(FileWithVersion, KEY("name", Name), KEY("ver", Ver).As(ExactVersion));

StaticDataParser::StaticDataParser(const std::vector<std::string>& names, int group)
    : _group(group) {
    const FileVersionsByGroup& store = FileResourcesLoader::GetGroup(group);
    for (const std::string& name : names) _files.push_back({name, store.GetMax(name)});
}

// `_startTime` marks the beginning of the current slice of work, so Parse must set it again after
// each wait, or it would pause at every step.
bool StaticDataParser::IsTimeForFrame() const {
    return Clock::RealTime() - _startTime > NEX_TICK_DELTA_TIME;
}

// As a coroutine that uses members after each wait, this needs the parser to stay alive until the
// promise is done. `progress` is taken by value so that it lives as long.
Promise<std::shared_ptr<StaticDataResponse>> StaticDataParser::Parse(std::function<void(float)> progress) {
    const auto response = std::make_shared<StaticDataResponse>();
    StaticDataFiles& files = response->Files;
    _startTime = Clock::RealTime();
    for (std::size_t i = 0; i < _files.size(); ++i) {
        const std::string& name = _files[i].Name;
        if (name == StaticDataFileName::LEVELS_SPLIT) {
            for (const std::string& line : LoadLevels(name)) {
                LevelsData::ReadLine(line, files.LevelsJsonSplit);
                // The levels are split up by line as well, so that this one file can't hold up a
                // frame for its whole length.
                if (!IsTimeForFrame()) continue;
                co_await Utils::NextFrame();
                _startTime = Clock::RealTime();
            }
        } else if (name.starts_with("lang")) {
            LoadLocalization(name, files);
        } else {
            LoadFile(name, files);
        }
        if (!IsTimeForFrame()) continue;
        // Reported only when a frame is due, and with the index of the file just read: of 20
        // files, index 5 gives 0.25. The value never reaches 1.
        if (progress) progress(static_cast<float>(i) / static_cast<float>(_files.size()));
        co_await Utils::NextFrame();
        _startTime = Clock::RealTime();
    }
    FileVersionsByGroup& store = FileResourcesLoader::GetGroup(_group);
    // Asked for after the loading, because a stored copy that proved unusable has lost its version
    // by then.
    response->Versions = store.GetMaxFilesVersion();
    response->ModelVersion = store.LoadJson<ModelVersionData>(FileResourcesLoader::MODEL_DATA_FILE);
    co_return response;
}

// A store already uses the packaged files of group 1 if its own group has none. This second
// attempt adds the stored copies of group 1, and covers a group that has packaged files but lacks
// this one.
template <class F>
bool StaticDataParser::FromGroupOrFirst(const std::string& name, F load) const {
    if (load(FileResourcesLoader::GetGroup(_group))) return true;
    if (_group == 1) return false;
    LogWarning("'" + name + "' load failed from group " + std::to_string(_group) + ", try load from group 1");
    return load(FileResourcesLoader::GetGroup(1));
}

void StaticDataParser::LoadFile(const std::string& name, StaticDataFiles& files) const {
    const Field* field = StaticDataFiles::Fields().Find(name);
    // A name without a matching field is ignored without a message.
    if (!field) return;
    // Nobody could play without items, or with settings that allow no lives. Other tables may be empty on
    // purpose.
    const auto isUsable = [&] {
        // Looks into `files` because LoadInto writes there directly, through the field's address.
        if (name == StaticDataFileName::ITEMS) return !files.ItemsJson.Empty();
        return name != StaticDataFileName::SETTINGS || (files.Settings && files.Settings->MaxLives > 0);
    };
    FromGroupOrFirst(name, [&](FileVersionsByGroup& store) {
        return store.LoadInto(name, field->In(&files), *field->kind, isUsable);
    });
}

std::vector<std::string> StaticDataParser::LoadLevels(const std::string& name) const {
    std::optional<std::vector<std::string>> lines;
    FromGroupOrFirst(name, [&](FileVersionsByGroup& store) {
        lines =
            store.LoadLines(name, [](std::string_view line) { return !LevelsData::ReadLines(line).empty(); });
        return lines.has_value();
    });
    // If both groups fail, the list is empty and loading goes on without levels. Missing texts, in
    // contrast, end it with an exception.
    return std::move(lines).value_or(std::vector<std::string>());
}

void StaticDataParser::LoadLocalization(const std::string& name, StaticDataFiles& files) const {
    const auto load = [&](const std::string& each) {
        // Created anew for each language, so the attempt with English starts with an empty table.
        OrderedMap<std::string, OrderedMap<std::string, std::string>> languages;
        FromGroupOrFirst(each, [&](FileVersionsByGroup& store) {
            return store.LoadInto(each, &languages, kindOf<decltype(languages)>, [&] {
                const auto* texts = languages.Find("lang");
                return texts && !texts->Empty();
            });
        });
        // Checked again because LoadInto accepts a packaged copy without asking the callback.
        // `files.Localization` is replaced only if the "lang" table exists.
        auto* texts = languages.Find("lang");
        if (texts) files.Localization = std::move(*texts);
        return texts != nullptr;
    };
    // English is tried only after the player's language has failed in both groups.
    if (!load(name) && !load("lang_en")) throw std::runtime_error("There are no texts in any language");
}
