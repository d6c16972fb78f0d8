/*
 * Keeps one location behind the menu and runs the coroutines that show the result of finished
 * quests. LoadLocation makes each new scene the current one and retires the one before, for the
 * menu and the preview alike. The quest sequences hold QUEST_LOCK while they animate, and let go
 * of it while the player deals with the chest. A reload can destroy the menu during a wait, so
 * they check afterwards whether they may go on. Event scenes live apart from this: they are kept
 * by type and switched on and off.
 */
#include "ui/hud/location/LocationLoader.h"

#include "config/Settings.h"
#include "config/items/ItemCountExtension.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "engine/ui/Pointer.h"
#include "events/hunger/UserFireHunger.h"
#include "foundation/AssetsManager.h"
#include "foundation/SkeletalAnimationController.h"
#include "gameplay/show/ParticlesView.h"
#include "profile/GameChecks.h"
#include "profile/HiddenRewards.h"
#include "profile/RewardScreens.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/location/LocationController.h"
#include "ui/hud/location/LocationControllerFactory.h"
#include "ui/hud/location/LocationPreviewScreen.h"
#include "ui/hud/main/LeagueState.h"
#include "ui/windows/menu/places/BuildCafeWindow.h"
#include "ui/windows/menu/places/LocationCongratsWindow.h"
#include "ui/windows/menu/places/NewLocationWindow.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"
#include "ui/windows/menu/tasks/TasksNewWindow.h"

#include <algorithm>

COMPONENT_FIELDS(LocationLoader, FIELD(locationPlace), FIELD(locationPreview), FIELD(locationEvent));

// Initialising this constant registers the handler at program start. The loader is created later,
// by Open, hence the null check.
static const bool KNOWN = UserAds::HideEventLocation.Answer([] {
    if (Game::LocationLoader) Game::LocationLoader->HideEventLocationOnLevelExit();
});

namespace {
constexpr float FadeSeconds = 1;
constexpr float CopyFadeSeconds = 0.5f;
constexpr float PauseAfterUpgrade = 1;
constexpr float PauseBeforeChest = 0.8f;

/// Resolved after this time. If a reload destroys the HUD's content meanwhile, the calling coroutine ends.
Promise<> Pause(float seconds) {
    return DelayedCall::Wait(seconds, Game::HUD->Content);
}

/// True if the path names a template directly in the folder "Locations". The path to a league's scene
/// contains a name from the server, and could lead elsewhere.
bool IsLocationPath(std::string_view path) {
    // starts_with comes first because substr would throw for a path shorter than the folder.
    // "Locations/cafe_1" passes; "Locations/a/b" and "Locations/../a" fail, since neither a slash
    // nor a dot is a plain letter. The lambda takes an unsigned char because std::isalnum is
    // undefined for negative values.
    constexpr std::string_view folder = "Locations/";
    const auto isPlain = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
    return path.starts_with(folder) && std::ranges::all_of(path.substr(folder.size()), isPlain);
}

/// Opens a chest that holds the reward. Resolved when the chest's window has closed.
Promise<> OpenChest(const std::vector<ItemCount>& reward, Vector3 from, OtherWindows others) {
    return RewardScreens::ShowChest({.Items = reward,
                                     .ChestPosition = from,
                                     .DoubledAt = UserAdType::AD_REWARD_LOCATION_DOUBLE,
                                     .Others = others});
}
} // namespace

LocationLoader* LocationLoader::Open() {
    Game::LocationLoader = Template("Hud/Locations").Make<LocationLoader>();
    Scene::KeepAcrossScenes(Game::LocationLoader->Owner());
    return Game::LocationLoader;
}

LocationController* LocationLoader::CurrentController() const {
    return _currentController;
}

// --- Loading of locations ---

Promise<Ref<Object>> LocationLoader::Instantiate(std::string path, Ref<Object> parent) {
    Ref<Object> made;
    // A rejected path leaves `made` null, as a missing template does, so callers have a single
    // failure to handle.
    if (IsLocationPath(path)) made = co_await AssetsManager::Create()->Create(path, parent);
    if (!made) LogError("Location not found: " + path);
    co_return made;
}

Promise<Ref<LocationController>> LocationLoader::LoadLocation(Ref<Object> container,
                                                              Ref<UserLocation> location, bool loadState,
                                                              std::string path) {
    container->SetActive(true);
    // A location brings its own path, which replaces the argument. `path` counts only when
    // `location` is null.
    if (location) path = location->ResourcePath();
    const Ref<Object> made = co_await Instantiate(path, container);
    // _currentLocation has not been touched yet, so after a failed load the old scene stays on
    // screen.
    if (!made) co_return nullptr;

    if (_currentLocation) _lastLocations.push_back(_currentLocation);
    _currentLocation = made;
    container->SetLast();
    LocationController* controller = LocationControllerFactory::SetupLocationController(made);
    controller->DoSetup();
    controller->SetLocation(location, loadState);
    controller->SetAlpha(0);
    // Not awaited: the caller gets the controller while the scene is still fading in. The old
    // scenes are destroyed after the same FadeSeconds, so they remain visible below the new one
    // until it is opaque.
    controller->DoAlpha(1, FadeSeconds);
    ClearOldLocations(FadeSeconds);
    if (loadState) controller->SetupForLevelSwitch();
    co_return controller;
}

void LocationLoader::ClearOldLocations(float delay) {
    // The list is emptied before the loop, so a scene is scheduled for destruction only once, even
    // if another load follows during the fade. An entry can be null if its scene was destroyed in
    // the meantime.
    for (const Ref<Object>& old : std::exchange(_lastLocations, {}))
        if (old) old->Destroy(delay);
}

Promise<> LocationLoader::LoadCurrentLocation() {
    const LeagueState league = LeagueState::Now();
    // In a league the null location makes LoadLocation use the league's path; for a type "gold"
    // that would be "Locations/location_league_gold". Otherwise the location's own path wins.
    UserLocation* location = league.IsInLeague ? nullptr : Game::User->Locations->Current;
    // Null if the load fails. In a league the controller exists, but its Location() is null.
    _currentController =
        co_await LoadLocation(locationPlace, location, true, "Locations/location_league_" + league.Type);
}

Promise<> LocationLoader::LoadCurrentLocationWithEffect() {
    if (auto* effect = ParticlesView::Create(Game::HUD->HudTopLayerNotSafe(), Template("Effects/new_loc")))
        effect->FreeWhenCompleted();
    co_await Pause(0.1f);
    co_await LoadCurrentLocation();
    // Raised after a failed load too, so a null value can mean a league's scene or no scene at
    // all.
    LocationChangeEvent.Raise(_currentController ? _currentController->Location() : nullptr);
}

Promise<> LocationLoader::ShowLocationPreview(Ref<UserLocation> location) {
    Game::HUD->Hide();
    // The windows have to be closed before the preview screen is created, because that screen
    // cancels the preview as soon as a window becomes current.
    co_await Game::Windows->CloseAllScreensPromise("ShowLocationPreview");
    const Ref<LocationPreviewScreen> screen =
        Template("Windows/LocationPreviewScreen")
            .Make<LocationPreviewScreen>(Game::HUD->HudTopLayerNotSafe());
    // AllSettled also goes on when the preview is rejected, so the steps below still remove the
    // screen and bring back the HUD.
    co_await AllSettled({PlayPreview(location, screen->CancellationPromise)});

    // The preview's scene has become _currentLocation, so this load retires it and restores the
    // player's own location. It is not awaited, and the HUD returns while it runs.
    LoadCurrentLocation();
    if (screen) screen->Owner()->Destroy();
    Game::HUD->Show();
}

Promise<> LocationLoader::PlayPreview(Ref<UserLocation> location, Promise<> cancelled) {
    const Ref<LocationController> controller = co_await LoadLocation(locationPreview, location, false);
    // Waits for both. A replay that has reached its end stays on screen until the preview is
    // cancelled, and a cancelled replay can still bring its objects to their final states.
    co_await All({controller->ShowLocationFullPath(cancelled), std::move(cancelled)});
}

// --- Sequences after a finished quest ---

/// Ends the calling coroutine if its menu is gone. A reload destroys the menu, and may have created a new one
/// by now.
static void GoOnWith(const HUDContent* menu) {
    // Throwing rejects the coroutine's promise, so a caller that awaits it ends as well unless it
    // handles the rejection.
    if (!menu) throw Rejection();
}

Promise<> LocationLoader::ShowQuestChange(Ref<UserQuest> quest, Callback<Promise<>()> afterUpgrade) {
    if (!quest) co_return;
    // Taken before the first wait. Read later, Game::HUD->Content could be the new menu of a
    // reload, and the check would pass wrongly.
    const Ref<HUDContent> menu = Game::HUD->Content;
    if (Game::Checks->IsLastLocationQuest(quest)) {
        const Promise<> show = ShowLastQuestChange(quest, afterUpgrade);
        // ShowLastQuestChange hides the HUD and can be rejected halfway. The HUD is shown again
        // however it ends, unless the menu it belonged to is gone.
        co_await show.Finally(this, [menu] {
            if (menu) Game::HUD->Show();
        });
        co_return;
    }
    {
        // The block limits the lock to the upgrade, so afterUpgrade runs with the lock released.
        const LockHold lock = Locker::Hold(QUEST_LOCK);
        co_await _currentController->ShowQuestUpgrade(quest->Data, PauseAfterUpgrade);
    }
    GoOnWith(menu);
    if (afterUpgrade) co_await afterUpgrade();
}

Promise<> LocationLoader::ShowLastQuestChange(Ref<UserQuest> quest, Callback<Promise<>()> afterUpgrade) {
    LockHold lock = Locker::Hold(QUEST_LOCK);
    const Ref<HUDContent> menu = Game::HUD->Content;
    const std::vector<ItemCount> reward = quest->Location->Reward;
    HiddenRewards held = HiddenRewards::Of(reward);

    co_await Game::HUD->Hide();
    co_await _currentController->ShowQuestUpgrade(quest->Data, PauseAfterUpgrade);
    GoOnWith(menu);
    co_await Game::HUD->Show();
    GoOnWith(menu);
    if (afterUpgrade) co_await afterUpgrade();
    GoOnWith(menu);
    menu->SetUpdateMainButtonsLock(false);
    co_await menu->UpdateMainButtonsAnim();
    co_await Pause(0.4f);
    if (!Game::IsLoaded) co_return;

    const Ref<TasksNewWindow> tasks = TasksNewWindow::Of();
    co_await Pause(PauseBeforeChest);
    // The player closes the chest's window, which takes input, and OpenChest resolves only then.
    // The lock therefore has to go first.
    lock.Release();
    held.Release();
    // The tasks window may have closed during the pause, so it is checked only now; without it the
    // chest starts at a default position. The position is read before HideChest changes the page.
    const Vector3 chest = tasks ? tasks->PageTasks()->GetChestPos() : Vector3();
    if (tasks) tasks->PageTasks()->HideChest();
    co_await OpenChest(reward, chest, OtherWindows::Close);
    // Locks again for the congratulation and the replay, which follow without a break.
    lock = Locker::Hold(QUEST_LOCK);

    co_await ShowCongratulation();
    lock.Release();
    if (Game::IsLoaded && Game::User->Locations->Current->CanAdvance()) NewLocationWindow::Of();
}

Promise<> LocationLoader::ShowQuestEndLocation(Ref<BuildCafeWindow> window, bool ignoreAutoCompleteSettings) {
    LockHold lock = Locker::Hold(QUEST_LOCK);
    const Ref<UserLocations> locations = Game::User->Locations.Get();
    // A copy, since the rewards of further locations may be merged into it below. One chest then
    // shows everything.
    std::vector<ItemCount> reward = locations->Current->Reward;
    if (ignoreAutoCompleteSettings || Game::Settings->AUTO_COMPLETION_LOCATION) {
        const std::vector<ItemCount> later = co_await locations->TryEndAllLocationsSilent();
        ItemCountExtension::MergeItemCounts(reward, later);
    }
    if (!Game::IsLoaded) co_return;
    // Shows what was built while the window still covers the location.
    if (_currentController) _currentController->UpdateObjectStates();

    HiddenRewards held = HiddenRewards::Of(reward);
    co_await Pause(PauseBeforeChest);
    lock.Release();
    held.Release();
    // The promise is stored, not awaited, because the window has to close while the chest is open.
    // The chest's position is read from the window before HideChest and ManualClose.
    const Promise<> chestClosed = OpenChest(reward, window->GetChestPos(), OtherWindows::Minimize);
    window->HideChest();
    window->ManualClose();
    Game::HUD->Content->SetUpdateMainButtonsLock(false);
    Game::HUD->Content->UpdateMainButtonsAnim();
    co_await chestClosed;
    lock = Locker::Hold(QUEST_LOCK);

    co_await Game::HUD->Hide();
    co_await ShowCongratulation();
    lock.Release();
    if (!Game::IsLoaded) co_return;
    // If the current location is unfinished, the player is shown it in a window. If it is
    // finished, the scene is reloaded only when it shows another location; otherwise nothing is
    // left to do.
    if (!locations->Current->IsFinished)
        co_await AbstractWindow::WhenClosed(NewLocationWindow::OfCurrentLocation());
    else if (_currentController && _currentController->Location() != locations->Current)
        co_await LoadCurrentLocationWithEffect();
}

Promise<> LocationLoader::ShowCongratulation() {
    if (!Game::IsLoaded) co_return;
    const Ref<HUDContent> menu = Game::HUD->Content;
    co_await AbstractWindow::WhenClosed(LocationCongratsWindow::Of());
    // ShowQuestEndLocation has hidden the HUD before this, but ShowLastQuestChange arrives with
    // the HUD visible.
    co_await Game::HUD->Hide();
    co_await ReplayWithTapToSkip();
    GoOnWith(menu);
    co_await Game::HUD->Show();
}

/// Lays a copy over a location, and fades the copy out. Called before the location itself changes at once.
static void FadeCopyOut(const Object* location) {
    const Ref<Object> copy = Object::Copy(location, location->Parent());
    // Copied particles would all burst again.
    for (const ParticleSystem* particles : copy->AllBelow<ParticleSystem>())
        particles->Owner()->SetActive(false);
    // Fade and destruction take the same CopyFadeSeconds, so the copy goes when it has become
    // transparent.
    Utils::Fade(copy, 0, CopyFadeSeconds);
    copy->Destroy(CopyFadeSeconds);
}

Promise<> LocationLoader::ReplayWithTapToSkip() {
    if (!Game::IsLoaded || !_currentController) return Promise<>::Resolved();
    const Ref<FloatingText> hint = FloatingText::SpawnFloatingStillText(
        0.5f, 0.2f, Game::Localize("tap_to_skip"), &Game::BaseTemplates->TemplateFloatingTextDark);
    hint->SetTextSize(Screen::CanvasSize().x * 0.8f, 100);

    // The replay sets the objects back to their beginning at once. The copy still shows the
    // finished location and turns that jump into a fade, so it has to be made before the replay
    // starts.
    FadeCopyOut(_currentController->Owner());
    // The lambda and the replay hold copies of one promise, so a tap resolves the one that the
    // replay waits for.
    const auto skipped = Promise<>::Pending();
    Streams::OnceWhenTrue(hint, &Pointer::Held, [skipped] { skipped.ResolveOnce(); });
    // Removes the hint whether the replay was skipped, ran to its end or failed.
    return _currentController->ShowLocationFullPath(skipped).Finally(this, [hint] {
        if (hint) hint->Kill();
    });
}

// --- Scenes of events behind the board ---

Promise<> LocationLoader::ShowEventLocationOnLevelEnter(bool isBonusLevel) {
    // Runs before the conditions, so that a bonus level or a level without an event does not keep
    // the scene of an earlier one.
    HideEventLocationOnLevelExit();
    if (isBonusLevel) return Promise<>::Resolved();
    if (const UserFireHunger* hunger = UserFireHunger::Current(); hunger && hunger->NeedChangeLocation())
        return ShowEventLocation(hunger->Type(), hunger->LocationPath(), hunger->LocationState());
    return Promise<>::Resolved();
}

Promise<> LocationLoader::ShowEventLocation(std::string type, std::string path, int state) {
    // The type alone is the key: a later call with the same type reuses the first scene, even if
    // its path differs.
    Ref<Object> scene = _eventLocations.Get(type);
    if (!scene) {
        scene = co_await Instantiate(path, locationEvent);
        if (!scene) co_return;
        LocationControllerFactory::SetupLocationController(scene);
        // Stored only after a successful load, so a failed one is tried again on the next call.
        _eventLocations[type] = scene;
    }
    scene->SetActive(true);
    // Only the first animation controller below the scene is driven. State 3 repeats "st_3".
    if (auto* animation = scene->FirstBelow<SkeletonAnimationController>())
        animation->Play(LocationObject::StateName(state), true);
}

void LocationLoader::HideEventLocationOnLevelExit() {
    for (const auto& [type, scene] : _eventLocations) Util::SetActive(scene, false);
}
