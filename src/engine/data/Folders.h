#pragma once

#include <string>

/// The folders in which the game keeps its files. The environment (GAME_DATA, GAME_CACHE, GAME_DEVICE,
/// GAME_ASSETS), the command line and tests can choose others.
class Folders {
public:
    /// The folder for progress, settings and stored configuration.
    static const std::string& Persistent();
    /// The folder for files that can be downloaded or made again.
    static const std::string& Cache();
    /// The folder for the secrets that LastingSecret keeps.
    static const std::string& Device();
    /// The folder of the files that come with the game.
    static const std::string& Assets();
    /// The folder of the files that come with the game, even if SetAssets has chosen another one.
    static std::string Packaged();

    /// Turns an asset's name, such as "img/icons/Star.svg", into the path of its file. After
    /// Catalogues::Fetch has got the file, the path leads to the downloaded copy.
    static std::string Asset(const std::string& file);
    /// The folder of the assets that Catalogues has downloaded.
    static std::string Fetched() { return Cache() + "/assets"; }
    static void PreferFetched(const std::string& file);

    static void SetPersistent(std::string path);
    static void SetCache(std::string path);
    static void SetDevice(std::string path);
    static void SetAssets(std::string path);

private:
    struct Places;
    static Places& Chosen();
};
