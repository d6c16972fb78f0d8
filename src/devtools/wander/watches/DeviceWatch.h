#pragma once

#include "devtools/wander/watches/Watch.h"

struct StandInAccount;

/// Whoever plays on several devices goes on where the last one has left off. A connected game that is behind
/// the server's, with nobody asked about it, is about to overwrite that; one that is ahead of it for long
/// would not be found again on another device. Each has a while to find out.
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
