#pragma once

#include "devtools/wander/Walk.h"
#include "profile/PushesMeanwhile.h"

struct ServerUser;

/// Excuses refusals by the stand-in server that have a harmless reason: the device has missed a push message,
/// and so has an older state of the player's team than the server. Once the device has the present state,
/// refusals are faults again.
class ExcusedRefusals : public Counted {
public:
    static constexpr int LongestTimeOut = 15; ///< time-out of a request, in seconds
    static constexpr double UntilAskedAgain = 1e9;

    explicit ExcusedRefusals(Walk& walk);

    /// Excuses refusals from now on, until the device has asked the server for the player's data again, or
    /// until so many seconds have passed.
    void Excuse(double seconds = UntilAskedAgain);
    /// Called before the clock jumps. Excuses the refusal of a request that was sent in time, but reaches the
    /// server hours or days later.
    void ExcuseRequestUnderWay();
    void Step();

private:
    void OnLaunched();
    void OnTold(const ServerUser& player);

    Walk& _walk;
    /// Tells whether pushes have come since the device last asked the server for the player's data.
    std::optional<PushesMeanwhile> _sinceAsked;
    double _until = 0, _untilGiftIsSeen = 0;
};
