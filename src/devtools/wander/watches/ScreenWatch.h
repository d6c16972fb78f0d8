#pragma once

#include "devtools/wander/watches/Watch.h"

/// The screen answers: within a minute of tapping, something changes of what a player can do. And it lets the
/// player go: nobody is kept from the menu for long.
class ScreenWatch : public Watch {
public:
    explicit ScreenWatch(Walk& walk);

    void AfterStep() override;

private:
    void Forget();

    std::string _seen;
    double _seenSince = 0;
    int _tapsAtMenu = 0;
};
