#pragma once

#include "engine/data/Folders.h"

#include <algorithm>

/// The folders for documents, temporary files and packaged assets. Paths of files have forward slashes only.
class PathUtil {
public:
    static std::string GetDocumentFolderPath() { return Folders::Persistent(); }
    static std::string GetDocumentFilePath(const std::string& fileName) {
        return Join(GetDocumentFolderPath(), fileName);
    }
    static std::string GetTemporaryCacheFolderPath() { return Folders::Cache(); }
    static std::string GetTemporaryCacheFilePath(const std::string& fileName) {
        return Join(GetTemporaryCacheFolderPath(), fileName);
    }
    /// The folder for temporary files, and not the program's own folder.
    static std::string GetApplicationPath() { return GetTemporaryCacheFolderPath(); }
    static std::string GetApplicationFilePath(const std::string& fileName) {
        return GetTemporaryCacheFilePath(fileName);
    }
    static std::string GetStreamingAssetsPath() { return Folders::Assets(); }
    static std::string GetStreamingAssetsFilePath(const std::string& fileName) {
        return Join(GetStreamingAssetsPath(), fileName);
    }

private:
    static std::string Join(const std::string& folder, const std::string& fileName) {
        std::string path = folder + "/" + fileName;
        std::ranges::replace(path, '\\', '/');
        return path;
    }
};
