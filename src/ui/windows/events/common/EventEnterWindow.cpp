/*
 * Invites the player to an event and starts it when the button is tapped. `Of` opens the window
 * and `Init` fills in the parts that the layout has, then hands over to `ShowPoster`, which starts
 * the timer. The window closes by the timer or after a successful start.
 */
#include "ui/windows/events/common/EventEnterWindow.h"

#include "core/Game.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "events/EventScreens.h"
#include "events/UserEventScheduled.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(EventEnterWindow, FIELD(_playBtn).Optional(), FIELD(_joinHint).Optional(),
                 FIELD(_startReward).Optional());

// The caller gets a promise that follows the window's closing, not the window itself.
static const bool KNOWN = EventScreens::ShowEnter.Answer(
    [](UserEvent* userEvent) { return AbstractWindow::WhenClosed(EventEnterWindow::Of(userEvent)); });

EventEnterWindow* EventEnterWindow::Of(UserEvent* userEvent) {
    return Game::Windows->ScreenChange<EventEnterWindow>(
        OtherWindows::Minimize, [&](EventEnterWindow* window) { window->Init(userEvent); });
}

void EventEnterWindow::Init(UserEvent* userEvent) {
    if (_playBtn) SetUpButton(_playBtn, "play", this, [this] { OnPlayButtonClicked(); });
    Util::SetActive(_joinHint.Get(), userEvent->AwaitsPlay());
    if (_joinHint) _joinHint->Set(Utils::Localize("event_join_hint", Game::Localize("play")));
    // The start reward is a gift for joining the event.
    const auto* scheduled =
        userEvent->AwaitsPlay() ? dynamic_cast<const UserEventScheduled*>(userEvent) : nullptr;
    // Stays empty if the event doesn't await the player's start, isn't a scheduled one or has no
    // start reward. The reward view is then hidden.
    const std::optional<ItemCount> reward = scheduled ? scheduled->StartReward() : std::nullopt;
    Util::SetActive(_startReward.Get(), reward.has_value());
    if (_startReward && reward) _startReward->SetItemCount(*reward);
    // Comes last, because it starts the timer, whose first call may already close the window.
    ShowPoster(userEvent, userEvent->SkeletonGraphicTemplateName(), userEvent->StartDesc());
}

void EventEnterWindow::OnTimer() {
    EventWindow::OnTimer();
    if (_userEvent->TimeLeft() < 1) Close();
}

void EventEnterWindow::OnPlayButtonClicked() {
    Game::Windows->DispatchSomeWindowAction(this);
    // The window stays open until the start has succeeded.
    _userEvent->StartEvent().Then(this, [this] { Close(); });
}
