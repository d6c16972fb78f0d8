/*
 * Keeps the marks on the menu's buttons up to date by asking for the state in every frame, without
 * events. RatingsTab also remembers the contest rank from the last frame, and a change that
 * touches a prize starts ShowPlaceHint(). That coroutine waits until the player is free to see the
 * bubble. ContestWeeklyTab refreshes the time left once a second.
 */
#include "ui/windows/ratings/RatingsTab.h"

#include "config/Settings.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "foundation/Format.h"
#include "profile/GameChecks.h"
#include "profile/UserSettings.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextHint.h"
#include "ui/hud/profile/ForeignText.h"

COMPONENT_FIELDS(RatingsTab, FIELD(_notification));
COMPONENT_FIELDS(ContestWeeklyTab, FIELD(_timer), FIELD(_notification), FIELD(_timerText));

static bool ContestWantsPlayer() {
    const UserContestBase* contest = GlobalContests::Weekly();
    return contest && contest->NeedShowNotification();
}

static std::string Stressed(const std::string& words) {
    return Format("<color=tomato_dark>{}</color>", words);
}

void RatingsTab::OnUpdate() {
    // Checks and the user are used below without a test for null, so nothing may run before the
    // game is loaded.
    if (!Game::IsLoaded) return;
    CheckPlace();
    const bool isNew =
        Game::Checks->IsLeaderboardAvailable() && !Game::User->Settings->LeaderboardSeenAfterLevel;
    _notification->SetActive(isNew || ContestWantsPlayer());
}

/// Compares the player's rank with the one at the last call. Called only once a frame: a server's record may
/// lack the newest points, which the device adds again in the same frame.
void RatingsTab::CheckPlace() {
    const UserContestBase* contest = GlobalContests::Weekly();
    const bool isRunning = contest && contest->IsInited() && !contest->IsCompleted();
    const int place = isRunning ? contest->Room.Place() : 0;
    // Stored before any return, so that the first known rank becomes the base for the next
    // comparison.
    const int was = std::exchange(_currentPlace, place);
    // 0 means no running contest, so entering or finishing one isn't taken for a change of rank.
    if (was < 1 || place < 1) return;

    // With a prize for rank 3, going from 5 to 3 shows the first bubble, and from 3 to 4 the
    // second. A rise counts by the new rank, a fall by the old one.
    if (place < was && contest->Room.Rewards.Has(place))
        ShowPlaceHint(Game::Localize("in_place_n", {std::to_string(place)}));
    if (place <= was || !contest->Room.Rewards.Has(was)) return;
    // The user at index was - 1 now holds the lost rank. This relies on the users being in order
    // of rank, starting at 1.
    const std::string rival = ForeignText::Line(contest->Room.RatingData.GetUsers()[was - 1].User->Name());
    ShowPlaceHint(Game::Localize("place_lost_n_player", {Stressed(std::to_string(was)), Stressed(rival)}));
}

// The message is taken by value, because the coroutine outlives the caller's temporary string.
Promise<> RatingsTab::ShowPlaceHint(std::string message) {
    const int number = ++_hints;
    // Waits for at least one frame, then for the end of a level, for what follows the level, and
    // for all windows to close. The order matters, since each wait may uncover the next.
    do {
        co_await Streams::NextFrame();
    } while (Game::CurrentLevelReactive);
    if (Game::AfterLevelStuffPromise) co_await Game::AfterLevelStuffPromise;
    co_await Screens::WhenAllClosed();

    // Checked after all the waits. If a newer call has raised _hints, or the button is gone or
    // disabled, this bubble is dropped.
    const Ref<TextHint> hint =
        number == _hints && Exists() && ActiveAndEnabled() ? HintFactory::Create<TextHint>() : nullptr;
    if (!hint) co_return;
    hint->Show(Owner(), message);
    const Promise<> closed = hint->ClosePromise;
    co_await DelayedCall::Wait(Game::Settings->PlaceHintDuration, hint->Owner());
    // The player may have closed the bubble before its time was up. The promise was fetched before
    // the wait, so this can be told without asking the bubble.
    if (closed.IsPending()) hint->Hide();
}

void ContestWeeklyTab::OnCreated() {
    GameTime::EverySecond(this, [this] { OnTimer(); });
}

// Also called by OnEnabled(), so the time is right at once and not up to a second late. Without a
// contest the old text stays, but the timer is hidden.
void ContestWeeklyTab::OnTimer() {
    const UserContestBase* contest = GlobalContests::Weekly();
    _timer->SetActive(contest && contest->IsInited());
    if (contest) _timerText->Set(contest->TimeLeftString());
}

void ContestWeeklyTab::OnUpdate() {
    _notification->SetActive(ContestWantsPlayer());
}
