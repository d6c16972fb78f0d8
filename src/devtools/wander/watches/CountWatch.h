#pragma once

#include "devtools/wander/watches/Watch.h"

/// Checks that the numbers of the player's items are the same in the model, in the profile and in its file,
/// and never negative. The numbers of coins and stars must also be the same on the screen.
class CountWatch : public Watch {
public:
    using Watch::Watch;

    void AfterStep() override;
    void AtRest() override;

private:
    void Compare(std::string_view what, const std::string& shown, std::int64_t saved);
};
