/*
 * Ties a level to its JSON file, so that it can be loaded, changed and saved under the same path.
 */
#include "devtools/levels/LevelByFile.h"

#include "engine/data/Files.h"
#include "engine/data/Records.h"

#include <filesystem>
#include <utility>

LevelByFile LevelByFile::Load(const std::string& path) {
    LevelByFile file{{}, std::filesystem::absolute(path).string()};
    // This reason stays for a file that is read without an error but has an empty grid.
    std::string error = "it has no cells";
    if (!ReadJson(Files::ReadText(file.FullName), file.LevelData, error) || !file.LevelData ||
        file.LevelData->GridRaw.empty())
        throw FileError(file.FullName + " is no level: " + error);
    file.UpdateIdByFileName();
    return file;
}

void LevelByFile::Save() const {
    Files::WriteBytes(FullName, Text());
}

std::string LevelByFile::Text() const {
    // Brings the raw grid up to date with the edited one before the text is written.
    LevelData->ParseGridListToRaw();
    return WriteJson(*LevelData) + "\n";
}

void LevelByFile::UpdateIdByFileName() const {
    std::int64_t id = 0;
    // "12.json" gives level 12. A number that doesn't fit into an int is ignored.
    if (ParseInteger(std::filesystem::path(FullName).stem().string(), id) && std::in_range<int>(id))
        LevelData->Id = static_cast<int>(id);
}
