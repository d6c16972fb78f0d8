#pragma once

#include <string>
#include <vector>

/// Reads all texts on the screen for what a template's maker overlooks in the other language: a key or a
/// parameter that shows, lines that leave their box or the screen, a word cut in two; and for a Yes left of
/// its No.
class Proofreader {
public:
    /// One line for each, with the path of its object.
    static std::vector<std::string> Faults();
};
