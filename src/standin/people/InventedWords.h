#pragma once

#include <string>
#include <string_view>

/// What the invented players are called and say, and what their teams are called, in one language. Each
/// language has a source of its own beside this one.
struct InventedWords {
    struct Team {
        const char *Name, *Description;
    };

    const char* Names[48];
    Team Teams[7]; ///< in the order in which they are founded: see InventedTeams
    /// "{}" is the name of whom it is said to.
    const char *Greetings[4], *Replies[6], *Thanks[4];
    const char* Talk[12]; ///< the same remarks in every language

    /// The language that the game is played in. The game's own transport keeps it up to date.
    static inline std::string Spoken = "en";

    static const InventedWords& Now() { return In(Spoken); }
    /// English, if they don't speak it.
    static const InventedWords& In(std::string_view language);
};
