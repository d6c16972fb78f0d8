#pragma once

#include <optional>
#include <string>
#include <string_view>

/// A catalogue of further content, as the stand-in server offers it. It holds scenes that the game has
/// anyway: what matters is the way on which they come.
class StandInContent {
public:
    static constexpr const char *Folder = "/content", *Catalogue = "scenes.json";

    /// The catalogue, or a file that it names; nothing for any other path.
    static std::optional<std::string> Read(std::string_view path);
};
