#include "ui/framework/windows/OpenWindowUpdates.h"

#include "core/Game.h"
#include "core/Locker.h"
#include "ui/framework/windows/WindowsController.h"

/// True if the owner is active, no other window covers it, and its own window isn't closing.
static bool IsAtHand(const Component& owner) {
    const auto* window = owner.Owner()->NearestAbove<AbstractWindow>();
    return owner.Owner()->Active() && Game::Windows->CurrentScreen.Get() == window &&
           !(window && window->IsClosing());
}

Subscription OpenWindowUpdates::EverySecond(Component* owner, std::function<void()> action) {
    return GameTime::EverySecond(owner, [owner, action = std::move(action)] {
        const bool isWaiting = Game::Locker && Game::Locker->IsLocked;
        if (!isWaiting && !Pointer::Held() && IsAtHand(*owner)) action();
    });
}
