/*
 * Chooses between the stored and the packaged copy of each file and maintains the version table
 * behind that choice. A read tries the stored copy only if its version is higher; if that copy
 * proves unusable, its version is dropped and the table saved, so later reads go to the packaged
 * copy. A write stores the file first and its version afterwards. Both tables are loaded in the
 * constructor, and later changes affect only the stored one.
 */
#include "config/store/FileVersionsByGroup.h"

#include "config/store/FileResourcesLoader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

#include <algorithm>

namespace {
const std::string TAG = "[FileResourcesLoader] ";

bool IsPlain(std::string_view name) {
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
               c == '-';
    });
}

// Blank text and a JSON null both count as no content.
bool HasNothing(std::string_view json) {
    const std::size_t start = json.find_first_not_of(" \t\r\n");
    return start == std::string_view::npos || json.substr(start).starts_with("null");
}

std::vector<std::string> Lines(std::string_view text) {
    std::vector<std::string> lines;
    // Searching for one character is much faster than for one of two.
    const bool hasReturns = text.find('\r') != text.npos;
    while (!text.empty()) {
        // Without another line break the search gives npos, and `min` cuts that to the length of
        // the rest, which remove_prefix needs.
        const std::size_t end =
            std::min(hasReturns ? text.find_first_of("\r\n") : text.find('\n'), text.size());
        lines.emplace_back(text.substr(0, end));
        text.remove_prefix(end);
        // "\r\n" is one break, not two: "a\r\n\r\nb" gives "a", "" and "b". A break at the very
        // end adds no empty line.
        if (!text.empty()) text.remove_prefix(text.starts_with("\r\n") ? 2 : 1);
    }
    return lines;
}

// Without a table the result is empty, and each file then counts as version 0.
FileVersionsByGroup::Versions ExactVersions(const std::optional<Json>& table) {
    FileVersionsByGroup::Versions versions;
    if (table)
        for (const auto& [name, version] : table->Members()) versions[name] = version.Integer();
    return versions;
}
} // namespace

const Converter ExactVersion{.read = [](JsonReader& from, void* member, const Kind& kind) {
    kind.setInteger(member, Json::Read(from).Integer());
}};

FileVersionsByGroup::FileVersionsByGroup(std::int64_t group)
    : _group(group) {
    const char* const table = FileResourcesLoader::CRC_FILE;
    // The packaged table may be that of group 1 (see Packaged), but the stored one is this group's
    // own. Errors with the stored table are swallowed, and it then counts as empty.
    _resourceVersions = ExactVersions(LoadJsonFromResources<Json>(table));
    _fileVersions = ExactVersions(TryLoadJsonFromFile<Json>(table));
}

// --- Reading ---

bool FileVersionsByGroup::LoadInto(const std::string& name, void* value, const Kind& kind,
                                   const std::function<bool()>& isUsable) {
    // With equal versions the packaged copy wins.
    if (IsStoredNewer(name)) {
        try {
            // `isUsable` gets no argument, so it has to inspect the same object that `value`
            // points to, and it runs only after that has been filled.
            if (LoadFromFile(name, value, kind) && (!isUsable || isUsable())) return true;
            LogError(TAG + name + ".json is empty");
        } catch (const std::exception& error) {
            LogError(TAG + error.what());
        }
        // The failed attempt may have filled part of the value; the packaged copy must not be
        // mixed with those remains.
        kind.reset(value);
        DropVersion(name);
    }
    // The packaged copy is the last resort, so `isUsable` isn't asked about it.
    return LoadFromResources(name, value, kind);
}

bool FileVersionsByGroup::LoadFromFile(const std::string& name, void* value, const Kind& kind) const {
    const std::string path = GetJsonPath(name);
    const std::string text = Files::ReadText(path);
    if (HasNothing(text)) return false;
    ReadJsonInto(text, value, kind, {.file = path, .skipBroken = true});
    const bool isTable = kind.shape == Shape::Map || kind.shape == Shape::List;
    // Tells a table that is empty on purpose from one whose records were all lost in reading. "{}"
    // succeeds with a count of 0, but {"1":{}} with a count of 0 is a failure, because its text
    // has more than brackets and blanks.
    const bool hadRecords = text.find_first_not_of("{}[] \t\r\n") != text.npos;
    return !isTable || !hadRecords || kind.count(value) > 0;
}

bool FileVersionsByGroup::LoadFromResources(const std::string& name, void* value, const Kind& kind) const {
    const std::optional<std::string> text = PackagedText(name);
    if (!text || HasNothing(*text)) return false;
    const std::string path = Packaged().GetResourcesPath(name);
    std::string error;
    if (TryReadJsonInto(*text, value, kind, {.file = path, .skipBroken = true}, error)) return true;
    LogError(TAG + "Bad file " + path + "\n" + error);
    // Callers may try another group with the same object, so it must not keep half-read data.
    kind.reset(value);
    return false;
}

std::optional<std::string> FileVersionsByGroup::LoadText(const std::string& name) {
    return LoadText(name, "");
}

std::optional<std::vector<std::string>>
FileVersionsByGroup::LoadLines(const std::string& name, bool (*isUsable)(std::string_view line)) {
    const std::optional<std::string> text = LoadText(name, "lines ");
    if (!text || text->empty()) return {};
    std::vector<std::string> lines = Lines(*text);
    // If LoadText has just given up the stored copy, its version is gone and IsStoredNewer is
    // false here. The lines are then known to be packaged ones and are returned unjudged.
    if (!isUsable || !IsStoredNewer(name) || std::ranges::any_of(lines, isUsable)) return lines;
    LogError(TAG + name + ".json has no line of any use");
    // Has to come before the second call, which would otherwise pick the stored copy again and
    // never end.
    DropVersion(name);
    return LoadLines(name);
}

// `what` changes only the log messages. A stored copy that is empty, missing or unreadable loses
// its version before the packaged one is read.
std::optional<std::string> FileVersionsByGroup::LoadText(const std::string& name, const std::string& what) {
    if (IsStoredNewer(name)) {
        LogMessage(TAG + "Loading " + what + name + ".json from files");
        try {
            if (std::string text = Files::ReadText(GetJsonPath(name)); !text.empty()) return text;
            LogWarning((what.empty() ? "[LoadJsonFromFile] File " : "[LoadTextLinesFromFile] File ") + name +
                       ".json exist but empty");
        } catch (const FileError& error) {
            error.IsMissing() ? LogWarning("File " + what + name + ".json doesn't exist")
                              : LogError(TAG + error.what());
        }
        DropVersion(name);
    }
    LogMessage(TAG + "Loading " + what + name + " from resources");
    return PackagedText(name);
}

const FileVersionsByGroup& FileVersionsByGroup::Packaged() const {
    // If "reg_groups" doesn't list group 7, its packaged files and versions are those of group 1.
    // Group 0 uses its own, since HasResources accepts numbers below 1.
    return _group == 1 || FileResourcesLoader::HasResources(_group) ? *this
                                                                    : FileResourcesLoader::GetGroup(1);
}

std::optional<std::string> FileVersionsByGroup::PackagedText(const std::string& name) const {
    // Unlike GetJsonPath, this doesn't throw: a name that isn't allowed simply has no packaged
    // copy.
    if (!IsPlain(name)) return {};
    return Files::TryReadText(Folders::Assets() + "/" + Packaged().GetResourcesPath(name) + ".json");
}

// The stored file itself stays on the device. Saving the table at once makes the choice last
// beyond this run.
void FileVersionsByGroup::DropVersion(const std::string& name) {
    _fileVersions.Remove(name);
    SaveJson(FileResourcesLoader::CRC_FILE, _fileVersions);
}

// --- Writing ---

bool FileVersionsByGroup::SaveJsonString(const std::string& name, std::string_view text) {
    // The catch is needed for GetJsonPath, which throws on a name that isn't allowed;
    // WriteTextToFile itself turns a FileError during the write into false.
    try {
        return FileResourcesLoader::WriteTextToFile(GetJsonPath(name), text);
    } catch (const FileError& error) {
        LogError(TAG + error.what());
        return false;
    }
}

void FileVersionsByGroup::SaveFileWithVersion(const std::string& name, std::string_view text,
                                              std::int64_t version) {
    // The version may be recorded only after the file is written. In the other order, a failed
    // write would leave old content listed under the new version.
    if (!SaveJsonString(name, text)) return;
    _fileVersions[name] = version;
    SaveJson(FileResourcesLoader::CRC_FILE, _fileVersions);
}

// Leaves the version table as it is. If the removed copy was the newer one, the next load fails to
// read it, drops its version and turns to the packaged copy.
void FileVersionsByGroup::RemoveJson(const std::string& name, bool needError) {
    try {
        Files::Delete(GetJsonPath(name));
    } catch (const FileError& error) {
        if (needError) LogError("Can't remove " + GetFilesGroupPath() + name + ".json\n" + error.what());
    }
}

// --- Versions, paths and sizes ---

std::int64_t FileVersionsByGroup::GetMax(const std::string& name) const {
    return std::max(GetFromFiles(name), GetFromResources(name));
}

FileVersionsByGroup::Versions FileVersionsByGroup::GetMaxFilesVersion() const {
    Versions versions;
    // Going through both tables also covers files that are listed in only one. Stored version 3
    // and packaged version 5 give 5.
    for (const Versions* table : {&_resourceVersions, &_fileVersions})
        for (const auto& [name, version] : *table) versions[name] = GetMax(name);
    return versions;
}

std::string FileVersionsByGroup::GetFilesGroupPath() const {
    // Group 3 gets the folder "grp_3", while files of no group lie directly in the persistent
    // folder. GetSavedGroupsNums searches for this same prefix, so the two must change together.
    return Folders::Persistent() + (_group < 1 ? "/" : "/grp_" + std::to_string(_group) + "/");
}

std::string FileVersionsByGroup::GetResourcesGroupPath() const {
    return _group < 1 ? "Static/" : "Static/grp_" + std::to_string(_group) + "/";
}

std::string FileVersionsByGroup::GetJsonPath(const std::string& name) const {
    // Checked before the path is built, so a name with "/" or "." can't lead out of the group's
    // folder.
    if (!IsPlain(name)) throw FileError("\"" + name + "\" can't be the name of a stored file");
    return GetFilesGroupPath() + name + ".json";
}

std::int64_t FileVersionsByGroup::GetGroupSize() const {
    return Files::FolderSize(GetFilesGroupPath());
}

std::int64_t FileVersionsByGroup::GetFileSize(const std::string& name) const {
    return Files::Size(GetJsonPath(name));
}

std::int64_t FileVersionsByGroup::TryGetFileSize(const std::string& name) const {
    try {
        return GetFileSize(name);
    } catch (const FileError&) {
        return -1;
    }
}
