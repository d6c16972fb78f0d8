#pragma once

#include "engine/data/TemplateNode.h"

#include <optional>

/// Reads the XML files of templates. assets/README.md describes their language.
class TemplateReader {
public:
    /// Reads a template's file, and joins it with the templates that it is built on. Nothing if the file is
    /// missing or broken.
    static std::optional<TemplateNode> Read(const std::string& path);
    static bool Exists(const std::string& path);
    /// Drops the cached files on which other templates are built, so that they are read again.
    static void Forget();
};
