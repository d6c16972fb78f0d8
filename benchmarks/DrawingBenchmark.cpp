#include "engine/data/Folders.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SizeSteps.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {
/// A full board in mid-cascade: 81 chips that fall, some of them turned and squashed, 30 particles, and the
/// 60 pieces of the interface around them. Budget: 16 ms.
void DrawBoard(DrawList& list, int frame, float scale) {
    const auto picture = [](const std::string& path) { return Picture::Load(path); };
    static const Picture background = picture("locations/cafe"), light = picture("chips/cell_light"),
                         dark = picture("chips/cell_dark"), spark = picture("chips/particle_star"),
                         panel = picture("ui/panel"), button = picture("ui/button_green"),
                         icon = picture("ui/icon_coin");
    static const Picture chips[] = {picture("chips/chip_1"), picture("chips/chip_2"), picture("chips/chip_3"),
                                    picture("chips/chip_4"), picture("chips/chip_5")};
    const int width = static_cast<int>(720 * scale), height = static_cast<int>(1280 * scale);
    list.Begin(width, height, {{scale, 0}, {0, -scale}, {width / 2.f, height / 2.f}}, {0.6f, 0.85f, 0.9f});
    list.SetPlace({});
    list.Draw(background, {-640, -640, 1280, 1280});
    // Cells are 80 wide, so that every picture is drawn smaller than it was made.
    for (int i = 0; i < 81; ++i)
        list.Draw(i % 2 ? light : dark, {-360.f + i % 9 * 80, -360.f + i / 9 * 80, 80, 80});
    for (int i = 0; i < 81; ++i) {
        const float fall = std::fmod(static_cast<float>(frame * 7 + i * 13), 80.f);
        const float turn = i % 3 ? 0 : static_cast<float>(frame * 3 + i);
        const float squash = i % 3 == 1 ? 1 + 0.1f * std::sin(frame * 0.2f + i) : 1;
        list.SetPlace(
            Affine::Place({-320.f + i % 9 * 80, -280.f + i / 9 * 80 - fall}, turn, {squash, 2 - squash}));
        list.Draw(chips[i % 5], {-45, -45, 90, 90});
    }
    for (int i = 0; i < 30; ++i) {
        const float age = std::fmod(frame * 0.02f + i * 0.033f, 1.f);
        const Vector2 way(std::cos(i * 1.f), std::sin(i * 1.f));
        list.SetPlace(Affine::Place(way * (age * 300), age * 360, {1 - age, 1 - age}));
        list.Draw(spark, {-20, -20, 40, 40}, {.color = {1, 0.8f, 0.3f, 1 - age}, .light = i % 2 == 0});
    }
    list.SetPlace({});
    for (int i = 0; i < 20; ++i) {
        const float x = -350.f + i % 5 * 142, y = (i < 10 ? 440.f : -620.f) + i / 5 % 2 * 90;
        list.DrawSliced(panel, {x, y, 135, 84}, 1);
        list.DrawSliced(button, {x + 20, y + 4, 100, 76}, 1);
        list.Draw(icon, {x + 40, y + 20, 44, 44});
    }
}

void DrawsABoard(benchmark::State& state) {
    Folders::SetAssets(SOURCE_FOLDER "/assets");
    const float scale = static_cast<float>(state.range(0)) / 100;
    const bool fresh = state.range(1);
    SizeSteps::SetDensity(scale);
    DrawList list;
    Painter painter;
    int frame = 0;
    for (auto _ : state) {
        SizeSteps::BeginFrame();
        DrawBoard(list, ++frame, scale);
        if (fresh) painter.Forget();
        benchmark::DoNotOptimize(painter.Paint(list).Row(0)[0]);
    }
}
BENCHMARK(DrawsABoard)
    ->ArgNames({"scale", "everything"})
    ->Args({100, 0})
    ->Args({100, 1})
    ->Args({150, 0})
    ->Args({200, 0})
    ->Unit(benchmark::kMillisecond);
} // namespace
