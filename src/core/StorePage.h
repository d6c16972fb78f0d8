#pragma once

#include <string>

/// The page of this game, or of another one, in the store.
class StorePage {
public:
    static std::string GetPackageName();
    /// Without a name: of this game.
    static void GoToStore(const std::string& packageName = "");
    static std::string ShareUrl(const std::string& packageName = "");
};
