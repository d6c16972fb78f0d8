#pragma once

#include "engine/data/Records.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Reads a file's version exactly, whatever a server numbers its files by: other numbers are kept within
/// 2^53.
extern const Converter ExactVersion;

/// The files of one player group, each in two copies: one packaged with the game, one stored on the device
/// when a newer one was downloaded. The tables of versions beside them say which copy is read. A stored copy
/// that is missing, empty or of no use loses its version: from then on the packaged one serves, and the
/// server is asked for that file again.
///
/// Names come from the server too, so all but plain ones (letters, digits, "_", "-") are refused.
class FileVersionsByGroup {
public:
    using Versions = OrderedMap<std::string, std::int64_t>;

    /// Below 1: the files of no group.
    explicit FileVersionsByGroup(std::int64_t group);

    // --- Reading the newer copy; nothing when there is none ---

    template <class T>
    std::optional<T> LoadJson(const std::string& name) {
        T value{};
        return LoadInto(name, &value, kindOf<T>) ? std::optional<T>(std::move(value)) : std::nullopt;
    }
    /// `isUsable` looks at what was read of a stored copy.
    bool LoadInto(const std::string& name, void* value, const Kind& kind,
                  const std::function<bool()>& isUsable = {});
    std::optional<std::string> LoadText(const std::string& name);
    /// The copy as text, cut at every line end.
    /// A stored one serves only when some line of it is usable.
    std::optional<std::vector<std::string>> LoadLines(const std::string& name,
                                                      bool (*isUsable)(std::string_view line) = nullptr);

    // --- Reading a certain copy ---

    /// Throws a FileError or a JsonError; an empty file is nothing.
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
    /// Both or neither: if the file can't be written, its recorded version stays too.
    void SaveFileWithVersion(const std::string& name, std::string_view text, std::int64_t version);
    template <class T>
        requires(!std::is_convertible_v<const T&, std::string_view>)
    void SaveFileWithVersion(const std::string& name, const T& value, std::int64_t version) {
        SaveFileWithVersion(name, WriteJson(value), version);
    }
    void RemoveJson(const std::string& name, bool needError = false);

    // --- Versions; 0 for a file without one ---

    std::int64_t GetFromFiles(const std::string& name) const { return _fileVersions.Get(name); }
    std::int64_t GetFromResources(const std::string& name) const { return _resourceVersions.Get(name); }
    std::int64_t GetMax(const std::string& name) const;
    /// Of every file that has one.
    Versions GetMaxFilesVersion() const;

    // --- Places ---

    std::string GetFilesGroupPath() const;
    std::string GetResourcesGroupPath() const;
    /// Throws a FileError for a name that isn't plain.
    std::string GetJsonPath(const std::string& name) const;
    std::string GetResourcesPath(const std::string& name) const { return GetResourcesGroupPath() + name; }
    /// Bytes of the stored files.
    std::int64_t GetGroupSize() const;
    std::int64_t GetFileSize(const std::string& name) const;
    /// -1 if it can't be measured.
    std::int64_t TryGetFileSize(const std::string& name) const;

private:
    bool LoadFromFile(const std::string& name, void* value, const Kind& kind) const;
    bool LoadFromResources(const std::string& name, void* value, const Kind& kind) const;
    std::optional<std::string> LoadText(const std::string& name, const std::string& what);
    /// Whose packaged files this group reads.
    const FileVersionsByGroup& Packaged() const;
    std::optional<std::string> PackagedText(const std::string& name) const;
    bool IsStoredNewer(const std::string& name) const { return GetFromFiles(name) > GetFromResources(name); }
    void DropVersion(const std::string& name);

    std::int64_t _group;
    Versions _fileVersions;
    Versions _resourceVersions;
};
