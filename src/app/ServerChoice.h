#pragma once

#include <string>

/// Whom the game talks to, as the command line says. Without a word it is the stand-in server in this
/// process.
struct ServerChoice {
    std::string address; ///< of a real one
    bool offline = false;
    bool inPage = false; ///< start as a hosting web page would have it
    std::string dataFolder;
    int servePort = 0; ///< be the stand-in server for other games, and no game

    /// False for anything but a web address.
    bool SetAddress(std::string text);
    /// Before anything reads a file.
    void UseDataFolder() const;
    void PlugIn() const;
    /// Until the program is ended.
    void Serve() const;
};
