/*
 * Draws the weekly contest and leads the player from an ended contest to the next one. OnUpdate
 * notices a replaced or finished contest and calls UpdateVisual, which first makes FollowCurrent
 * move `_contest` and its subscription to the current one. Claim locks those redraws while
 * TakePrizeAndGoOn ends the old contest, shows the prize and slides the new players in. The lock
 * is released afterwards, and one full redraw brings the page up to date.
 */
#include "ui/windows/ratings/LeaderboardContestPageMain.h"

#include "core/Locker.h"
#include "core/Screens.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/Text.h"
#include "events/ratings/GlobalContests.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/lists/ItemCountList.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/windows/events/common/ContestInfoWindow.h"
#include "ui/windows/ratings/RatingRows.h"
#include "ui/windows/ratings/RatingsScreen.h"

RECORD_FIELDS(LeaderboardContestPageMain::LeaderView, FIELD(Player), FIELD(Reward));
COMPONENT_FIELDS(LeaderboardContestPageMain, FIELD(_title), FIELD(_infoButton), FIELD(_chestButton),
                 FIELD(_startButton), FIELD(_claimButton), FIELD(_chest), FIELD(_scroll), FIELD(_eventPanel),
                 FIELD(_invitation), FIELD(_column), FIELD(_leaders), FIELD(_rowTemplate), FIELD(_rowDelay),
                 FIELD(_rowDuration));

// The x position where panels leave and from which they return, so both slides use the same side.
static constexpr float OffScreen = -1500;
/// How many rows slide one after another. All further rows slide together with the last of these.
static constexpr int LastStaggered = 6;

/// Shows the items of a prize, with a "+" between them.
static void ShowPrize(ItemCountList& list, const std::vector<ItemCount>& prize) {
    list.Init(prize);
    // Counts down to hide the "+" of the last view: with three items, `left` becomes 2, 1 and 0,
    // so the first two views show it.
    std::size_t left = prize.size();
    for (const auto& view : list.Views) view->Owner()->Find("Plus")->SetActive(--left > 0);
}

void LeaderboardContestPageMain::OnCreated() {
    _infoButton->SetOnClick(this, [this] {
        if (_contest) ContestInfoWindow::Of(_contest);
    });
    _chestButton->SetOnClick(this, [this] { ShowFirstPrize(); });
    _claimButton->SetOnClick(this, [this] { Claim(); });
    SetUpButton(_startButton, "start", this, [this] {
        if (_contest) _contest->StartEvent();
    });
}

/// Checks in each frame whether the contest is over or has been replaced.
void LeaderboardContestPageMain::OnUpdate() {
    // The event panel's visibility records whether the contest was over at the last redraw. If
    // that no longer matches IsCompleted, the page is out of date.
    const bool isStale = _contest != GlobalContests::Weekly() ||
                         (_contest && _contest->IsCompleted() != _eventPanel->ActiveSelf());
    // Until the game is loaded, the check simply repeats in the next frame. During a claim,
    // UpdateVisual returns at once because of its lock.
    if (isStale && Game::IsLoaded) UpdateVisual();
}

void LeaderboardContestPageMain::FollowCurrent() {
    if (_contest == GlobalContests::Weekly()) return;
    _contest = GlobalContests::Weekly();
    // The old subscription must end even if no new contest follows. Otherwise the previous contest
    // would go on redrawing this page.
    _updates.End();
    if (_contest) _updates = _contest->Updated.Add(this, [this] { UpdateVisual(); });
}

void LeaderboardContestPageMain::UpdateVisual() {
    if (_isUpdateLocked || !ActiveAndEnabled()) return;
    FollowCurrent();
    // Without a contest this page has nothing to draw, so the view above it is asked to update
    // instead.
    if (!_contest) return Owner()->NearestAbove<RatingsMainView>()->UpdateVisual();

    _title->Set(_contest->Title());
    // Restarting the animation on each redraw would make the chest jump, so it is left alone if it
    // is already idle.
    if (_chest->CurrentPlayingAnimation() != "idle") _chest->Play("idle", true);
    UpdatePlayers();
    _invitation->SetActive(!_contest->IsInited());
    _eventPanel->SetActive(_contest->IsCompleted());
    _claimButton->SetText(Game::Localize(_contest->CanTakeReward() ? "claim" : "continue"));
}

void LeaderboardContestPageMain::UpdatePlayers() {
    _scroll->SetActive(_contest->IsInited());
    if (!_contest->IsInited()) return;
    const EventRoom& room = _contest->Room;
    const std::vector<EventUserData> players = room.RatingData.GetUsers();

    for (std::size_t i = 0; i < _leaders.size(); ++i) {
        _leaders[i].Player->Owner()->SetActive(i < players.size());
        if (i < players.size()) _leaders[i].Player->Init(players[i], room.RatingData);
        // The prize is shown even for a place that no player has taken yet. Places count from 1,
        // and the index from 0.
        ShowPrize(*_leaders[i].Reward, room.RewardFor(static_cast<int>(i) + 1));
    }
    // The rows take the players after the podium: with 3 leaders and 10 players, 7 rows remain.
    // With 2 players the offset is limited to 2 and the span is empty, since an offset beyond the
    // end would be undefined.
    _rows.Update(_rowTemplate, std::span(players).subspan(std::min(_leaders.size(), players.size())),
                 &EventUserData::Place, [&](EventPlayerView* row, const EventUserData& player, bool) {
                     row->Init(player, room.RatingData);
                 });
}

void LeaderboardContestPageMain::ShowFirstPrize() const {
    const std::vector<ItemCount> prize = _contest ? _contest->Room.RewardFor(1) : std::vector<ItemCount>();
    if (auto* hint = prize.empty() ? nullptr : HintFactory::Create<TextItemCountsHint>())
        hint->Show(_chestButton->Owner(), prize, Game::Localize("reward_place_hint", {"1"}));
}

// --- The end of the contest ---

void LeaderboardContestPageMain::Claim() {
    // Sets the lock and tests its old value in one step, so a second click during a claim does
    // nothing. The contest is tested first, so the lock is never taken without one.
    if (!_contest || std::exchange(_isUpdateLocked, true)) return;
    _claimButton->SetLock(true);
    // Finally also runs if the claim fails, so the button and the redraws can't stay locked.
    TakePrizeAndGoOn(_contest).Finally(this, [this] {
        if (!Exists()) return;
        _claimButton->SetLock(false);
        // The lock has to be off before UpdateVisual, which would otherwise return without
        // drawing.
        _isUpdateLocked = false;
        UpdateVisual();
    });
}

// The ended contest is passed as a Keep of its own, because FollowCurrent replaces `_contest`
// while this coroutine is still running.
Promise<> LeaderboardContestPageMain::TakePrizeAndGoOn(Keep<UserContestBase> ended) {
    Screens::ShowSpinner();
    const Promise<EventPrize> end = ended->EndEvent();
    // This handler isn't bound to the page, so the spinner is hidden even if the page is gone by
    // then.
    end.Finally([] { Screens::HideSpinner(); });
    const auto [reward, place] = co_await end;

    _eventPanel->SetActive(false);
    // Moves on to the next contest without a redraw. The old players stay visible until they have
    // slid away.
    FollowCurrent();
    // Joining starts now and runs behind the chest and the prize screen. It is awaited just before
    // the slide, so the player waits less.
    const Promise<> start = _contest && _contest->IsActive() ? _contest->Join() : Promise<>::Resolved();
    if (place == 1 && !reward.empty()) {
        // Both objects live until the end of this block, so they last while the chest opens and
        // are gone before the prize screen.
        const HiddenRewards held = HiddenRewards::Of(reward);
        const LockHold lock = Locker::Hold("ContestChest");
        co_await _chest->Play("open");
    }
    if (!reward.empty()) co_await RewardScreens::ShowPrizePlace(reward, place);
    co_await start;

    co_await Slide(0, OffScreen, Easing::InBack);
    // The players are exchanged while the panels are off screen. UpdatePlayers is called directly,
    // because UpdateVisual is still locked.
    if (_contest) UpdatePlayers();
    co_await Slide(OffScreen, 0, Easing::OutBack);
}

/// Switches the column's layout off while its panels slide, so that the layout can't put them back.
Promise<> LeaderboardContestPageMain::Slide(float from, float to, Easing easing) {
    // Brings the panels to their final places before these are read below. This matters most for
    // rows that have just been exchanged.
    Layouts::RebuildNow(_column->Owner());
    _column->SetEnabled(false);
    std::vector<Promise<>> slides;
    for (Object* panel : _column->Owner()->Children()) {
        if (!panel->ActiveSelf()) continue;
        const Vector3 rest = panel->LocalPosition();
        // Hidden panels take no turn. With the default delay of 0.1 seconds, the fourth visible
        // panel waits 0.3 seconds, and the seventh and all after it wait 0.6.
        const auto turn = static_cast<float>(std::min<int>(slides.size(), LastStaggered));
        panel->SetLocalPosition({from, rest.y});
        slides.push_back(
            LocalMoveTween(panel, {to, rest.y}, _rowDuration).Delay(turn * _rowDelay).Ease(easing).Ending());
    }
    co_await All(slides);
    _column->SetEnabled(true);
}
