#pragma once

#include "engine/data/Folders.h"

#include <string>

/// While it lives, the game's assets are what lies in this folder.
class OtherAssets {
public:
    explicit OtherAssets(std::string folder)
        : _before(Folders::Assets()) {
        Folders::SetAssets(std::move(folder));
    }
    ~OtherAssets() { Folders::SetAssets(_before); }
    OtherAssets(const OtherAssets&) = delete;
    OtherAssets& operator=(const OtherAssets&) = delete;

private:
    const std::string _before;
};
