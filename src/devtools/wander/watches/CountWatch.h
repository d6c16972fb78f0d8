#pragma once

#include "devtools/wander/watches/Watch.h"

/// At rest the counters on the screen, the model, the profile and its file all say the same, and no count is
/// ever negative.
class CountWatch : public Watch {
public:
    using Watch::Watch;

    void AfterStep() override;
    void AtRest() override;

private:
    void Compare(std::string_view what, const std::string& shown, std::int64_t saved);
};
