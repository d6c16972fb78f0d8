/*
 * Plays the changes of a race one after another and then lets the derived class handle the end.
 * FollowRace must come first, as it sets the race and the lock that the other methods use. Updates
 * and changes of availability lead to Refresh, which starts ShowChanges or leaves a mark for the
 * running one.
 */
#include "ui/windows/events/races/RaceWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "core/Screens.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(RaceWindow, FIELD(_desc), FIELD(_infoBtn));

void RaceWindow::FollowRace(UserRaceBase* race, const char* lockKey) {
    _lockKey = lockKey;
    Follow(race);
    _desc->Set(Description());
    _infoBtn->SetOnClick(this, [this] { OnInfoClick(); });
    race->Updated.Add(this, [this] { Refresh(); });
    Refresh();
}

std::string RaceWindow::Description() const {
    return Race().CanTakeReward() ? Game::Localize("prize_place_desc", {std::to_string(Race().Room.Place())})
                                  : Race().Desc();
}

void RaceWindow::OnTimer() {
    EventWindow::OnTimer();
    if (std::exchange(_wasAvailable, Race().IsAvailable()) != Race().IsAvailable()) Refresh();
}

void RaceWindow::Refresh() {
    _hasChanged = true;
    // A failed animation clears the flag; otherwise later updates would never be shown.
    if (!_isShowing) ShowChanges().Catch(this, [this](const Failure&) { _isShowing = false; });
}

Promise<> RaceWindow::ShowChanges() {
    _isShowing = true;
    const auto goesOn = [this] { return Exists() && !IsClosing() && !_isEnding; };
    co_await OpenAnimEndPromise;
    // An update that arrives during MoveRows sets the flag again, so one more round runs with the
    // new scores.
    while (std::exchange(_hasChanged, false) && goesOn()) {
        const LockHold lock = Locker::Hold(_lockKey);
        co_await Streams::NextFrame();
        // The window may have closed during the awaited frame.
        if (!goesOn()) break;
        co_await MoveRows();
        Race().SaveLastViewedScores();
    }
    _isShowing = false;
    if (!goesOn()) co_return;
    _desc->Set(Description());
    CheckEnd();
}

Promise<bool> RaceWindow::LeaveLost() {
    const auto ending = Race().EndEvent(false);
    co_await ShowLoss();
    // The promise is taken before Close, while the window still exists.
    const Promise<> closed = WhenClosed(this);
    Close();
    co_await closed;
    const Ref<Counted> place = Screens::InFront();
    co_await ending;
    co_return Screens::IsStillIn(place);
}
