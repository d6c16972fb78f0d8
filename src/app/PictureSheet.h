#pragma once

#include <string>
#include <vector>

/// Puts several picture files side by side into one, so that many screens can be compared at a glance.
class PictureSheet {
public:
    /// Writes the pictures in `files` into the file `sheet`, row by row. Throws std::runtime_error if one of
    /// them isn't a picture, or if there are too many.
    static void Write(const std::string& sheet, const std::vector<std::string>& files);
};
