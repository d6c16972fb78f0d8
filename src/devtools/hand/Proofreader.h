#pragma once

#include <string>
#include <vector>

/// Finds mistakes in the texts on the screen that are easily overlooked in another language: the key of a
/// text or of a parameter in place of its words, texts that don't fit into their box or onto the screen, and
/// words that are cut in two. Also finds a "yes" that stands to the left of its "no".
class Proofreader {
public:
    /// A line for each mistake, with the path of the text's object.
    static std::vector<std::string> Faults();
};
