// The part of WindowsController that reacts to the back key.

#include "core/Game.h"
#include "core/Locker.h"
#include "engine/scene/Scene.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "gameplay/level/PlayfieldView.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/level/HUDLoadingScreen.h"
#include "ui/hud/location/LocationPreviewScreen.h"

/// True while a level is about to begin, or while the loading screen between menu and level is visible.
static bool IsCurtainDown() {
    const HUDContent* hud = Game::HUD ? Game::HUD->Content : nullptr;
    return Game::LevelStartPromise.IsPending() ||
           (hud && hud->LoadingScreen && hud->LoadingScreen->Owner()->Active());
}

void WindowsController::OnUpdate() {
    if (Keyboard::Pressed(Key::Back)) CheckBackKey();
}

void WindowsController::CheckBackKey() {
    const EventSystem* events = EventSystem::Current();
    if (auto* field = dynamic_cast<InputField*>(events ? events->Selected() : nullptr))
        return field->Deselect(); // while the player types, the back key closes no window
    AbstractWindow* current = CurrentScreen.Get();
    if (current && (!current->CanClose || !current->CanCloseByBackButton)) return;
    if (!Game::Locker || Game::Locker->IsLocked) return;
    if (!Game::TutorController || Game::TutorController->IsAnyTutorLeading()) return;
    if (current) {
        if (!current->IsOpening()) current->Back();
    } else if (IsCurtainDown()) {
        return;
    } else if (Game::IsInGame()) {
        if (LevelMayBeLeft()) WindowsHolder::Open("LeaveLevelWindow");
    } else if (auto* preview = Scene::First<LocationPreviewScreen>()) {
        preview->Hide();
    } else if (!Game::Loader || !Game::Loader->IsShowing()) {
        WindowsHolder::Open("ExitWindow");
    }
}

bool WindowsController::LevelMayBeLeft() {
    const PlayfieldView* board = Game::PlayField;
    return !board || (!board->IsLessonRunning() && !board->IsDecided());
}
