#pragma once

#include "engine/core/Promise.h"

#include <string>

/// Finds out by which link the player came to install the game.
class MobileInstallRef : public Counted {
public:
    Promise<> Init();
    void UpdateRef(const std::string& newRef);
};
