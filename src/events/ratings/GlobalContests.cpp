/*
 * Ties the weekly contest's class to its field in the server's data, and finds the current
 * contest, with null as the result while the global data doesn't exist.
 */
#include "events/ratings/GlobalContests.h"

#include "core/Game.h"
#include "events/GlobalData.h"

GlobalContests::GlobalContests()
    : GlobalEventScheduled(
          {KindOf<UserEventWeeklyContest, &ServerContests::Weekly>(UserEventWeeklyContest::TYPE)}) {}

UserContestBase* GlobalContests::Weekly() {
    return Game::Global && Game::Global->Contests ? Game::Global->Contests->Current() : nullptr;
}
