#pragma once

#include "EngineTest.h"
#include "core/EventController.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "core/Utils.h"
#include "foundation/GameTime.h"

/// A test with the game's floor under it: a host for waits, the clock, and an input lock.
class GameTest : public EngineTest {
protected:
    GameTest() {
        Utils::SetMainContainer(EventController::Create());
        Game::Locker = Object::New("Locker")->Add<Locker>();
        GameTime::Init();
    }
};
