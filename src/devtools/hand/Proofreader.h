#pragma once

#include <string>
#include <vector>

/// Finds mistakes in the texts on the screen, such as a text that is wider than its box.
class Proofreader {
public:
    /// A line for each mistake, with the path of the text's object.
    static std::vector<std::string> Faults();
};
