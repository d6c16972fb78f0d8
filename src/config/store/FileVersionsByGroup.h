#pragma once

#include "engine/data/Records.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Reads the version of a file as any 64-bit integer. Without this converter, versions above 2^53 would be
/// cut to 2^53.
extern const Converter ExactVersion;

/// The configuration files of one group of players. A file can have two copies: one comes with the game, and
/// a newer one can be downloaded and stored on the device. The copy with the higher version is read; the file
/// "files_crc" lists the versions. If a stored copy can't be used, its version is deleted, and the packaged
/// copy is read.
///
/// Names of files come from the server, too, so they may only have letters, digits, "_" and "-".
class FileVersionsByGroup {
public:
    using Versions = OrderedMap<std::string, std::int64_t>;

    /// Reads the versions of a group's files. A number below 1 stands for the files that belong to no group.
    explicit FileVersionsByGroup(std::int64_t group);

    // --- Functions that read the newer copy of a file; empty if that fails ---

    template <class T>
    std::optional<T> LoadJson(const std::string& name) {
        T value{};
        return LoadInto(name, &value, kindOf<T>) ? std::optional<T>(std::move(value)) : std::nullopt;
    }
    /// Reads a file into `value`: the stored copy if that is newer and usable, and otherwise the packaged
    /// copy. False if nothing could be read.
    bool LoadInto(const std::string& name, void* value, const Kind& kind,
                  const std::function<bool()>& isUsable = {});
    std::optional<std::string> LoadText(const std::string& name);
    /// The lines of a file's newer copy. If `isUsable` accepts no line of a stored copy, the packaged copy is
    /// read instead.
    std::optional<std::vector<std::string>> LoadLines(const std::string& name,
                                                      bool (*isUsable)(std::string_view line) = nullptr);

    // --- Functions that read only the stored copy (File) or the packaged one (Resources) ---

    /// Reads the stored copy of a file. Throws a FileError or a JsonError if that fails. The result is empty
    /// if the file has no usable content.
    template <class T>
    std::optional<T> LoadJsonFromFile(const std::string& name) const {
        T value{};
        return LoadFromFile(name, &value, kindOf<T>) ? std::optional<T>(std::move(value)) : std::nullopt;
    }
    template <class T>
    std::optional<T> TryLoadJsonFromFile(const std::string& name) const {
        try {
            return LoadJsonFromFile<T>(name);
        } catch (const std::exception&) {
            return {};
        }
    }
    template <class T>
    std::optional<T> LoadJsonFromResources(const std::string& name) const {
        T value{};
        return LoadFromResources(name, &value, kindOf<T>) ? std::optional<T>(std::move(value)) : std::nullopt;
    }

    // --- Writing ---

    bool SaveJsonString(const std::string& name, std::string_view text);
    template <class T>
    bool SaveJson(const std::string& name, const T& value) {
        return SaveJsonString(name, WriteJson(value));
    }
    /// Writes a file and records its version. If the file can't be written, the old version stays recorded.
    void SaveFileWithVersion(const std::string& name, std::string_view text, std::int64_t version);
    template <class T>
        requires(!std::is_convertible_v<const T&, std::string_view>)
    void SaveFileWithVersion(const std::string& name, const T& value, std::int64_t version) {
        SaveFileWithVersion(name, WriteJson(value), version);
    }
    void RemoveJson(const std::string& name, bool needError = false);

    // --- Versions of the stored and the packaged copies; 0 for a file without one ---

    std::int64_t GetFromFiles(const std::string& name) const { return _fileVersions.Get(name); }
    std::int64_t GetFromResources(const std::string& name) const { return _resourceVersions.Get(name); }
    std::int64_t GetMax(const std::string& name) const;
    /// For each file, the higher of two versions: that of the stored copy, and that of the packaged one.
    Versions GetMaxFilesVersion() const;

    // --- Paths and sizes ---

    std::string GetFilesGroupPath() const;
    std::string GetResourcesGroupPath() const;
    /// The path of a file's stored copy. Throws a FileError if the name has characters that aren't allowed.
    std::string GetJsonPath(const std::string& name) const;
    std::string GetResourcesPath(const std::string& name) const { return GetResourcesGroupPath() + name; }
    /// The size of all stored files of the group, in bytes.
    std::int64_t GetGroupSize() const;
    std::int64_t GetFileSize(const std::string& name) const;
    /// The size of a file's stored copy in bytes; -1 if it can't be read.
    std::int64_t TryGetFileSize(const std::string& name) const;

private:
    bool LoadFromFile(const std::string& name, void* value, const Kind& kind) const;
    bool LoadFromResources(const std::string& name, void* value, const Kind& kind) const;
    std::optional<std::string> LoadText(const std::string& name, const std::string& what);
    /// The group whose packaged files are read: this group, or group 1 if this one has none.
    const FileVersionsByGroup& Packaged() const;
    std::optional<std::string> PackagedText(const std::string& name) const;
    bool IsStoredNewer(const std::string& name) const { return GetFromFiles(name) > GetFromResources(name); }
    void DropVersion(const std::string& name);

    std::int64_t _group;
    Versions _fileVersions;
    Versions _resourceVersions;
};
