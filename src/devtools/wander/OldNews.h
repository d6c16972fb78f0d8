#pragma once

#include "devtools/wander/Walk.h"
#include "profile/PushesMeanwhile.h"

struct ServerUser;

/// News that didn't get through leave the device with an older picture of the player's team than the
/// server's. What it asks for then may be refused, which is excused until it has caught up.
class OldNews : public Counted {
public:
    static constexpr int LongestTimeOut = 15; ///< of a request, in seconds
    static constexpr double UntilAskedAgain = 1e9;

    explicit OldNews(Walk& walk);

    /// From now on, until the device has asked the server for the player again, or for so many seconds.
    void Excuse(double seconds = UntilAskedAgain);
    /// The clock is about to jump: a request under way was made in time, and arrives hours or days later.
    void ExcuseRequestUnderWay();
    void Step();

private:
    void OnLaunched();
    void OnTold(const ServerUser& player);

    Walk& _walk;
    std::optional<PushesMeanwhile> _sinceAsked; ///< since the server itself was asked for the player
    double _until = 0, _untilGiftIsSeen = 0;
};
