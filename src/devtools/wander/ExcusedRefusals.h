#pragma once

#include "devtools/wander/Walk.h"
#include "profile/PushesMeanwhile.h"

struct ServerUser;

/// Lets `LogWatch` ignore refusals by the stand-in server while the device may have an outdated state of the
/// player's team, such as after a missed push message.
class ExcusedRefusals : public Counted {
public:
    static constexpr int LongestTimeOut = 15; ///< time-out of a request, in seconds
    static constexpr double UntilAskedAgain = 1e9;

    explicit ExcusedRefusals(Walk& walk);

    /// Excuses refusals for so many seconds, or until the device has got the player's present data from the
    /// server.
    void Excuse(double seconds = UntilAskedAgain);
    /// Excuses the refusal of a request that is already on its way.
    void ExcuseRequestUnderWay();
    void Step();

private:
    void OnLaunched();
    void OnTold(const ServerUser& player);

    Walk& _walk;
    /// Tells whether pushes about the player's team have come since the device last asked the server for the
    /// player's data.
    std::optional<PushesMeanwhile> _sinceAsked;
    double _until = 0, _untilGiftIsSeen = 0;
};
