#pragma once

#include "app/ServerChoice.h"
#include "engine/draw/Window.h"

#include <stdexcept>
#include <string>
#include <vector>

/// What the program was asked to do.
struct CommandLine {
    bool help = false;
    bool verbose = false; ///< prints the plain messages of the log too
    bool editor = false;  ///< of the level in the file that `scene` names
    ServerChoice server;
    std::string shot; ///< a picture to write, in place of opening a window
    int width = 0;    ///< of the picture; 0 for the usual
    int height = 0;
    Window::Drawing drawing = Window::Drawing::Best;
    std::string locale;
    double at = 1;    ///< seconds that pass before the picture is taken
    int frames = 0;   ///< how many, side by side in one picture; or to play before the program quits
    double every = 0; ///< seconds from one to the next; 0 for each frame of the game
    int level = 0;    ///< to begin with; 0 for the next one
    int trial = 0;    ///< how often the bot plays each level, to tell how hard it is
    std::string player = "good"; ///< how the bot plays then
    bool checkLevels = false;
    int curves = 0;    ///< the same for each win-rate curve of a level
    int wander = 0;    ///< the seed of a run without a plan
    int taps = 2000;   ///< of that run
    int compare = 250; ///< taps of that run from one comparison to the next
    std::string sheet; ///< a picture to write, made of these files
    std::vector<std::string> pictures;
    std::string scene; ///< a template or a moment; the game itself when empty
    /// The last option that speaks of the player's own game: what shows another player's can't heed it.
    std::string ownGame;

    /// It makes no sense; says why.
    struct Error : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    static CommandLine Read(int count, char** words);
    static std::string Help();
};
