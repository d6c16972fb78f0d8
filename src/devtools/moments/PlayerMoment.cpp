#include "devtools/moments/PlayerMoment.h"

#include "devtools/hand/Hand.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Clock.h"
#include "ui/framework/windows/WindowsQueueController.h"

#include <random>

static std::unique_ptr<Hand> hand;

Hand& PlayerMoment::AtLevel(int level) {
    End();
    hand = std::make_unique<Hand>();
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
    End();
    hand = std::make_unique<Hand>(std::random_device()(), Clock::Utc());
    hand->SkipTo(level);
    hand->Launch();
}

void PlayerMoment::End() {
    hand.reset();
}
