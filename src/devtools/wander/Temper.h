#pragma once

#include "engine/core/Geometry.h"

#include <string>

class Dice;

/// Who walks, and in what kind of world. Each seed draws its own: a calm world lets one start of the game
/// last for days, a wild one breaks everything half-way.
struct Temper {
    explicit Temper(Dice& dice);

    int firstLevel;
    bool speaksRussian;
    Vector2Int screen;
    int framesAPicture; ///< a slow device shows fewer, and hears of fingers as seldom
    bool isAskedForConsent;

    // So many steps pass, on average, from one to the next.
    int stepsPerMishap;
    int stepsPerRestart;
    int stepsPerAbsence;
    int stepsPerGift;
    /// A spree is some levels in a row, with no eye for anything else.
    int stepsPerSpree;

    bool isInPage;    ///< of a social network, not on a phone
    int weeksPerWeek; ///< of the events' timetable

    /// Servers differ where the protocol lets them.
    enum class Server {
        Kind,       ///< the stand-in as it is
        Unheeding,  ///< refuses "online" and "profile"
        PlainSpoken ///< says nothing that it needn't, such as the time, and much that the game doesn't know
    } server;

    std::string Describe() const;
};
