/*
 * Checks that a particle system ages with engine time and not with drawing. Emitting tells whether
 * new particles still come, Playing whether the system is still at work, which goes on until the
 * last particle has died. The fixture builds a short burst of white squares with known times for
 * both tests.
 */
#include "engine/draw/ParticleSystem.h"
#include "EngineTest.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"

#include <set>

namespace {
struct ParticleSystemTest : EngineTest {
    ParticleSystem* Sparks() {
        auto* system = Object::New("sparks")->Add<ParticleSystem>();
        system->duration = 0.5f;
        system->lifetime = {0.2f, 0.4f};
        system->burst = 5;
        system->rate = 40;
        auto white = std::make_shared<Bitmap>(8, 8);
        for (int y = 0; y < 8; ++y) std::fill_n(white->Row(y), 8, 0xffffffff);
        system->picture = Picture::From(white);
        return system;
    }
};

TEST_F(ParticleSystemTest, LivesByTimeAlone) {
    ParticleSystem* sparks = Sparks();
    EXPECT_TRUE(sparks->Emitting());
    // Emission lasts 0.5 seconds and a particle at most 0.4, so the last is gone by 0.9. The
    // checks at 0.6 and 0.95 lie on either side of that.
    Engine::RunSeconds(0.6);
    EXPECT_FALSE(sparks->Emitting());
    EXPECT_TRUE(sparks->Playing());
    Engine::RunSeconds(0.35);
    EXPECT_FALSE(sparks->Playing());

    sparks->loop = true;
    sparks->Play();
    Engine::RunSeconds(5);
    EXPECT_TRUE(sparks->Emitting());
    sparks->Stop();
    EXPECT_FALSE(sparks->Emitting());
    EXPECT_TRUE(sparks->Playing());
    sparks->Clear();
    EXPECT_FALSE(sparks->Playing());

    // Switched off and on it starts anew.
    sparks->Owner()->SetActive(false);
    EXPECT_FALSE(sparks->Playing());
    sparks->Owner()->SetActive(true);
    EXPECT_TRUE(sparks->Emitting());
}

TEST_F(ParticleSystemTest, LooksTheSameHoweverOftenItIsDrawn) {
    const auto draw = [&](bool everyFrame) {
        // Both runs start from the same engine state; otherwise their pictures could not be
        // compared byte by byte.
        Engine::Reset();
        Sparks()->loop = true;
        for (int frame = 0; frame < 50; ++frame) {
            Engine::Frame();
            if (everyFrame) Renderer::DrawNow();
        }
        return Renderer::DrawNow().ToRgba();
    };
    const std::vector<std::uint8_t> often = draw(true);
    // Guards against two blank pictures being equal.
    EXPECT_GT(std::set<std::uint8_t>(often.begin(), often.end()).size(), 10u);
    EXPECT_EQ(often, draw(false));
}
} // namespace
