/*
 * Shows the event's losing scene and text with a countdown to the next try, and closes when less
 * than 1 is left.
 */
#include "ui/windows/events/common/EventWaitEnterWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "events/EventScreens.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(EventWaitEnterWindow);

static const bool KNOWN = EventScreens::ShowWaitEnter.Answer(
    [](UserEvent* userEvent) { return AbstractWindow::WhenClosed(EventWaitEnterWindow::Of(userEvent)); });

EventWaitEnterWindow* EventWaitEnterWindow::Of(UserEvent* userEvent) {
    return Game::Windows->ScreenChange<EventWaitEnterWindow>(
        OtherWindows::Minimize, [&](EventWaitEnterWindow* window) { window->Init(userEvent); });
}

void EventWaitEnterWindow::Init(UserEvent* userEvent) {
    ShowPoster(userEvent, userEvent->SkeletonLoseGraphicTemplateName(), userEvent->LoseDesc());
}

// Doesn't call `EventWindow::OnTimer`, which would write the time left of the whole event into the
// same label.
void EventWaitEnterWindow::OnTimer() {
    _timerText->Set(_userEvent->LoseTryAgainTimeLeftString());
    if (_userEvent->LoseTryAgainTimeLeft() < 1) Close();
}
