// Implements the calls of `Screens`, by which code outside `ui` shows something to the player.

#include "core/Game.h"
#include "core/Screens.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "gameplay/level/PlayfieldView.h"
#include "profile/rewards/UserGameTasks.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/NoConnectionWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"

#include <map>

namespace {
using String = Screens::String;

Promise<> ShowInfo(String title, String text, String button) {
    InfoWindow* window = InfoWindow::Of(title, text);
    if (window) window->AddButton(ButtonTemplate::GreenSquareButtonWithText, button)->FinishAddingButtons();
    return AbstractWindow::WhenClosed(window);
}

Promise<> ShowError(String key, String message) {
    const auto told = Promise<>::Pending();
    InfoWindow::OfError(key, message, {Game::Windows, [told] { told.ResolveOnce(); }});
    return told;
}

Promise<> ShowNoConnection() {
    const auto told = Promise<>::Pending();
    NoConnectionWindow::Of({Game::Windows, [told] { told.ResolveOnce(); }});
    return told;
}

/// The open window on top. If no window is open, the level or the menu's present tab. Can be null, such as
/// while a level is being started.
Counted* InFront() {
    if (AbstractWindow* top = Game::Windows->FindOpenWindow([](AbstractWindow*) { return true; })) return top;
    if (Game::LevelStartPromise.IsPending()) return nullptr;
    if (Game::IsInGame()) return Game::PlayField;
    const HUDContent* hud = Game::HUD ? Game::HUD->Content : nullptr;
    return hud && hud->MenuPanel ? hud->MenuPanel->CurrentScreen() : nullptr;
}

Promise<> OpenOrTellOf(std::string title, std::string address) {
    if (co_await Device::OpenAddress(address)) co_return;
    InfoWindow* window = InfoWindow::Of(Game::Localize(title), Utils::Localize("page_unopened", address));
    if (!window) co_return;
    const auto copy = [address] {
        Device::SetClipboard(address);
        FloatingText::SpawnFloatingText(Camera::Main().ViewToWorld({0.5f, 0.5f}),
                                        Game::Localize("copied_to_clipboard"));
    };
    window
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, Game::Localize("copy"), nullptr,
                    {Game::Windows, copy})
        ->FinishAddingButtons();
}

/// Opens a web page in the browser. While an address is still being opened, another call for it returns the
/// same promise.
Promise<> OpenPage(std::string title, std::string address) {
    static std::map<std::string, Promise<>> pages;
    Promise<>& page = pages[address];
    if (!page.IsUnderWay()) page = OpenOrTellOf(title, address);
    return page;
}

/// Shows a floating text that stays when the player goes from the menu to a level or back.
void FloatTextAt(Vector3 position, String text, bool fadeIn) {
    FloatingText* shown = FloatingText::SpawnFloatingText(position, text);
    if (!shown) return;
    shown->FadeIn = fadeIn;
    shown->HoldsEverywhere = true;
}

const bool KNOWN[] = {
    Screens::ShowInfo.Answer(ShowInfo),
    Screens::ShowError.Answer(ShowError),
    Screens::ShowNoConnection.Answer(ShowNoConnection),
    Screens::OpenPage.Answer(OpenPage),
    Screens::InFront.Answer(InFront),
    Screens::CloseAll.Answer([](String reason) { return Game::Windows->CloseAllScreensPromise(reason); }),
    Screens::WhenAllClosed.Answer([] { return Game::Windows->WhenAllClosed(); }),
    Screens::OpenedWindowsCount.Answer([] { return Game::Windows->OpenedWindowsCount(); }),
    Screens::IsAnyTutorActive.Answer(
        [] { return Game::TutorController && Game::TutorController->IsAnyTutorActive(); }),
    Screens::IsAnyTutorLeading.Answer(
        [] { return Game::TutorController && Game::TutorController->IsAnyTutorLeading(); }),
    Screens::ShowSpinner.Answer([] {
        if (Game::Loader) Game::Loader->Show();
    }),
    Screens::HideSpinner.Answer([] {
        if (Game::Loader) Game::Loader->Hide();
    }),
    Screens::FloatTextIn.Answer(
        [](Object* node, String text, bool fadeIn) { FloatingText::SpawnIn(node, text, fadeIn); }),
    Screens::FloatTextAt.Answer(FloatTextAt),
    UserGameTask::LoadIcon.Answer([](Image* image, String path) {
        Util::DestroyAllChildren(image->Owner());
        IconPlacer::LoadFromAssets(image, path);
    }),
};
} // namespace
