#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A message of the server that is meant for the program: /name plain "quoted text".
struct ServerCommand {
    std::string Name;
    /// A blank beside a quotation mark makes an empty one.
    std::vector<std::string> Arguments;

    /// None for a message that is meant for the player.
    static std::optional<ServerCommand> Parse(std::string_view message);
};
