#pragma once

#include "devtools/wander/watches/Watch.h"

/// Checks that the screen reacts. Input must not be locked for more than 20 seconds, except in a level's
/// finale. Within a minute, the top window, the shown controls or a level's moves must change, or a list must
/// move. Also checks that the player can always get back to the menu, and from there into a level.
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
    int _vainPlays = 0; ///< number of taps on the play button since the last start of a level or of the game
};
