#pragma once

#include "devtools/wander/watches/Watch.h"

/// Checks that the player's items have the same numbers on the screen, in the model, in the profile and in
/// its file, and that no number is ever negative.
class CountWatch : public Watch {
public:
    using Watch::Watch;

    void AfterStep() override;
    void AtRest() override;

private:
    void Compare(std::string_view what, const std::string& shown, std::int64_t saved);
};
