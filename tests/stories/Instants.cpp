/*
 * Copies the game's folder to numbered neighbours and later renames one back into its place, which
 * uses that copy up; the destructor removes what is left.
 */
#include "stories/Instants.h"

#include <filesystem>

namespace fs = std::filesystem;

Instants::~Instants() {
    std::error_code unheeded;
    for (std::size_t instant = 0; instant < Count(); ++instant) fs::remove_all(Copy(instant), unheeded);
}

std::string Instants::Copy(std::size_t instant) const {
    return _hand.Folder.path + "." + std::to_string(instant);
}

void Instants::Keep() {
    fs::copy(_hand.Folder.path, Copy(Count()), fs::copy_options::recursive);
    _times.push_back(_hand.Now());
}

void Instants::ReturnTo(std::size_t instant) {
    _hand.Quit();
    fs::remove_all(_hand.Folder.path);
    fs::rename(Copy(instant), _hand.Folder.path);
    // Sets the clock back as well: kept at 100 and left at 160, it passes -60.
    _hand.Pass(_times.at(instant) - _hand.Now());
}
