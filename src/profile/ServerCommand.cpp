/*
 * Splits a chat-like message such as `/say a b` into a name without the slash and its arguments.
 */
#include "profile/ServerCommand.h"

// Keeps empty pieces: "a,,b" split at commas gives "a", "" and "b". The pieces point into `text`.
static std::vector<std::string_view> Split(std::string_view text, char mark) {
    std::vector<std::string_view> pieces;
    for (std::size_t end; (end = text.find(mark)) != text.npos; text.remove_prefix(end + 1))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

std::optional<ServerCommand> ServerCommand::Parse(std::string_view message) {
    if (!message.starts_with('/')) return {};
    const std::size_t blank = message.find(' ');
    ServerCommand command{std::string(message.substr(0, blank).substr(1))};
    if (blank == message.npos) return command;

    // Pieces between quotation marks alternate, and the first is unquoted, hence the flip before
    // use. `"red car"` gives "", "red car" and "", so one argument with its blank.
    bool isQuoted = true;
    for (const std::string_view piece : Split(message.substr(blank + 1), '"')) {
        isQuoted = !isQuoted;
        if (piece.empty()) continue;
        for (const std::string_view word : isQuoted ? std::vector{piece} : Split(piece, ' '))
            command.Arguments.emplace_back(word);
    }
    return command;
}
