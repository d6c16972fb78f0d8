/*
 * Asks whether to load a profile of the given level and returns yes or no. Init blocks other ways
 * of closing, Answer stores the reply and closes, and Of then hands the reply to the caller.
 */
#include "ui/windows/menu/account/LoadProfileWindow.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "social/MobileSocialConnector.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/preloader/PreloaderScreen.h"

COMPONENT_FIELDS(LoadProfileWindow, FIELD(_title), FIELD(_desc), FIELD(_btnYes), FIELD(_btnNo));
static const bool KNOWN = MobileSocialConnector::AskToLoadProfile.Answer(LoadProfileWindow::Of);

Promise<bool> LoadProfileWindow::Of(int level) {
    Window = Game::Windows->ScreenChange<LoadProfileWindow>(OtherWindows::Minimize,
                                                            [&](LoadProfileWindow* w) { w->Init(level); });
    // A further call would replace the static Window, so this call keeps its own window to read
    // the answer from.
    const Keep<LoadProfileWindow> window = Window.Get();
    co_await WhenClosed(window);
    // Tests whether there is an answer at all. A "no" is a normal result of false, while a missing
    // window or reply rejects.
    if (!window || !window->_answer) throw Rejection();
    co_return *window->_answer;
}

void LoadProfileWindow::Init(int level) {
    CanClose = false;
    CanCloseByBackButton = false;
    if (Game::Preloader) Game::Preloader->HideProgress();
    _title->Set(Game::Localize("attention"));
    _desc->Set(Utils::Localize("has_pfofile_in_cloud", std::to_string(level)));
    SetUpButton(_btnYes, "yes", this, [this] { Answer(true); });
    SetUpButton(_btnNo, "no", this, [this] { Answer(false); });
}

void LoadProfileWindow::Answer(bool yes) {
    _answer = yes;
    // Init has forbidden closing, so this must come before Close.
    CanClose = true;
    Close();
}
