#pragma once

#include "devtools/wander/watches/Watch.h"

/// Checks that the screen reacts. Input must not be locked for more than 20 seconds. Within a minute, the
/// controls that the player can use must change, or a list must move. Also checks that the player can always
/// get back to the menu, and from there into a level.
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
    int _vainPlays = 0; ///< number of taps on the play button since a level has last begun
};
