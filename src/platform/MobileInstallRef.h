#pragma once

#include "engine/core/Promise.h"

#include <string>

/// Learns the mark of the link through which the game was installed: from the store, or from the game's
/// server.
class MobileInstallRef : public Counted {
public:
    Promise<> Init();
    void UpdateRef(const std::string& newRef);
};
