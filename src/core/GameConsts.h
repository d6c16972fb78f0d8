#pragma once

#include "engine/core/Counted.h"

#include <string>

struct AttributionSettings {
    std::string AppId;
    std::string DevKey;
};

/// The ids and keys that this program has at app stores and other outside services, and the addresses of its
/// servers and web pages.
class GameConsts : public Counted {
public:
    static constexpr const char* IAPPrefixDefault = "kx_";
    static constexpr const char* BuildNameForModel = "main";

    GameConsts();

    std::string AppId;
    std::string UpdateLink; ///< address of this program's page in the app store
    std::string GCMProjectNumber;
    std::string GDPRUrl1;
    std::string GDPRUrl2;
    ::AttributionSettings AttributionSettings;

    /// The base address of the game's server.
    static std::string ServerEntryPoint();
    static std::string UpdateStaticEntryPoint();
    static std::string FacebookAppId();
    static int VkAppId();
    static std::string GoogleSignInClientId();
    static std::string GooglePlayPublicKey();
    /// The code of the social network for the player's language: VKontakte for Russian, else Facebook.
    static std::string NeedSocialNetwork();
};
