#pragma once

#include "EngineTest.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/GameTime.h"
#include "foundation/UtilsPromises.h"

/// A test with a host for waits, and the clock.
class FoundationTest : public EngineTest {
protected:
    FoundationTest() {
        UtilsPromises::SetMainContainer(Object::New("Game")->Add<CanvasGroup>());
        GameTime::Init();
    }
};
