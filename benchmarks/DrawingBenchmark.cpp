/*
 * Times whole engine frames: a busy board at several screen sizes, and an engine that was just
 * reset and given nothing to show. The board is built from sprites, chips, one particle system and
 * a canvas, then runs a while untimed before the loop measures Engine::Frame. Chips take their
 * pose from the frame number and their own number, so no state builds up in them from frame to
 * frame. The engine is reset before and after the board, and drawing is switched off at the end,
 * so that neither reaches the next benchmark.
 */
#include "Budget.h"
#include "engine/data/Folders.h"
#include "engine/device/Screen.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <cmath>

namespace {
/// A chip in mid-cascade: always on the move, some turned or squashed.
class FallingChip final : public Component {
    COMPONENT(FallingChip, Component)

public:
    int number = 0;

    void OnUpdate() override {
        const auto frame = static_cast<float>(Clock::Frame());
        // Sinks 0.07 a frame and jumps back after 0.8, the distance between two rows. The number
        // shifts the phase: chip 10 at frame 0 has 1.3 mod 0.8 = 0.5, so it stands at x = -2.4 and
        // y = -2.5.
        const float fall = std::fmod(frame * 0.07f + static_cast<float>(number) * 0.13f, 0.8f);
        Owner()->SetPosition({-3.2f + static_cast<float>(number % 9) * 0.8f,
                              -2.8f + static_cast<float>(number / 9) * 0.8f - fall, 0});
        // By the remainder of three, a chip turns, is squashed, or just falls, so the three kinds
        // are mixed all over the board.
        if (number % 3 == 0) Owner()->SetRotation(frame * 3 + static_cast<float>(number));
        const float squash =
            number % 3 == 1 ? 1 + 0.1f * std::sin(frame * 0.2f + static_cast<float>(number)) : 1;
        // Width and height add up to 2: at a squash of 1.1 the chip is 0.9 high.
        Owner()->SetScale({squash, 2 - squash, 1});
    }
};
COMPONENT_FIELDS(FallingChip, FIELD(number));

SpriteRenderer* Sprite(const std::string& picture, Vector2 place, int order) {
    Object* object = Object::New(picture);
    object->SetPosition(place);
    auto* sprite = object->Add<SpriteRenderer>();
    sprite->picture = Picture::Load(picture);
    sprite->order = order;
    return sprite;
}

void AddHud(Object* canvas) {
    for (int i = 0; i < 20; ++i) {
        // Five columns in four rows, two near the top and two near the bottom. Panel 7 is in
        // column 2 of the second row: x = -285 + 284 = -1, y = 480 + 90 = 570.
        const Vector2 place(-285.f + static_cast<float>(i % 5) * 142,
                            (i < 10 ? 480.f : -580.f) + static_cast<float>(i / 5 % 2) * 90);
        Object* panel = Object::NewRect("panel", canvas);
        panel->SetAnchoredPosition(place);
        panel->SetSize({135, 84});
        panel->Add<Image>()->SetPicture(Picture::Load("ui/panel"));
        Object* icon = Object::NewRect("icon", panel);
        icon->SetAnchoredPosition({-35, 0});
        icon->SetSize({44, 44});
        icon->Add<Image>()->SetPicture(Picture::Load("icons/icon_Money1_1"));
        Object* label = Object::NewRect("label", panel);
        label->SetAnchoredPosition({20, 0});
        label->SetSize({70, 50});
        label->Add<Text>()->Set(std::to_string(i * 77));
    }
}

/// A full board with 81 moving chips, 30 particles and 60 interface objects. At 0 percent nothing is drawn.
void FramesOfAFullBoard(benchmark::State& state) {
    Budget::Milliseconds(state, state.range(0) > 0 ? 16 : 1);
    Folders::SetAssets(Folders::Packaged());
    Engine::Reset();
    const int percent = static_cast<int>(state.range(0));
    // 150 percent gives 1080 x 1920. At 0 the size stays 720 x 1280, since a screen of no size
    // would make no sense for the layout.
    Screen::SetSize(720 * std::max(percent, 100) / 100, 1280 * std::max(percent, 100) / 100);
    Sprite("level/wall", {}, -10);
    for (int i = 0; i < 81; ++i) {
        const Vector2 place(-3.2f + static_cast<float>(i % 9) * 0.8f,
                            -3.2f + static_cast<float>(i / 9) * 0.8f);
        // A row has nine cells, an odd number, so i % 2 alone makes a chequered board.
        Sprite(i % 2 ? "chips/cell_light" : "chips/cell_dark", place, 0)->Owner()->SetScale(0.889f);
        Sprite("chips/chip_" + std::to_string(1 + i % 5), place, 100)->Owner()->Add<FallingChip>()->number =
            i;
    }
    auto* sparks = Object::New("sparks")->Add<ParticleSystem>();
    sparks->picture = Picture::Load("chips/particle_star");
    sparks->loop = true;
    sparks->rate = 30;
    sparks->speed = {1, 3};
    sparks->spin = {90, 360};
    sparks->order = 200;
    Object* canvas = Object::NewRect("Canvas");
    canvas->Add<Canvas>()->order = 300;
    AddHud(canvas);

    // Must come before the 80 frames, so that the work of drawing things for the first time is
    // done when the timing starts.
    Renderer::SetOn(percent > 0);
    Engine::RunFrames(80);
    for (auto _ : state) Engine::Frame();
    Renderer::SetOn(false);
    Engine::Reset();
}
BENCHMARK(FramesOfAFullBoard)
    ->ArgName("screen, percent")
    ->Arg(0)
    ->Arg(100)
    ->Arg(150)
    ->Arg(200)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void EmptyFrames(benchmark::State& state) {
    Budget::Milliseconds(state, 0.001);
    Engine::Reset();
    for (auto _ : state) Engine::Frame();
}
BENCHMARK(EmptyFrames);
} // namespace
