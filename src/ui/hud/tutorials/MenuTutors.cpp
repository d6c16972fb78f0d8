/*
 * Holds three independent tutorials of the menu, for the first task, the teams and the week's
 * contest. In each, IsTutorNeed decides whether it is due, and Run locks the tabs and awaits a
 * step through Guide. The first goes on in the window that the pressed button opens. The other two
 * unlock the tabs again and switch to the tab that they have pointed out.
 */
#include "ui/hud/tutorials/MenuTutors.h"

#include "config/Settings.h"
#include "config/progress/Locations.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "engine/ui/Button.h"
#include "events/ratings/GlobalContests.h"
#include "profile/GameChecks.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"
#include "social/teams/UserCommunity.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/main/LocationQuestsButton.h"
#include "ui/hud/menu/MenuButtonSliderItem.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/events/common/ContestInfoWindow.h"
#include "ui/windows/menu/main/MainScreen.h"
#include "ui/windows/menu/tasks/TaskView.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"
#include "ui/windows/ratings/RatingsScreen.h"

// --- The tutorial of the first task ---

const UserQuest* FirstQuestTutor::FirstQuest() {
    // The test for an empty list must come first, because front() needs at least one element.
    const UserLocation* place = Game::User->Locations->Current;
    return place && place->Id() == 1 && !place->Quests.empty() ? place->GetLocationQuestsInOrder().front()
                                                               : nullptr;
}

bool FirstQuestTutor::IsTutorNeed() {
    return Game::User && !WasTutor(KEY) && FirstQuest() && !FirstQuest()->IsFinished &&
           Game::User->Level() >= FIRST_QUEST_LEVEL;
}

Promise<> FirstQuestTutor::Run() {
    if (Tabs().CurrentIndex() != MenuSlider::TAB_MAIN) Tabs().SelectTab(MenuSlider::TAB_MAIN, true);
    LockTabs();
    if (Game::WasLevelPlayed) co_await Pause(2.5f); // time for the level's rewards to land
    // PointAt leaves the button's own action in place, so this click also opens the window that
    // QuestFinishStep looks for.
    co_await Guide(
        NewStep().SetFade(0).SetText("quest_tutor_1", 100).PointAt(Tabs().GetTab<MainScreen>()->BtnTasksNew));
    co_await QuestFinishStep();
}

Promise<> FirstQuestTutor::QuestFinishStep() {
    // Keeps the player from tapping while the window opens and the page's animation runs. If no
    // window has opened after five frames, the tutorial ends without an error.
    LockHold lock = Locker::Hold(ToString());
    co_await Step(Utils::NextFrame(5));
    const Ref<TasksNewWindow> window = Game::Windows->GetOpenWindow<TasksNewWindow>();
    if (!window) co_return;

    window->CanCloseByBackButton = false;
    co_await Step(window->OpenAnimEndPromise);
    while (Game::Locker->IsLockedByKey(TasksNewPage::ANIM_LOCKER)) co_await Step(Utils::NextFrame());
    // From here on the player has to be able to press the buy button.
    lock.Release();
    const TaskView* task = window->PageTasks()->GetViewByTaskID(FirstQuest()->Data->Id);
    // The step ends with a click on the button, but also when the window closes without a
    // purchase. Otherwise the overlay would stay behind and take all touches.
    if (task) co_await Guide(NewStep().PointAt(task->BtnBuy).CloseWith(window));
}

// --- The tutorial of teams ---

bool CommunityTutor::IsTutorNeed() {
    return Game::User && Game::Settings->NeedCommunityTutor && !WasTutor(KEY) &&
           Game::Checks->IsCommunityAvailable() && !UserCommunity::OwnTeam();
}

Promise<> CommunityTutor::Run() {
    if (Game::WasLevelPlayed) {
        // The lock ends with this block, before the step that waits for a tap.
        const LockHold lock = Locker::Hold(ToString());
        co_await Step(Utils::Wait(1));
        co_await Step(Game::User->Items->WhenAllLanded());
    }
    LockTabs();
    const MenuButtonSliderItem* tab = Tabs().GetTabButton(MenuSlider::TAB_COMMUNITY);
    // The tap on the tab has to do no more than close the step, because the switch is made below,
    // once the tabs are unlocked.
    co_await Guide(NewStep()
                       .SetFade(0)
                       .SetText("quest_tutor_cmnt", -100)
                       .Lift(tab->Owner())
                       .SetArrow(tab->Owner())
                       .CloseOn(tab->Button()->Clicked));
    UnlockTabs();
    Tabs().SelectTab(MenuSlider::TAB_COMMUNITY);
    co_await Pause(1);
}

// --- The tutorial of the week's contest ---

bool WeeklyContestTutor::IsTutorNeed() {
    const UserContestBase* contest = GlobalContests::Weekly();
    return contest && contest->IsActive() && Game::User && !WasTutor(KEY) &&
           Game::Checks->IsLeaderboardAvailable(); // the contest is on a page of the rankings
}

Promise<> WeeklyContestTutor::Run() {
    LockTabs();
    co_await FreeMenu();
    Object* tab = Tabs().GetTabButton(MenuSlider::TAB_RATING)->Owner();
    // The tab is lifted just to be seen. Unlike in the teams' tutorial, a tap on the overlay
    // closes the step.
    co_await Guide(NewStep()
                       .SetFade(0)
                       .SetText("weekly_contest_tutor_1", -200)
                       .Lift(tab, false)
                       .SetArrow(tab)
                       .CloseOnTap());

    UnlockTabs();
    Tabs().SelectTab(MenuSlider::TAB_RATING);
    // Two switches are needed: the first opens the rankings, and this one selects the contest's
    // page within them.
    Tabs().GetTab<RatingsScreen>()->MainView->SelectTab(RatingsMainView::TAB_WEEKLY);
    co_await Pause(0.5f);
    // Asked again, because the contest may have ended during the waits. The rules are then
    // skipped, and the tutorial still completes.
    if (const UserContestBase* contest = GlobalContests::Weekly())
        co_await Step(AbstractWindow::WhenClosed(ContestInfoWindow::Of(contest)));
}
