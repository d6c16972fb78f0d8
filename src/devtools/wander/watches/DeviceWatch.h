#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// Checks that the player can change devices without losing anything. The device's saved game may lack levels
/// or prizes of the server's only for a while, and the server's may lack prizes of the device's only for a
/// while. Nothing is checked until it is decided which of the two goes on.
class DeviceWatch : public Watch {
public:
    explicit DeviceWatch(Walk& walk);

    void AfterStep() override;
    void AtEnd() override { AfterStep(); }

private:
    std::string Difference() const;
    std::string DifferenceTo(const StandInAccount& account) const;

    std::string _difference;
    /// The time at which the present difference was first seen, as given by `Walk::Seconds`.
    double _since = 0;
};
