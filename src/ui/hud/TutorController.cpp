/*
 * Tries the menu's tutorials in a fixed order, keeps a list of the running ones, and opens the
 * window for a booster that the player's level has just unlocked. Run refuses or registers a
 * tutorial, starts it, and returns the promise of its end, while OnTutorEnd takes it off the list.
 * The methods that free tutorials choose them from the same list by name, key or state.
 */
#include "ui/hud/TutorController.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "events/passes/GlobalPasses.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/ServerData.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsQueueController.h"
#include "ui/hud/tutorials/CafePassTutor.h"
#include "ui/hud/tutorials/CollectionsTutor.h"
#include "ui/hud/tutorials/MenuTutors.h"
#include "ui/hud/tutorials/StartWindowTutors.h"
#include "ui/windows/level/boosts/UnlockBoostWindow.h"
#include "ui/windows/menu/account/ChooseSaveWindow.h"
#include "ui/windows/menu/account/LoadProfileWindow.h"

TutorController::TutorController() {
    // In the server's saved game, the task that a running tutorial explains may be done already.
    if (Game::Server) Game::Server->ProfileUpdated.Add(this, &TutorController::FreeLeadingTutors);
}
TutorController::~TutorController() = default;

// --- Which tutorials are tried, and in which order ---

Promise<> TutorController::OnInMenu() {
    // Not awaited on purpose of order: these tutorials run beside the chain below, which would
    // otherwise stand still until both had ended.
    CheckStartGameWindowTutors();
    co_await TryRunTutor<FirstQuestTutor>();
    co_await TryRunTutor<CommunityTutor>();
    co_await TryRunTutor<CollectionsTutor>();
    // The pass is looked up only after the tutorials above have ended, so one that began or ran
    // out meanwhile is judged by its present state.
    if (const UserPassCafe* pass = GlobalPasses::CurrentCafe(); pass && pass->IsActive())
        co_await TryRunTutor<CafePassTutor>();
    co_await TryRunTutor<WeeklyContestTutor>();
}

Promise<> TutorController::CheckStartGameWindowTutors() {
    co_await TryRunTutor<ChoosePowerUpTutor>();
    co_await TryRunTutor<MouseBonusTutor>();
}

Promise<> TutorController::OnLevelEnd(bool isWin) {
    return isWin ? CheckBoostTutor() : Promise<>::Resolved();
}

Promise<> TutorController::CheckBoostTutor() {
    const std::vector<Item*> boosts = Game::Static->Items->GetAllByType(ItemType::BOOST_INGAME);
    // Needs an exact match, so a booster is announced at one level only. With boosters at levels 5
    // and 9, level 9 finds the second and level 10 finds none. If two share a level, the first in
    // the list is taken.
    const auto unlocked = std::ranges::find(boosts, Game::User->Level(), &Item::NeedLevel);
    if (unlocked == boosts.end()) co_return;
    {
        // The inner block ends the lock before the window opens. Held any longer, it would still
        // be in force while the player has to close that window.
        const LockHold lock = Locker::Hold("UnlockBoostWindow");
        co_await Game::User->Items->WhenAllLanded();
    }
    // Dispose may have run during the wait, and then no window may open.
    if (!_disposed) co_await AbstractWindow::WhenClosed(UnlockBoostWindow::Of(*unlocked));
}

bool TutorController::HasOpenedLoadProgressWindows() {
    return Game::Windows->GetOpenWindow<ChooseSaveWindow>() ||
           Game::Windows->GetOpenWindow<LoadProfileWindow>();
}

Promise<> TutorController::Run(Keep<AbstractSaveTutor> tutor) {
    // This promise is never resolved, so a caller that awaits it goes no further. A second pass
    // through the menu's chain thus can't overtake a tutorial that is still running.
    if (IsAlreadyActiveByName(tutor->ToString()) || !Game::User) return Promise<>::Pending();
    if (AbstractSaveTutor::WasTutor(tutor->KeyToSave)) return Promise<>::Resolved();
    if (!Game::IsInMenu()) return Promise<>::Resolved(); // a tutorial of the menu can't run in a level

    // Listed before Start, so that a tutorial that ends inside Start can be found and removed by
    // OnTutorEnd. In the opposite order it would be added after its end and stay in the list.
    _activeTutors.push_back(tutor);
    if (Game::WindowsQueueController) Game::WindowsQueueController->ClearQueue("tutor " + tutor->ToString());
    tutor->Start(this);
    return tutor->EndPromise;
}

// --- Running tutorials ---

bool TutorController::IsAnyTutorLeading() const {
    // False for an empty list, since all_of holds when there is nothing to check.
    return !std::ranges::all_of(_activeTutors, [](const auto& tutor) { return tutor->IsWaiting(); });
}

AbstractSaveTutor* TutorController::GetFirstActiveTutor() const {
    return _activeTutors.empty() ? nullptr : _activeTutors.front().Get();
}

AbstractSaveTutor* TutorController::GetTutorBySaveKey(std::string_view key) const {
    const auto found =
        std::ranges::find_if(_activeTutors, [key](const auto& tutor) { return tutor->KeyToSave == key; });
    return found == _activeTutors.end() ? nullptr : found->Get();
}

bool TutorController::IsAlreadyActiveByName(std::string_view name) const {
    return std::ranges::any_of(_activeTutors,
                               [name](const auto& tutor) { return tutor->ToString() == name; });
}

void TutorController::FreeActiveTutorByName(std::string_view name, bool needSave) {
    // Loops over a copy, because a tutorial that ends may be erased from _activeTutors through
    // OnTutorEnd, which would invalidate the iterators. The other loops that free tutorials do the
    // same.
    for (const auto& tutor : std::vector(_activeTutors))
        if (tutor->ToString() == name) tutor->Free(needSave);
}

void TutorController::FreeActiveTutorByKey(std::string_view key, bool needSave) {
    // Frees only the first tutorial with this key, unlike the search by name, which frees each
    // match.
    if (AbstractSaveTutor* tutor = GetTutorBySaveKey(key)) tutor->Free(needSave);
}

void TutorController::FreeActiveTutorByKeyMask(std::string_view keyMask, bool needSave) {
    for (const auto& tutor : std::vector(_activeTutors))
        if (tutor->KeyToSave.find(keyMask) != std::string::npos) tutor->Free(needSave);
}

void TutorController::FreeLeadingTutors() {
    // Tutorials that are still waiting stay in the list and can start leading later.
    for (const auto& tutor : std::vector(_activeTutors))
        if (!tutor->IsWaiting()) tutor->Free(false);
}

void TutorController::Dispose() {
    // Set before the tutorials are freed, so that a CheckBoostTutor that resumes from here on
    // already sees it.
    _disposed = true;
    FreeAllTutors();
}

void TutorController::OnTutorEnd(const AbstractSaveTutor* tutor) {
    // Compares addresses, not names, so a repeated call for the same tutorial changes nothing.
    std::erase_if(_activeTutors, [tutor](const auto& active) { return active.Get() == tutor; });
}
