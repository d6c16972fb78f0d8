#pragma once

#include "engine/data/Folders.h"

/// Where the game may keep documents and temporary files.
class PathUtil {
public:
    static std::string GetDocumentFolderPath() { return Folders::Persistent(); }
    static std::string GetDocumentFilePath(const std::string& fileName) {
        return GetDocumentFolderPath() + "/" + fileName;
    }
    static std::string GetTemporaryCacheFolderPath() { return Folders::Cache(); }
    static std::string GetTemporaryCacheFilePath(const std::string& fileName) {
        return GetTemporaryCacheFolderPath() + "/" + fileName;
    }
    /// Phones have no folder beside the application that may be written.
    static std::string GetApplicationPath() { return GetTemporaryCacheFolderPath(); }
    static std::string GetApplicationFilePath(const std::string& fileName) {
        return GetTemporaryCacheFilePath(fileName);
    }
    static std::string GetStreamingAssetsPath() { return Folders::Assets(); }
    static std::string GetStreamingAssetsFilePath(const std::string& fileName) {
        return GetStreamingAssetsPath() + "/" + fileName;
    }
};
