#pragma once

#include "devtools/wander/watches/Watch.h"

/// Whoever plays on several devices goes on where the last one has left off. A connected game that is behind
/// the server's, with nobody asked about it, is about to overwrite that. It has a while to find out.
class DeviceWatch : public Watch {
public:
    using Watch::Watch;

    void AfterStep() override;
    void AtEnd() override { AfterStep(); }

private:
    std::optional<double> _behindSince; ///< in the walk's seconds
};
