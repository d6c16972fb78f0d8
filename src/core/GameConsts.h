#pragma once

#include "engine/core/Counted.h"

#include <string>

struct AttributionSettings {
    std::string AppId;
    std::string DevKey;
};

/// Under which names and keys stores and other outside services know this build.
class GameConsts : public Counted {
public:
    static constexpr const char* IAPPrefixDefault = "kx_";
    static constexpr const char* BuildNameForModel = "main";

    GameConsts();

    std::string AppId;
    std::string UpdateLink; ///< the application's page in the store
    std::string GCMProjectNumber;
    std::string GDPRUrl1;
    std::string GDPRUrl2;
    ::AttributionSettings AttributionSettings;

    /// Of the game's server; "" for a build that is neither for tests nor for players.
    static std::string ServerEntryPoint();
    static std::string UpdateStaticEntryPoint();
    static std::string FacebookAppId();
    static int VkAppId();
    static std::string GoogleSignInClientId();
    static std::string GooglePlayPublicKey();
    /// The network that players of this language are asked for first.
    static std::string NeedSocialNetwork();
};
