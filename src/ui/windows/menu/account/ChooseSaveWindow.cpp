/*
 * Asks the player which of two saved games to keep, for two callers that need different handling.
 * After a social sign-in the window merely reports the choice, whereas for a save on the server
 * SendRequest first carries it out. Both routes share Open, the static Window and one promise for
 * each window. They end in Choose, which records the answer and closes, and OnBeforeClose then
 * resolves the promise or quits the program.
 */
#include "ui/windows/menu/account/ChooseSaveWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "net/query/QueryManager.h"
#include "profile/RewardScreens.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "service/SaveChoice.h"
#include "service/ServersGame.h"
#include "social/MobileSocialConnector.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(ChooseSaveWindow, FIELD(_title), FIELD(_oldSaveDescription), FIELD(_notificationText),
                 FIELD(_givenUpByCancel), FIELD(_savedCaption), FIELD(_levelText),
                 FIELD(_oldSaveLevelValueText), FIELD(_oldSaveMoneyCountText), FIELD(_currentCaption),
                 FIELD(_levelCurrentText), FIELD(_currentLevelValueText), FIELD(_currentMoneyCountText),
                 FIELD(_loadButton), FIELD(_cancelButton), FIELD(_closeButton));

namespace {
// Takes the user by value, because the coroutine goes on after the lambda that started it has
// returned, when a reference might no longer be valid.
Promise<bool> ChooseWhenLoaded(ServerRemoteUser user) {
    // After a successful loading the lock isn't removed here. OnBeforeClose clears it together
    // with the others.
    Game::Windows->AddNewWindowsCreationAvailableLockOnce(QueryManager::QUERY_MANAGER_WIN_LOCK);
    try {
        co_await Game::GameLoadingPromise;
    } catch (...) {
        // Allows new windows again, such as the one that reports a failed loading.
        Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(QueryManager::QUERY_MANAGER_WIN_LOCK);
        // Passes the failure on to whoever awaits the choice.
        throw;
    }
    co_return co_await ChooseSaveWindow::Of(user);
}

// Exists for its side effect: initialising the array registers both answers, so other code can ask
// without knowing this window.
const bool KNOWN[] = {
    MobileSocialConnector::ChooseSave.Answer(
        [](int level, int money) { return ChooseSaveWindow::Of(level, money); }),
    SaveChoice::AskPlayer.Answer([](const ServerRemoteUser& user) { return ChooseWhenLoaded(user); }),
};
} // namespace

ChooseSaveWindow* ChooseSaveWindow::Open(int level, int money) {
    // Shared by both attempts below. The window can't be closed until Choose sets CanClose again.
    const auto init = [&](ChooseSaveWindow* window) {
        window->CanClose = false;
        window->CanCloseByBackButton = false;
        window->InitText(level, money);
    };
    Window = Game::Windows->ScreenChange<ChooseSaveWindow>(OtherWindows::Close, init);
    if (!Window) // the window on top can't be closed
        Window = Game::Windows->ScreenChange<ChooseSaveWindow>(OtherWindows::Minimize, init);
    return Window.operator->();
}

Promise<bool> ChooseSaveWindow::Of(int level, int money) {
    // Applies whichever overload opened the window. The new level and money are then ignored.
    if (Window) return Window->_choice;
    ChooseSaveWindow* window = Open(level, money);
    SetUpButton(window->_loadButton, "load", window, [window] { window->Choose(true); });
    SetUpButton(window->_cancelButton, "cancel", window, [window] { window->Choose(false); });
    // Closing by this button means the same as cancel: the present game is kept.
    window->_closeButton->SetOnClick(window, [window] { window->Choose(false); });
    return window->_choice;
}

Promise<bool> ChooseSaveWindow::Of(const ServerRemoteUser& user) {
    if (Window) return Window->_choice;
    ChooseSaveWindow* window = Open(user.level, user.money);
    // Makes OnBeforeClose quit if the window goes away without a choice.
    window->_isRemote = true;
    SetUpButton(window->_loadButton, "load", window, [window] { window->SendRequest(true); });
    SetUpButton(window->_cancelButton, "save_keep", window, [window] { window->SendRequest(false); });
    window->_givenUpByCancel->Set(Game::Localize("save_given_up"));
    // Leaves only the two buttons that state a choice.
    window->_closeButton->Owner()->SetActive(false);
    window->LetPlayerChoose();
    return window->_choice;
}

/// Lets the player touch this window although the input is locked, such as during a purchase.
void ChooseSaveWindow::LetPlayerChoose() {
    Screens::HideSpinner();
    // The suspension lasts as long as _free has a value. SendRequest ends it, and a failed request
    // starts a new one.
    _free.emplace(Game::Locker);
}

void ChooseSaveWindow::InitText(int level, int money) {
    _title->Set(Utils::Localize("with_exclamation", Game::Localize("attention")));
    _oldSaveDescription->Set(Game::Localize("save_finded"));
    _notificationText->Set(Game::Localize("save_attention"));

    _savedCaption->Set(Game::Localize("ch_title_1"));
    _levelText->Set(Game::Localize("level"));
    _oldSaveLevelValueText->Set(std::to_string(level));
    _oldSaveMoneyCountText->Set(std::to_string(money));

    _currentCaption->Set(Game::Localize("ch_title_0"));
    _levelCurrentText->Set(Game::Localize("level"));
    _currentLevelValueText->Set(std::to_string(Game::User->Level()));
    // Includes coins that the player has just won and that still fly to the counter.
    _currentMoneyCountText->Set(
        std::to_string(Game::User->Items->GetCount(Game::Static->Items->Money1(), true)));
}

/// Carries out the player's choice. If loading the server's saved game fails, the player can choose again.
Promise<> ChooseSaveWindow::SendRequest(bool needRemoteProfile) {
    // After the server has refused this program, the choice isn't carried out.
    if (Game::IsSskError()) co_return Choose(false);
    _free.reset(); // lets the input be locked during the request
    if (!needRemoteProfile) {
        // The choice stands even if the server couldn't be told. The player just gets a message
        // about it.
        if (!co_await ServersGame::Refuse()) RewardScreens::DropText(Game::Localize("save_not_told"));
        co_return Choose(false);
    }
    Failure failure;
    try {
        // Only true ends the choice here. Both false and an exception lead to the second chance
        // below.
        if (co_await ServersGame::Take(ServersGame::Asker::Player)) co_return Choose(true);
    } catch (...) {
        // Stored rather than rethrown at once, so that the player gets the input back and sees the
        // message before the failure goes on to the caller.
        failure = Failure::Current();
    }
    LetPlayerChoose();
    RewardScreens::DropText(Game::Localize("team_request_failed"));
    // If Take answered false there is no failure to pass on, and the coroutine ends normally with
    // the window still open.
    if (failure) failure.Throw();
}

void ChooseSaveWindow::Choose(bool load) {
    // Set before Close, because OnBeforeClose reads it.
    _isLoadSelected = load;
    CanClose = true;
    Close();
}

void ChooseSaveWindow::OnBeforeClose() {
    // Cleared first, so that a further call of Of opens a new window instead of getting this one's
    // promise.
    Window = nullptr;
    Game::Windows->ClearAllNewWindowsCreationAvailableLockers();
    // Tests whether a choice exists, not what it is: after Choose(false) the optional holds a
    // value, so the program goes on. Only an empty optional quits, and the promise then stays
    // unresolved.
    if (_isRemote && !_isLoadSelected) return Game::Quit();
    // Waits for the end of closing, so the caller never continues under a window that is still
    // open. Without a choice the answer is false.
    ClosePromise.Then(this, [this] { _choice.Resolve(_isLoadSelected.value_or(false)); });
}
