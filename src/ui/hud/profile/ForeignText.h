#pragma once

#include "engine/draw/Material.h"

#include <string>

class Text;
class UserData;

/// Shows what another player has written. It may be anything, so it becomes one line of valid letters without
/// marks, and is cut to the room that it has.
class ForeignText {
public:
    static constexpr int NameLetters = 16;

    /// To be put into a text of our own; "…" stands for what is cut.
    static std::string Line(std::string_view foreign, int letters = NameLetters);
    /// As much of it as the box takes at the text's smallest size.
    static void Show(Text* text, std::string_view foreign);
    /// Shining for a player with a golden name, else in the usual look. The player may be null.
    static void Gild(Text* text, const UserData* user, const Material& usual = {});
};
