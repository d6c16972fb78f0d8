/*
 * Lists the tasks of the current location and runs the purchase of one. OnCreated builds the rows,
 * the progress bar and the chest's hint. A tap on a price goes through OnBuyClicked, which checks
 * the stars, to Buy, which finishes the quest, flies the stars, closes the window and shows the
 * change in the location. Two lockers mark the row animations and the purchase, and the main
 * buttons of the HUD are kept from updating in the meantime.
 */
#include "ui/windows/menu/tasks/TasksNewPage.h"

#include "config/items/Drop.h"
#include "config/items/ItemCountExtension.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Pointer.h"
#include "net/ServerLogs.h"
#include "profile/HiddenRewards.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/counters/ResourcePanel.h"
#include "ui/hud/drops/DropController.h"
#include "ui/hud/location/LocationController.h"
#include "ui/hud/location/LocationLoader.h"
#include "ui/windows/level/NeedStarsLevelScreen.h"
#include "ui/windows/menu/places/LocationProgressBar.h"
#include "ui/windows/menu/tasks/TaskView.h"
#include "ui/windows/menu/tasks/TasksChestHint.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

COMPONENT_FIELDS(TasksNewPage, FIELD(_parentWindow), FIELD(_progress), FIELD(_taskTemplate), FIELD(_hint));

namespace {
/// True for tasks of the first location, in which the player is led from one task to the next.
bool IsGuided(const UserQuest& quest) {
    return quest.Location->Id() == 1;
}

std::vector<ItemCount> PromisedReward(const LocationData& location) {
    const Drop* drop = location.DropOnFinish();
    // Without a drop, the chest holds just the extra reward. Otherwise both are merged into a new
    // list, so the location's data stays unchanged.
    return drop ? ItemCountExtension::MergeItemCountsClone(drop->GetItems(), location.ExtraReward)
                : location.ExtraReward;
}

Promise<> SendSparksToButton(Keep<UserQuest> quest) {
    // Outside the first location the hold is empty. Inside it, the lock lasts until the sparks
    // have arrived, because the hold lives as long as the coroutine.
    const LockHold lock = IsGuided(*quest) ? Locker::Hold(TasksNewPage::PURCHASE_LOCKER) : LockHold();
    co_await Game::HUD->Content->ShowParticlesFromLocation(
        Game::LocationLoader->CurrentController()->GetParticlesPositions(quest->Data));
}
} // namespace

void TasksNewPage::OnCreated() {
    const UserLocation* location = Game::User->Locations->Current;
    FillRows();
    UpdateProgress();
    _hint->Init(PromisedReward(*location->Data), location->GetQuestsLeft());
    _progress->Chest()->Get<BasicButton>()->SetOnClick(this, [this] {
        Pointer::IgnoreSecondTap(); // a quick second tap would undo the first
        // The timer that closes the hint also tells whether the hint is open, so this switches
        // between the two states.
        ShowHint(!_hintEnd.Active());
    });
}

Promise<> TasksNewPage::FillRows() {
    // Held until the animation of the last row has ended.
    const LockHold lock = Locker::Hold(ANIM_LOCKER);
    std::vector<Promise<>> shows;
    for (UserQuest* quest : Game::User->Locations->Current->GetAvailableQuestsSorted()) {
        TaskView* view = _taskViews.emplace_back(CopyOfPrototype(_taskTemplate.Get()));
        shows.push_back(view->Init(quest, {this, [this, view] { OnBuyClicked(view); }}));
    }
    co_await AllSettled(shows);
}

TaskView* TasksNewPage::GetViewByTaskID(int taskID) const {
    // Rows of finished tasks destroy themselves after their animation, so an entry can be empty.
    for (const auto& view : _taskViews)
        if (view && view->Quest()->Id() == taskID) return view;
    return nullptr;
}

Promise<> TasksNewPage::UpdateProgress() {
    return _progress->GlideTo(Game::User->Locations->Current->GetLocationProgress());
}

// --- The chest ---

Vector3 TasksNewPage::GetChestPos() const {
    return _progress->Chest()->Position();
}

void TasksNewPage::HideChest() {
    _progress->Chest()->SetActive(false);
}

void TasksNewPage::ShowHint(bool show) {
    // Stops the old timer first. A hint that is opened again gets its full time, and one closed by
    // hand isn't closed a second time.
    _hintEnd.Kill();
    if (show) _hintEnd = DelayedCall::Tied(this, HINT_CLOSE_TIME, [this] { ShowHint(false); });
    Utils::FadeAndDisable(_hint->Owner(), show, 0.3f);
}

void TasksNewPage::OnPointerClick(const PointerEvent& event) {
    // A tap on the bubble itself leaves it open.
    if (_hintEnd.Active() && event.under != _hint->Owner()) ShowHint(false);
}

// --- Buying a task ---

void TasksNewPage::OnBuyClicked(TaskView* view) {
    const UserQuest* quest = view->Quest();
    // The row is still there while its purchase is being animated, so a further tap must not buy
    // the task again.
    if (quest->IsFinished) return;
    ServerLogs::QuestClick(Game::User->Level(), quest->Location->Id(), quest->Id());
    if (Game::User->Items->Stars() < quest->Data->NeedStars) {
        NeedStarsLevelScreen::Of(OtherWindows::Stay);
        return;
    }
    // The page can be gone when the purchase ends, so the callback holds the HUD itself and checks
    // that it still exists.
    const Ref<HUDContent> hud = Game::HUD->Content;
    hud->SetUpdateMainButtonsLock(true);
    Buy(view).Finally(this, [hud] {
        if (!hud) return;
        hud->SetUpdateMainButtonsLock(false);
        hud->UpdateMainButtons();
    });
}

Promise<> TasksNewPage::Buy(Ref<TaskView> view) {
    // Quest and location are held for the whole coroutine, which goes on after the window with
    // this row has been closed.
    const Keep<UserQuest> quest = view->Quest();
    const Keep<UserLocation> location = quest->Location.Get();
    const Ref<HUDContent> hud = Game::HUD->Content;
    {
        const LockHold lock = Locker::Hold(PURCHASE_LOCKER);
        // Comes first, because IsFinished below must already take this quest into account: it
        // tells whether this was the last task of the location.
        co_await location->FinishQuest(quest);
        HiddenRewards chest;
        if (location->IsFinished) chest = HiddenRewards::Of(location->Reward);
        co_await FlyStars(view, quest->Data->NeedStars);
        view->ButtonStartAnim();
        view->Complete();
        _parentWindow->Close();
        // Bound to the HUD and not to this page, whose window is closing. The 0.8 s also cover the
        // 0.5 s in which the button shrinks.
        co_await DelayedCall::Wait(0.8f, hud);
        location->MaskOpenedQuests(quest);
    }
    // The sparks start from the changed part of the location, so they are passed on as a step to
    // run after the upgrade.
    const auto afterUpgrade = [quest] { return SendSparksToButton(quest); };
    co_await Game::LocationLoader->ShowQuestChange(quest, {this, afterUpgrade});
    // Released here already, because the animated update of the buttons below comes before the end
    // of this coroutine.
    hud->SetUpdateMainButtonsLock(false);
    if (location->IsFinished) co_return;

    // In the first location, the lock spans the button animation and the pause of 0.4 s, until the
    // task window opens again for the next task. Elsewhere the method ends after the animation.
    const LockHold lock = IsGuided(*quest) ? Locker::Hold(PURCHASE_LOCKER) : LockHold();
    co_await hud->UpdateMainButtonsAnim();
    if (!IsGuided(*quest)) co_return;
    co_await DelayedCall::Wait(0.4f, hud);
    TasksNewWindow::Of();
}

Promise<> TasksNewPage::FlyStars(TaskView* view, int cost) {
    // The stars start at the counter of the window if the page has one, and otherwise at that of
    // the HUD.
    const ResourcePanel* counter =
        _parentWindow ? _parentWindow->StarsPanel() : Game::HUD->Content->StarsPanel.Get();
    return DropController::Current()->DropSpecialStar(cost, counter->FloatingPosition(), view->StarPosition(),
                                                      {.destScale = Vector2{0.8f, 0.8f},
                                                       .onDropEnd = {view, &TaskView::Punch},
                                                       .speedUp = 1.2f,
                                                       .needRemoveStars = true});
}
