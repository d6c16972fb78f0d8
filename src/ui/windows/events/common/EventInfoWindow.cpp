/*
 * Presents an event and tells the caller whether the player tapped the button. The answer travels
 * through `_playPromise`, which the tap and `OnClose` both try to resolve.
 */
#include "ui/windows/events/common/EventInfoWindow.h"

#include "core/Game.h"
#include "core/TextFormatting.h"
#include "engine/ui/Text.h"
#include "events/EventScreens.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/icons/OffersController.h"

COMPONENT_FIELDS(EventInfoWindow, FIELD(_playBtn));

static const bool KNOWN = EventScreens::ShowInfo.Answer(&EventInfoWindow::Of);

Promise<bool> EventInfoWindow::Of(UserEvent* userEvent) {
    const auto* opened = Game::Windows->ScreenChange<EventInfoWindow>(
        OtherWindows::Stay, [&](EventInfoWindow* window) { window->Init(userEvent); });
    // If no window was opened, nobody could tap, so the answer is false.
    return opened ? opened->_playPromise : Promise<bool>::Resolved(false);
}

void EventInfoWindow::Init(UserEvent* userEvent) {
    _playBtn->SetOnClick(this, [this] { OnPlayButtonClicked(); });
    ShowPoster(userEvent, userEvent->SkeletonGraphicTemplateName(), userEvent->StartDesc());
}

// Replaces the base method without calling it. The event's own time text wins; an empty one gives
// way to the numeric time.
void EventInfoWindow::OnTimer() {
    _playBtn->SetText(Game::Localize(_userEvent->IsAvailable() ? "play" : "continue"));
    const std::string own = _userEvent->TimeLeftString();
    _timerText->Set(own.empty() ? TextFormatting::GetCharNumericTime(_userEvent->TimeLeft(), true, 2) : own);
}

void EventInfoWindow::OnPlayButtonClicked() {
    Game::Windows->DispatchSomeWindowAction(this);
    // Must come before `Close`: `OnClose` resolves with false, and the first answer counts.
    _playPromise.ResolveOnce(true);
    if (_userEvent->IsAvailable()) OffersController::TryOpenLevelEnterWindow();
    Close();
}
