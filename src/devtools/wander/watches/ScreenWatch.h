#pragma once

#include "devtools/wander/watches/Watch.h"

/// Checks that the screen reacts: the input must not stay locked, and the screen must not stay still. Also
/// checks that the player can always get back to the menu, and from there into a level.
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
    int _vainPlays = 0; ///< number of taps on the play button that should have started a level, but haven't
};
