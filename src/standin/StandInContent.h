#pragma once

#include <optional>
#include <string>
#include <string_view>

/// A catalogue of content that devices can download from the stand-in server, to test the download. It lists
/// only scenes that the game has anyway.
class StandInContent {
public:
    static constexpr const char *Folder = "/content", *Catalogue = "scenes.json";

    /// The text of the catalogue, or of a file that the catalogue lists. Nothing for any other path.
    static std::optional<std::string> Read(std::string_view path);
};
