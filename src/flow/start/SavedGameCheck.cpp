/*
 * Puts questions about the saved game and the account to the player. The coroutines here show
 * their windows through `Ask`, which returns the index of the pressed button, so the order of the
 * buttons in a call decides what the answer 0 or 1 means. They await through the `Step` of a
 * `ThisLoad`, which ties them to the present loading. Two of them are also registered with
 * `LostAccount`, which can then ask for them without knowing the windows.
 */
#include "flow/start/SavedGameCheck.h"

#include "core/Game.h"
#include "core/Utils.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "flow/ThisLoad.h"
#include "flow/start/DataLoader.h"
#include "flow/start/GameEntry.h"
#include "service/LostAccount.h"
#include "service/SaveChoice.h"
#include "ui/framework/windows/InfoWindow.h"

namespace {
constexpr ButtonTemplate Green = ButtonTemplate::GreenSquareButtonWithText,
                         Red = ButtonTemplate::RedSquareButtonWithText;

/// Opens a window that the player can only close by its buttons. Returns the index of the pressed button, or
/// nothing if none was pressed.
Promise<std::optional<int>> Ask(const std::string& title, const std::string& text,
                                std::vector<std::pair<ButtonTemplate, std::string>> buttons) {
    // Shared with the callbacks of the buttons, because the window may keep these longer than this
    // coroutine runs.
    const auto pressed = std::make_shared<std::optional<int>>();
    if (InfoWindow* window = InfoWindow::Of(title, text, false)) {
        window->CanClose = window->CanCloseByBackButton = false;
        for (int number = 0; const auto& [look, words] : buttons)
            window->AddButton(look, words, nullptr, {window, [window, pressed, number = number++] {
                                                         *pressed = number;
                                                         // Has to come before `Close`, because the window was
                                                         // made to refuse closing until a button is pressed.
                                                         window->CanClose = true;
                                                         window->Close();
                                                     }});
        window->FinishAddingButtons();
        co_await AbstractWindow::WhenClosed(window);
    }
    // Reached even if no window could be made. Without this wait, a caller that asks again until
    // it has an answer could loop for ever within one frame.
    co_await Utils::NextFrame();
    co_return *pressed;
}

// Returns at once while the game isn't loaded, so that questions during a loading aren't held
// back.
Promise<> WhenPlayerIsFree() {
    const ThisLoad load;
    while (Game::IsLoaded && !SaveChoice::MayAskPlayer()) co_await load.Step(Utils::NextFrame());
}

Promise<bool> AskForFormerAccount() {
    const ThisLoad load;
    co_await load.Step(Game::GameLoadingPromise);
    std::optional<int> answer;
    // Tests whether there is an answer, not which one: "no" has the index 0 and ends the loop as
    // "yes" does. Only a window that closed without a pressed button is shown again.
    while (!answer) {
        co_await load.Step(WhenPlayerIsFree());
        answer =
            co_await load.Step(Ask(Game::Localize("account_back_title"), Game::Localize("account_back_desc"),
                                   {{Red, Game::Localize("no")}, {Green, Game::Localize("yes")}}));
    }
    co_return answer == 1;
}

const bool KNOWN[] = {
    LostAccount::TellPlayer.Answer(SavedGameCheck::TellOfLostAccount),
    LostAccount::AskForFormer.Answer(AskForFormerAccount),
};
} // namespace

std::optional<std::string> SavedGameCheck::FindClosed() {
    const std::string& folder = Folders::Persistent();
    if (Preferences::IsClosed()) return folder + "/preferences.json";
    // Among others, these patterns find the saved game and its journal.
    for (const char* pattern : {"*.json", "*.recent"})
        for (const std::string& name : Files::List(folder, pattern)) try {
                // The bytes aren't needed. Reading is only a test, and a `FileError` of another
                // kind doesn't count as closed, so the search goes on with the next file.
                Files::ReadBytes(folder + "/" + name);
            } catch (const FileError& error) {
                if (error.IsClosed()) return error.what();
            }
    return {};
}

Promise<> SavedGameCheck::WaitUntilOpen() {
    const ThisLoad load;
    DataLoader::NeedTexts();
    // Looks at the files anew after each window, so the answer itself doesn't matter.
    while (const auto closed = FindClosed()) {
        LogError("The saved game can't be opened: " + *closed);
        co_await load.Step(Ask(Game::Localize("save_closed_title"),
                               Utils::Localize("save_closed_desc", *closed),
                               {{Green, Game::Localize("save_again")}}));
    }
}

Promise<> SavedGameCheck::AskToBeginAnew() {
    const ThisLoad load;
    const auto answer =
        co_await load.Step(Ask(Game::Localize("save_damaged_title"), Game::Localize("save_damaged_desc"),
                               {{Green, Game::Localize("save_again")}, {Red, Game::Localize("save_anew")}}));
    // A normal return means that the player agrees to a new game. Both "again" and a window
    // without an answer lead to another loading instead, so nothing is begun anew without a press
    // of that button.
    if (answer == 1) co_return;
    GameEntry::TryAgain();
    co_await load.Step(Utils::NextFrame()); // this coroutine ends here, because another loading has begun
}

Promise<> SavedGameCheck::TellOfLostAccount() {
    const ThisLoad load;
    co_await load.Step(WhenPlayerIsFree());
    DataLoader::NeedTexts();
    const bool mayPass = LostAccount::Found() == LostAccount::Finding::Refused;
    const auto answer = co_await load.Step(
        Ask(Game::Localize(mayPass ? "account_refused_title" : "account_lost_title"),
            Game::Localize(mayPass ? "account_refused_desc" : "account_lost_desc"),
            {{Red, Game::Localize("account_lost_later")}, {Green, Game::Localize("account_lost_go_on")}}));
    // Quits only if `LeaveBehind` succeeds. After another answer this simply returns, but
    // `GameEntry::TellOfFailure` then quits by itself.
    if (answer == 1 && LostAccount::LeaveBehind()) Game::Quit();
}
