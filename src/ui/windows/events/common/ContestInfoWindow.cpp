/*
 * Fills the rules window with a contest's title and three steps, then shows them as a lesson or
 * all at once, depending on the tutorial.
 */
#include "ui/windows/events/common/ContestInfoWindow.h"

#include "core/Game.h"
#include "events/UserEvent.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/TutorController.h"
#include "ui/hud/menu/MenuSlider.h"
#include "ui/windows/menu/main/MainScreen.h"

COMPONENT_FIELDS(ContestInfoWindow);

ContestInfoWindow* ContestInfoWindow::Of(const UserEvent* contest) {
    // The callback captures by reference, so it must run before `Of` returns. `contest` must not
    // be null.
    return Game::Windows->ScreenChange<ContestInfoWindow>(
        OtherWindows::Stay, [&](ContestInfoWindow* window) { window->Init(*contest); });
}

void ContestInfoWindow::Init(const UserEvent& contest) {
    // For the type "race", number "2" gives the key "race_contest_info_2".
    const auto step = [&](const char* number) {
        return Game::Localize(contest.Type() + "_contest_info_" + number);
    };
    SetTexts(contest.Title(), {step("1"), step("2"), step("3")});
    if (Game::TutorController && Game::TutorController->IsAlreadyActiveBySaveKey("weekly_contest_tut"))
        return ShowAsLesson("contest_info_w");
    ShowPlain([] {
        // Selects the main tab before the level starts.
        Game::HUD->Content->MenuPanel->SelectTab<MainScreen>();
        Game::TryStartLevel();
    });
}
