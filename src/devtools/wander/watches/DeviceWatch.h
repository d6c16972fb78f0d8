#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// A player who changes devices goes on where the last one left off. So a connected game may differ from the
/// server's only for a while, unless the player is to choose between them: a game that is behind would
/// overwrite the server's, and one that is ahead would be missing on the other devices.
class DeviceWatch : public Watch {
public:
    explicit DeviceWatch(Walk& walk);

    void AfterStep() override;
    void AtEnd() override { AfterStep(); }

private:
    std::string Difference() const;
    std::string DifferenceTo(const StandInAccount& account) const;

    std::string _difference;
    double _since = 0; ///< in the walk's seconds
};
