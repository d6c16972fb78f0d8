#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// Checks that the player can change devices without losing anything. The device must soon have the level and
/// the prizes that the server has saved, and must soon upload its own prizes.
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
