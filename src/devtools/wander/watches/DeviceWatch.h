#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// Checks that the player loses no level and no prize by a change of devices. The device must soon have the
/// level and the prizes that the server has saved, and must soon upload its own prizes.
class DeviceWatch : public Watch {
public:
    explicit DeviceWatch(Walk& walk);

    void AfterStep() override;
    void AtEnd() override { AfterStep(); }

private:
    std::string Difference() const;
    std::string DifferenceTo(const StandInAccount& account) const;

    std::string _difference;
    /// The value of `Walk::Seconds` when `_difference` last changed.
    double _since = 0;
};
