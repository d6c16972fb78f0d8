// Implements calls of `PurchaseScreens`, by which code outside `ui` closes windows and shows the spinner.

#include "core/Game.h"
#include "offers/payments/PurchaseScreens.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/WindowsController.h"

namespace {
// Skips windows that are already closing, so a second request to close the same one finds nothing
// and returns false.
AbstractWindow* Find(const std::string& name) {
    return Game::Windows->FindOpenWindow(
        [&](AbstractWindow* window) { return !window->IsClosing() && window->ClassName() == name; });
}

// The lock lasts as long as the returned pointer or a copy of it. The pointer holds null, but a
// `shared_ptr` made with a deleter still runs it when the last copy goes. Callers must keep the
// result and can't test it for null.
std::shared_ptr<void> RefuseWindows() {
    constexpr const char* key = "PurchaseScreens";
    Game::Windows->AddNewWindowsCreationAvailableLockOnce(key);
    return {nullptr, [](void*) { Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(key); }};
}

const bool KNOWN[] = {
    PurchaseScreens::RefuseWindows.Answer(RefuseWindows),
    PurchaseScreens::ShowLoader.Answer([](Callback<> onTap) {
        if (Game::Loader) Game::Loader->Show(std::move(onTap));
    }),
    PurchaseScreens::CloseWindow.Answer([](const std::string& name) {
        AbstractWindow* window = Find(name);
        if (!window) return false;
        // Set first, so that a window which has forbidden closing is closed too.
        window->CanClose = true;
        window->ForceClose();
        return true;
    }),
    PurchaseScreens::DispatchWindowAction.Answer([](const std::string& name) {
        if (AbstractWindow* window = Find(name)) Game::Windows->DispatchSomeWindowAction(window);
    }),
};
} // namespace
