#pragma once

#include "engine/core/Geometry.h"

#include <string>

class Dice;

/// The random settings for one run of random taps: the player, the device, and how often something goes
/// wrong. In some runs the game goes on for days without a restart; in others, everything is interrupted.
struct RunSettings {
    explicit RunSettings(Dice& dice);

    int firstLevel;
    bool speaksRussian;
    Vector2Int screen;
    int framesAPicture; ///< 2 or 4 on a slow device, which shows only every second or fourth frame
    bool isAskedForConsent;

    // How often something happens, as the average number of steps in between.
    int stepsPerMishap;
    int stepsPerRestart;
    int stepsPerAbsence;
    int stepsPerGift;
    /// On a spree, several levels are played in a row, and hardly anything else is tapped.
    int stepsPerSpree;

    bool isInPage;    ///< true if the game runs in a social network's web page, and not on a phone
    int weeksPerWeek; ///< how many weeks of the event calendar pass within one week

    /// The server's behaviour in matters that the protocol leaves open.
    enum class Server {
        Kind,       ///< the stand-in server's usual behaviour
        Unheeding,  ///< refuses the requests "online" and "profile"
        PlainSpoken ///< leaves the time out of most answers, and adds keys that the game doesn't know
    } server;

    std::string Describe() const;
};
