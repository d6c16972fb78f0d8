/*
 * Picks believable crowd sizes at random, within the limits set by the real player counts.
 */
#include "ui/windows/events/hunger/HungerCrowdNumbers.h"

#include "engine/core/Random.h"
#include "events/hunger/UserHungerBase.h"

static bool Toss() {
    return Random::Share() > 0.5f;
}

/// Returns the number itself half of the time, else one more or one less.
static int About(int number) {
    const int sign = Toss() ? 1 : -1;
    return Toss() ? number + sign : number;
}

int HungerCrowdNumbers::Standing(const UserHungerBase& hunger) {
    int count = About(START_USERS_AMOUNT);
    const int steps = hunger.LastSeenScore < 0 ? hunger.CurrentScore : hunger.LastSeenScore;
    // Each level passed removes a picture half of the time, so after 6 levels about 8 of 11 are
    // left.
    for (int step = 0; step < steps; ++step) count -= Toss();
    const int room = hunger.LastSeenPlayersCount < 1 ? hunger.PlayersCount : hunger.LastSeenPlayersCount;
    // One place of the room belongs to the player.
    return std::max(0, std::min({count, room - 1, static_cast<int>(hunger.Others().size())}));
}

int HungerCrowdNumbers::Falling(const UserHungerBase& hunger, int standing) {
    const int putOut = hunger.LastSeenPlayersCount - hunger.PlayersCount - (hunger.IsLose ? 1 : 0);
    if (putOut < 1) return 0;
    const int othersLeft = std::max(0, hunger.PlayersCount - (hunger.IsLose ? 0 : 1));
    // Usually 2 to 4 fall, but never so few that more pictures than players remain. If 8 stand and
    // 3 others are left, at least 5 fall.
    return std::max(std::min({About(JUMP_ROUND_USERS_COUNT), putOut, standing}), standing - othersLeft);
}
