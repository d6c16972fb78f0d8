/*
 * Opens a window that asks for an update and blocks new windows while it is open. The lock is
 * added in Init and removed in OnClose, both under the same key.
 */
#include "ui/windows/menu/dialogs/EventUpdateWindow.h"

#include "engine/ui/Text.h"
#include "offers/UserNewEvents.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(EventUpdateWindow, FIELD(_attention), FIELD(_message), FIELD(_btn));

// Initializing this constant registers the window as the answer to UserNewEvent::ShowWindow, so
// the sender needs no direct call to this class.
static const bool KNOWN =
    UserNewEvent::ShowWindow.Answer([](const Json::Map& logParams) { EventUpdateWindow::Of(logParams); });

EventUpdateWindow* EventUpdateWindow::Of(const Json::Map& addLogParams) {
    return Game::Windows->ScreenChange<EventUpdateWindow>(
        OtherWindows::Minimize, [](EventUpdateWindow* window) { window->Init(); }, addLogParams);
}

void EventUpdateWindow::Init() {
    Game::Windows->AddNewWindowsCreationAvailableLockOnce(EVENT_UPDATE_WIN_LOCK);
    _attention->Set(Game::Localize("event_update_title"));
    _message->Set(Game::Localize("event_update_message"));
    SetUpButton(_btn, "update", this, [this] {
        Close();
        Game::UpdateBuild();
    });
}

void EventUpdateWindow::OnClose() {
    Game::Windows->RemoveAllNewWindowsCreationAvailableLocks(EVENT_UPDATE_WIN_LOCK);
}
