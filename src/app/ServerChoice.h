#pragma once

#include <string>
#include <vector>

class StandInServer;

/// Whom the game talks to, as the command line says. Without a word it is the stand-in server in this
/// process.
struct ServerChoice {
    std::string address; ///< of a real one
    bool offline = false;
    bool inPage = false; ///< start as a hosting web page would have it
    std::string dataFolder;
    int servePort = 0; ///< be the stand-in server for other games, and no game

    /// What `--say` switches on in the stand-in server, such as the debug console.
    std::vector<void (*)(StandInServer&)> orders;

    /// False for anything but a web address.
    bool SetAddress(std::string text);
    /// False for a word that the stand-in doesn't know.
    bool AddOrder(std::string_view word);
    /// Before anything reads a file.
    void UseDataFolder() const;
    void PlugIn() const;
    /// To the stand-in that is plugged in, if one is.
    void GiveOrders() const;
    /// Until the program is ended.
    void Serve() const;
};
