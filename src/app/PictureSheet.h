#pragma once

#include <string>
#include <vector>

/// Picture files laid side by side on one sheet, so that many screens can be compared at a glance.
class PictureSheet {
public:
    /// Row by row, each on a field as large as the largest. Throws for a file that is no picture.
    static void Write(const std::string& sheet, const std::vector<std::string>& files);
};
