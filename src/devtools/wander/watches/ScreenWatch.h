#pragma once

#include "devtools/wander/watches/Watch.h"

/// The screen answers: input isn't locked for more than twenty seconds, and within a minute of tapping
/// something changes of what a player can do, or a list moves. And it lets the player go: nobody is kept from
/// the menu for long, nor from a level.
class ScreenWatch : public Watch {
public:
    explicit ScreenWatch(Walk& walk);

    void AfterStep() override;

private:
    void Forget();
    void OnTapping(const Object& control);

    std::string _seen;
    double _seenSince = 0;
    int _tapsAtMenu = 0;
    int _vainPlays = 0; ///< since the last level that has begun
};
