#pragma once

#include "engine/core/Promise.h"

#include <string>

/// The page of this game, or of another one, in the store.
class StorePage {
public:
    static std::string GetPackageName();
    /// Without a name: of this game.
    static Promise<> GoToStore(std::string packageName = "");
    static std::string ShareUrl(const std::string& packageName = "");
};
