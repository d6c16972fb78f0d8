#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A named state of the game, such as a board with a certain bomb. Code sets it up directly, so that it can
/// be looked at without playing up to it:
///     static const Moment tnt("Board/Tnt", [] { … });
/// `./play --shot picture.png Board/Tnt` draws it, `./play Board/Tnt` opens it.
class Moment {
public:
    using Begin = void (*)();
    Moment(std::string name, Begin begin);

    static bool Start(std::string_view name);
    static std::vector<std::string> Names();
};
