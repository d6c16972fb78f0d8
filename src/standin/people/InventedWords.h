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
    Team Teams[7]; ///< in the order in which InventedTeams founds them

    // Sentences for the teams' chats, in the same order in each language. "{}" stands for the name of the
    // player who is spoken to, and in `Talk` for the number of a level.
    const char *Greetings[6], *Arrivals[6]; ///< written to a new member, and by a new member
    /// Answers to a player's first line in several hours, and to later lines that aren't questions.
    const char *Hellos[12], *Nods[2];
    const char *Cheers[16], *Thanks[8];
    /// Lines about the player's day and about the game; InventedTeams.cpp says when each one fits.
    const char* Talk[137];

    std::vector<const char*> Sentences() const;
    /// Puts a name or a number in the place of "{}". Without a name, "Welcome, {}!" becomes "Welcome!".
    static std::string Say(std::string_view sentence, std::string_view filling);
    /// The text in the place of "{}", if a line of the chat was made from this sentence. Otherwise nothing.
    static std::optional<std::string_view> FillingIn(std::string_view line, std::string_view sentence);
    /// Translates a line of the chat into the other language. A line that wasn't made from one of the
    /// sentences stays as it is.
    std::string Translated(const std::string& line, const InventedWords& other) const;

    /// The code of the language for `Now`. InProcessTransport sets it to the game's language before it hands
    /// the server a request.
    static inline std::string Spoken = "en";

    static const InventedWords& Now() { return In(Spoken); }
    /// The words in this language; the English ones if there are none.
    static const InventedWords& In(std::string_view language);
};
