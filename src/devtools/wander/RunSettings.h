#pragma once

#include "engine/core/Geometry.h"

#include <string>

class Dice;

/// The random settings for one run of random taps, such as the player's level, the device, and how often
/// something goes wrong.
struct RunSettings {
    explicit RunSettings(Dice& dice);

    int firstLevel;
    bool speaksRussian;
    Vector2Int screen;
    int framesAPicture; ///< frames that run at once during a touch; 2 or 4 simulate a slow device
    bool isAskedForConsent;

    // The greater the number, the more rarely something happens.
    int stepsPerMishap;
    int stepsPerRestart;
    int stepsPerAbsence;
    int stepsPerGift;
    /// On a spree, the player prefers buttons that lead into levels.
    int stepsPerSpree;

    bool isInPage;    ///< true if the game runs in a social network's web page, and not on a phone
    int weeksPerWeek; ///< speed of the event calendar; 1 is the usual speed

    /// How the stand-in server answers.
    enum class Server {
        Kind,       ///< the stand-in server's usual behaviour
        Unheeding,  ///< refuses the requests "online" and "profile"
        PlainSpoken ///< leaves the time out of most answers, and adds keys that the game doesn't know
    } server;

    std::string Describe() const;
};
