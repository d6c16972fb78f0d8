#include "gameplay/show/ParticlesView.h"

#include "GameTest.h"
#include "engine/draw/ParticleSystem.h"

using ParticlesViewTest = GameTest;

/// What another of its systems does is no matter: a side one that never ends would cut the main one off.
TEST_F(ParticlesViewTest, AnEffectEndsWithItsMainSystem) {
    const auto secondsOf = [](bool mainLoops, bool sideLoops) {
        Object* object = Object::New("effect");
        auto* main = object->Add<ParticleSystem>();
        auto* side = Object::New("side", object)->Add<ParticleSystem>();
        main->duration = 1.5f;
        main->loop = mainLoops;
        side->loop = sideLoops;
        const Promise<> gone = ParticlesView::GetOrAddParticlesView(object)->FreeWhenCompleted();
        double seconds = 0;
        for (; gone.IsPending() && seconds < 10; seconds += 0.5) Engine::RunSeconds(0.5);
        return seconds;
    };
    EXPECT_NEAR(secondsOf(false, false), 3.5, 0.6);
    EXPECT_NEAR(secondsOf(false, true), 3.5, 0.6);
    EXPECT_NEAR(secondsOf(true, false), 2, 0.6);
}
