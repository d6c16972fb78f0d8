#pragma once

#include "app/ServerChoice.h"
#include "engine/draw/Window.h"

#include <stdexcept>
#include <string>
#include <vector>

/// The options with which the program was started.
struct CommandLine {
    bool help = false;
    bool verbose = false; ///< prints all messages of the log, not only errors and warnings
    bool editor = false;  ///< opens the level editor
    ServerChoice server;
    std::string shot; ///< file for a picture that is written instead of opening a window
    int width = 0;    ///< width of each drawn frame in pixels; 0 for the default
    int height = 0;
    Window::Drawing drawing = Window::Drawing::Best;
    std::string locale;
    double at = 1; ///< seconds that pass before the picture is taken
    /// With `shot`: frames to put into the picture; otherwise: frames until the program quits.
    int frames = 0;
    double every = 0;            ///< with `shot`: seconds from one frame to the next; 0 for every frame
    int level = 0;               ///< level to play, edit or measure; 0 if none is given
    int trial = 0;               ///< games that the bot plays for each win rate that --trial prints
    std::string player = "good"; ///< how well the bot plays with `trial`
    bool checkLevels = false;
    int curves = 0;  ///< games that the bot plays for each win-rate curve of the level
    int wander = 0;  ///< seed for a run in which the program taps at random
    int taps = 2000; ///< with `wander`: number of random taps
    /// With `wander`: approximate number of taps between two comparisons of the game with a copy of itself.
    int compare = 250;
    std::string sheet; ///< picture to write, which shows all files in `pictures` side by side
    std::vector<std::string> pictures;
    std::string scene; ///< template or `Moment` to show, or level to edit; empty if none is given
    /// One of the given options that concern the player's own saved game or its server, such as --data; empty
    /// if there is none. `BotShow` can't be combined with such an option.
    std::string ownGame;

    /// Thrown by `Read`. `what()` tells the user what is wrong with the options.
    struct Error : std::runtime_error {
        using std::runtime_error::runtime_error;
    };
    static CommandLine Read(int count, char** words);
    static std::string Help();
};
