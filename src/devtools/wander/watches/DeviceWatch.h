#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// Checks that the player can change devices without losing anything. So the device's saved game and the
/// server's may differ only for a while, unless the player is to choose between them. If the device's were
/// older, it would overwrite the server's; if it were newer, the other devices would lack its progress.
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
