/*
 * Shows four rules of an event, two of them with numbers filled in, either as a lesson or all at
 * once with a button that starts a level.
 */
#include "ui/windows/events/common/FireHungerInfoWindow.h"

#include "core/Game.h"
#include "events/UserEvent.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(FireHungerInfoWindow);

FireHungerInfoWindow* FireHungerInfoWindow::Of(const UserEvent* offer, int initialPlayersCount, int needScore,
                                               bool withAnimation) {
    // Captures the parameters by reference, so `ScreenChange` has to call it before `Of` returns.
    // The texts are set before either way of showing them.
    const auto init = [&](FireHungerInfoWindow* window) {
        window->SetTexts(offer->Title(),
                         {Game::Localize("hunger_fire_info_1", {std::to_string(initialPlayersCount)}),
                          Game::Localize("hunger_fire_info_2", {std::to_string(needScore)}),
                          Game::Localize("hunger_fire_info_3"), Game::Localize("hunger_fire_info_4")});
        withAnimation ? window->ShowAsLesson("hunger_fire_w")
                      : window->ShowPlain([] { Game::TryStartLevel(); });
    };
    return Game::Windows->ScreenChange<FireHungerInfoWindow>(OtherWindows::Stay, init);
}
