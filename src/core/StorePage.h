#pragma once

#include "engine/core/Promise.h"

#include <string>

/// The pages of programs in the app store: of this program, or of another one with the given package name.
class StorePage {
public:
    static std::string GetPackageName();
    /// Opens the page in the store's own program, or else in the browser. Without a name, opens the page of
    /// this program.
    static Promise<> GoToStore(std::string packageName = "");
    static std::string ShareUrl(const std::string& packageName = "");
};
