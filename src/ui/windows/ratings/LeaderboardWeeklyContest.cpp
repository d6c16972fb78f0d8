/*
 * Decides on enabling whether the contest's page or the lock page is shown, and joins the contest
 * once the player is on the ratings screen. The lock page fills in its own texts when it is
 * enabled.
 */
#include "ui/windows/ratings/LeaderboardWeeklyContest.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "foundation/Format.h"
#include "net/ServerLogs.h"
#include "service/WhenConnected.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/ratings/RatingsScreen.h"

COMPONENT_FIELDS(LeaderboardWeeklyContest, FIELD(_mainPage), FIELD(_lockPage));
COMPONENT_FIELDS(LeaderboardContestPageLock, FIELD(_title), FIELD(_levelNeed), FIELD(_steps));

void LeaderboardWeeklyContest::OnEnabled() {
    const Keep<UserContestBase> contest = GlobalContests::Weekly();
    if (!contest) return;
    ServerLogs::SendRatingsTab("contest", {contest->Type()});
    // A completed contest still opens its main page, even if it is no longer available, but the
    // level is required in both cases.
    const bool isOpen = contest->HaveLevel() && (contest->IsAvailable() || contest->IsCompleted());
    _mainPage->SetActive(isOpen);
    _lockPage->SetActive(!isOpen);
    Owner()->NearestAbove<MenuSlider>()->WaitOnScreenSelect<RatingsScreen>().Then(this, [contest] {
        // Checked when the screen is selected, not on enabling, because the contest's state and
        // the connection may have changed in between.
        if (contest->IsActive() && !contest->IsInited() && CanAskServer()) contest->Join();
    });
}

void LeaderboardContestPageLock::OnEnabled() {
    const UserContestBase* contest = GlobalContests::Weekly();
    // Without a contest, the rules of the default type are shown.
    const std::string type = contest ? contest->Type() : UserEventWeeklyContest::TYPE;
    _title->Set(Game::Localize("event_title_contest_" + type));
    const bool needsLevel = contest && !contest->HaveLevel();
    // The empty text clears what an earlier enabling may have left.
    _levelNeed->Set(
        needsLevel ? Game::Localize("available_from_n", {std::to_string(contest->ScheduleNeedLevel)}) : "");
    // The texts are numbered from 1, in the order of _steps: for a type "x", the first step gets
    // "x_contest_info_1".
    int number = 0;
    for (Object* step : _steps)
        step->FirstBelowOrInactive<Text>()->Set(Game::Localize(Format("{}_contest_info_{}", type, ++number)));
}
