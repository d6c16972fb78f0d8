#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A command that the server sends to the program in a text message: /name argument "quoted argument".
struct ServerCommand {
    std::string Name;
    /// The arguments without their quotation marks. Spaces between a quoted argument and another one add
    /// empty arguments.
    std::vector<std::string> Arguments;

    /// Reads a command from the server's message. Empty if the message doesn't begin with "/": then it is a
    /// text for the player.
    static std::optional<ServerCommand> Parse(std::string_view message);
};
