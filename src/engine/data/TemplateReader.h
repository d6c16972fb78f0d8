#pragma once

#include "engine/data/TemplateNode.h"

#include <optional>

/// Reads template files; their language is described in assets/README.md.
class TemplateReader {
public:
    /// The file's tree, joined with those it is built on. Nothing if the file is missing or broken; only the
    /// latter is logged.
    static std::optional<TemplateNode> Read(const std::string& path);
    static bool Exists(const std::string& path);
    /// Files that others are built on are kept after the first reading, until this.
    static void Forget();
};
