/*
 * Shows a race as lanes that are kept by player uid, and ends the race when a chest is opened or
 * when CheckEnd finds it over. Of picks the window class and Init builds the first lanes. MoveRows
 * adds lanes for newcomers and then sends each lane to its new score. End takes the reward or
 * leaves a lost race, and may then offer the next race of the same type.
 */
#include "ui/windows/events/races/DeliveryRaceWindow.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Text.h"
#include "events/races/GlobalRaces.h"
#include "events/races/UserEventDeliveryRace.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/events/common/PrizeChest.h"
#include "ui/windows/events/races/DeliveryRaceInfoWindow.h"
#include "ui/windows/events/races/DeliveryRaceUserView.h"
#include "ui/windows/reward/ChestView.h"

COMPONENT_FIELDS(DeliveryRaceWindow, FIELD(_viewTemplate), FIELD(_rewardBtns));
COMPONENT_FIELDS(TipRaceWindow);
COMPONENT_FIELDS(MouseRaceWindow);

template <class Window>
Window* DeliveryRaceWindow::Open(UserRaceBase* race) {
    return Game::Windows->ScreenChange<Window>(OtherWindows::Close,
                                               [&](DeliveryRaceWindow* window) { window->Init(race); });
}

DeliveryRaceWindow* DeliveryRaceWindow::Of(UserRaceBase* race) {
    if (dynamic_cast<UserEventTipRace*>(race)) return Open<TipRaceWindow>(race);
    if (dynamic_cast<UserEventMouseRace*>(race)) return Open<MouseRaceWindow>(race);
    return Open<DeliveryRaceWindow>(race);
}

void DeliveryRaceWindow::Init(UserRaceBase* race) {
    for (int place = 1; BasicButton * button : _rewardBtns) {
        // The lambda copies `place`, so each button keeps its own number while the counter goes
        // on.
        button->SetOnClick(this, [this, button, place] {
            ParticipantView::ShowPrizeHint(button->Owner(), place, Race().Room.RewardFor(place));
        });
        ++place;
    }
    FollowRace(race, "race_delivery_anims");
    AddLanes();
}

std::vector<EventUserData> DeliveryRaceWindow::Racers() const {
    std::vector<EventUserData> racers = Race().Room.RatingData.GetUsers();
    // The order does not depend on scores, so a change of rank cannot alter the order in which
    // lanes are made.
    std::ranges::sort(racers, {}, [](const EventUserData& racer) { return racer.User->Uid(); });
    return racers;
}

void DeliveryRaceWindow::AddLanes() {
    for (const EventUserData& racer : Racers()) {
        // For an unknown uid, operator[] inserts an empty Ref, which the assignment below fills
        // through this reference. Known players are skipped, so the method can be called again.
        Ref<DeliveryRaceUserView>& lane = _viewList[racer.User->Uid()];
        if (lane) continue;
        lane = CopyOfPrototype(_viewTemplate.Get());
        lane->Init(racer, &Race(), {nullptr, [this](ChestView* chest) { OnGetRewardClick(chest); }});
    }
}

Promise<> DeliveryRaceWindow::MoveRows() {
    // Has to come first: for a racer without a lane, the lookup below would give an empty Ref.
    AddLanes();
    std::vector<Promise<>> drives;
    for (const EventUserData& racer : Racers())
        drives.push_back(_viewList[racer.User->Uid()]->UpdateProgress(racer));
    return All(drives);
}

// Ends the race without a tap, hence without a chest.
void DeliveryRaceWindow::CheckEnd() {
    if (!Race().IsAvailable() || !Race().CheckAnyRewards()) OnGetRewardClick(nullptr);
}

void DeliveryRaceWindow::OnGetRewardClick(ChestView* chest) {
    // Lets either a tap or CheckEnd start the ending, but not both. A failure clears the flag,
    // which makes another try possible.
    if (std::exchange(_isEnding, true)) return;
    End(chest).Catch(this, [this](const Failure&) { _isEnding = false; });
}

Promise<> DeliveryRaceWindow::End(Ref<ChestView> chest) {
    // Kept in a local because the race is still used after the waits, when the window may be gone.
    // For the same reason Close is called only after Exists().
    const Keep<UserRaceBase> race = &Race();
    if (!race->CanTakeReward()) {
        if (co_await LeaveLost()) ShowNext(*race);
        co_return;
    }
    const auto prize = co_await race->EndEvent(true);
    // EndPlace and WasWon are read only after EndEvent has finished.
    const int place = race->EndPlace;
    if (!race->WasWon) co_await ShowLoss();
    co_await PrizeChest::Present(chest, prize, place, 0.5f, Easing::OutQuad);
    if (Exists()) Close();
    ShowNext(*race);
}

/// Says that the player has lost, and leaves the lanes in sight for a moment before the window closes.
Promise<> DeliveryRaceWindow::ShowLoss() {
    // As a local of the coroutine, the hold lasts through the wait of 2.5 seconds.
    const LockHold lock = Locker::Hold("race_delivery_anims");
    _desc->Set(Race().DescFail());
    co_await DelayedCall::Wait(2.5f, Owner());
}

void DeliveryRaceWindow::ShowNext(const UserRaceBase& ended) {
    UserRaceBase* next = GlobalRaces::OfType(ended.Type());
    if (next && next->IsActive() && Game::IsLoaded)
        DeliveryRaceInfoWindow::OfPlace(next, ended.EndPlace, ended.WasWon);
}

void DeliveryRaceWindow::OnInfoClick() {
    DeliveryRaceInfoWindow::OfPlace(&Race(), std::nullopt, true);
}

void MouseRaceWindow::OnInfoClick() {
    // The cast is valid because Of opens this class only for a UserEventMouseRace.
    MouseRaceInfoWindow::Of(static_cast<UserEventMouseRace*>(&Race()));
}
