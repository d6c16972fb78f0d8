/*
 * Finds the text drawing of a level by its number and turns it into level data. `DrawingOf` gives
 * the path that `Read` passes to a Python tool, whose output is read as JSON. Both the tool and
 * the default folder are found from the parent of the packaged folder.
 */
#include "devtools/levels/LevelSources.h"

#include "engine/core/Kind.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Records.h"

#include <chrono>
#include <cstdio>
#include <filesystem>

namespace {
std::string& ChosenFolder() {
    static std::string folder =
        (std::filesystem::absolute(Folders::Packaged()).parent_path() / "tools/levels").string();
    return folder;
}

/// Quotes the text, so that the shell takes it as a single word, whatever characters it has.
std::string Quoted(const std::string& word) {
    std::string quoted = "'";
    // A single quote can't stand inside single quotes, so it closes them, adds an escaped quote
    // and opens them again: it's becomes 'it'\''s'.
    for (const char letter : word) quoted += letter == '\'' ? std::string("'\\''") : std::string(1, letter);
    return quoted + "'";
}
} // namespace

const std::string& LevelSources::Folder() {
    return ChosenFolder();
}

void LevelSources::SetFolder(std::string path) {
    ChosenFolder() = std::move(path);
}

std::string LevelSources::DrawingOf(int levelId) {
    // Cuts off the four characters of ".txt". Files whose names aren't numbers are passed over.
    for (const std::string& name : Files::List(Folder(), "*.txt"))
        if (std::int64_t id = 0; ParseInteger(name.substr(0, name.size() - 4), id) && id == levelId)
            return Folder() + "/" + name;
    return "";
}

/// Runs tools/make_levels.py, which can read drawings.
Keep<LevelData> LevelSources::Read(const std::string& drawing) {
    const auto tool = std::filesystem::absolute(Folders::Packaged()).parent_path() / "tools/make_levels.py";
    // Error output is joined to the answer. If the tool fails, its message isn't valid JSON and
    // ends up in the FileError below.
    const std::string command =
        "python3 -B " + Quoted(tool.string()) + " --show " + Quoted(drawing) + " 2>&1";
    std::string told;
    if (FILE* const answer = popen(command.c_str(), "r")) {
        char part[4096];
        while (const std::size_t count = std::fread(part, 1, sizeof part, answer)) told.append(part, count);
        pclose(answer);
    }
    Keep<LevelData> level;
    std::string error;
    if (!ReadJson(told, level, error) || !level)
        throw FileError("The drawing " + drawing + " can't be read: " + (told.empty() ? error : told));
    return level;
}

bool LevelSources::IsNewer(const std::string& file, const std::string& other) {
    constexpr auto secondsOfACheckout = std::chrono::seconds(5);
    std::error_code error;
    const auto changed = std::filesystem::last_write_time(file, error);
    const auto before = std::filesystem::last_write_time(other, error);
    // A checkout writes files in any order within moments, so a lead of 3 s doesn't count, but 6 s
    // does. If either file is missing, the answer is false.
    return !error && changed > before + secondsOfACheckout;
}
