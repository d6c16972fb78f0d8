#pragma once

#include <string>
#include <vector>

class StandInServer;

/// The server that the game talks to, as the command line chooses it. By default, this is a stand-in server
/// that runs inside the program.
struct ServerChoice {
    std::string address; ///< address of a server outside of the program; empty if none is used
    bool offline = false;
    bool inPage = false; ///< start as if a social network's web page had opened the game
    std::string dataFolder;
    int servePort = 0; ///< port of a stand-in server for other copies of the game; 0 for none

    /// Functions that change the stand-in server's behaviour as `--say` asks.
    std::vector<void (*)(StandInServer&)> orders;

    /// Sets `address`. False if the text can't be a server's address.
    bool SetAddress(std::string text);
    /// Adds the function for a word of `--say` to `orders`. False if the word is unknown.
    bool AddOrder(std::string_view word);
    /// Makes `dataFolder` the folder for saved games and cached files, if it is set. Must be called before
    /// any of these files is read.
    void UseDataFolder() const;
    void PlugIn() const;
    /// Calls the functions in `orders`, if the game uses the stand-in server.
    void GiveOrders() const;
    /// Runs the stand-in server for other copies of the game, until the user ends the program.
    void Serve() const;
};
