#pragma once

#include "engine/draw/Material.h"

#include <string>

class Text;
class UserData;

/// Shows texts that players have written, such as names. Line breaks and formatting marks in such a text have
/// no effect.
class ForeignText {
public:
    static constexpr int NameLetters = 16;

    /// A player's text in a form that can be inserted into a text of the game. After `letters` letters, "…"
    /// replaces the rest.
    static std::string Line(std::string_view foreign, int letters = NameLetters);
    /// Sets the label to a player's text, shortened so that it fits at the label's smallest font size.
    static void Show(Text* text, std::string_view foreign);
    /// Gives the label a golden shine if this player has a golden name, and otherwise the material `usual`.
    /// The player may be null.
    static void Gild(Text* text, const UserData* user, const Material& usual = {});
};
