#pragma once

#include <string>

/// Where the game keeps its files. By default the places that the desktop sets aside for a program of this
/// name; the environment (GAME_DATA, GAME_CACHE, GAME_DEVICE,
/// GAME_ASSETS), the command line and tests can choose others.
/// Paths have no slash at their end.
class Folders {
public:
    /// Progress, settings, stored configuration: kept until the player removes the game.
    static const std::string& Persistent();
    /// What can be fetched or made again.
    static const std::string& Cache();
    /// By what others know this device again: it is no part of an installation, and outlasts it.
    static const std::string& Device();
    /// What is packaged with the game; only read.
    static const std::string& Assets();
    /// Where that is, whatever was chosen since.
    static std::string Packaged();

    /// The full path of an asset's file ("img/icons/Star.svg"): a newer one that was fetched from a server
    /// goes before the packaged one.
    static std::string Asset(const std::string& file);
    /// Of everything that Catalogues fetches.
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
