#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The names of the invented players and of their teams, and what the players say, in one language. Each
/// language has a source of its own beside this one.
struct InventedWords {
    struct Team {
        const char *Name, *Description;
    };

    const char* Names[48];
    Team Teams[7]; ///< in the order in which they are founded: see InventedTeams

    // What is said, the same in every language. "{}" is the name of whom it is said to, or in their talk the
    // number of a level.
    const char *Greetings[6], *Arrivals[6]; ///< to a newcomer, and the newcomer's own first words
    const char *Hellos[12], *Nods[2]; ///< to who has been silent for long, and to whatever else one says
    const char *Cheers[16], *Thanks[8];
    const char* Talk[137]; ///< InventedTeams knows the occasion for each

    std::vector<const char*> Sentences() const;
    /// With a name or a number. Who has chosen no name isn't addressed by a number: "Welcome, {}!" is
    /// "Welcome!".
    static std::string Say(std::string_view sentence, std::string_view filling);
    /// What stands in the place of "{}", if the line is this sentence.
    static std::optional<std::string_view> FillingIn(std::string_view line, std::string_view sentence);
    /// The line as it would be said in the other language.
    std::string Translated(const std::string& line, const InventedWords& other) const;

    /// The language that the game is played in. The game's own transport keeps it up to date.
    static inline std::string Spoken = "en";

    static const InventedWords& Now() { return In(Spoken); }
    /// English, if they don't speak it.
    static const InventedWords& In(std::string_view language);
};
