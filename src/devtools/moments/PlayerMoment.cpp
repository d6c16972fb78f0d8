#include "devtools/moments/PlayerMoment.h"

#include "devtools/hand/Hand.h"
#include "engine/device/Screen.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Clock.h"
#include "ui/framework/windows/WindowsQueueController.h"

#include <random>

static std::unique_ptr<Hand> hand;

/// With the screen that was asked for.
template <class... Args>
static void NewDevice(Args... args) {
    const Vector2Int screen{Screen::Width(), Screen::Height()};
    hand.reset();
    hand = std::make_unique<Hand>(args...);
    Screen::SetSize(screen.x, screen.y);
}

Hand& PlayerMoment::AtLevel(int level) {
    NewDevice();
    hand->StartAt(std::max(level, 2));
    Game::WindowsQueueController->Free();
    Hand::ReachMenu();
    if (DrawsMenuFirst) {
        Renderer::SetOn(true);
        Hand::Wait(0.1);
    }
    return *hand;
}

void PlayerMoment::LaunchAt(int level) {
    NewDevice(std::random_device()(), Clock::Utc());
    hand->SkipTo(level);
    hand->Launch();
}

void PlayerMoment::End() {
    hand.reset();
}
