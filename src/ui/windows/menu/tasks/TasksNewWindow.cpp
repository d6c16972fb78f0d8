/*
 * Opens the tasks window, fills its title and tab captions, and logs clicks on the tabs and the
 * close button. Of closes the other windows and runs Init on the new one. The two getters hand the
 * tasks page and the star counter to outside code.
 */
#include "ui/windows/menu/tasks/TasksNewWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "net/ServerLogs.h"
#include "profile/UserData.h"
#include "profile/locations/UserLocations.h"
#include "ui/framework/controls/buttons/BasicToggle.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/counters/ResourcePanel.h"
#include "ui/windows/menu/tasks/TasksNewPage.h"

COMPONENT_FIELDS(TasksNewWindow, FIELD(_title), FIELD(_tabTasks), FIELD(_tabCafes), FIELD(_closeButton),
                 FIELD(_pageTasks), FIELD(_starsPanel), FIELD(_pages));

namespace {
void LogClick(const std::string& button) {
    ServerLogs::TasksClick(Game::User->Level(), button);
}
} // namespace

TasksNewWindow* TasksNewWindow::Of() {
    return Game::Windows->ScreenChange<TasksNewWindow>(OtherWindows::Close,
                                                       [](TasksNewWindow* window) { window->Init(); });
}

void TasksNewWindow::Init() {
    _title->Set(Game::User->Locations->Current->Data->Name());
    _tabTasks->Set(Game::Localize("tasks"));
    _tabCafes->Set(Game::Localize("locations"));
    _closeButton->SetOnClick(this, [this] {
        LogClick(ServerLogs::Close);
        Close();
    });
    // The selected tab stops taking touches, so a second tap on it does nothing. Only the tab that
    // becomes selected is logged, by its index: tab_0, tab_1.
    _pages.Init(this, [](BasicButton* tab, bool isSelected, int index) {
        tab->SetTouchable(!isSelected);
        tab->Get<BasicToggle>()->SetValue(isSelected);
        if (isSelected) LogClick("tab_" + std::to_string(index));
    });
}

TasksNewPage* TasksNewWindow::PageTasks() const {
    return _pageTasks;
}

ResourcePanel* TasksNewWindow::StarsPanel() const {
    return _starsPanel;
}
