/*
 * Checks two visual effects by their output: the lens by one pixel of a drawn frame, the golden
 * text by the colour of its first letter over many frames.
 */
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "foundation/FoundationTest.h"
#include "foundation/LensEffect.h"
#include "foundation/TextUtils.h"

using EffectsTest = FoundationTest;

TEST_F(EffectsTest, ALensMagnifiesWhereItStands) {
    const auto white = std::make_shared<Bitmap>(10, 10);
    for (int y = 0; y < 10; ++y) std::fill_n(white->Row(y), 10, 0xffffffffu);
    white->Finish();
    Object* dot = Object::New("dot");
    dot->Add<SpriteRenderer>()->picture = Picture::From(white);
    // One unit is 100 pixels and the screen's middle is at 360, 640, so the dot's centre falls on
    // 560, 340. It reaches 5 pixels sideways, and the pixel read is 6 away.
    dot->SetPosition({2, 3});
    // Just beside the dot, which the lens makes larger.
    const auto besideDot = [] { return Renderer::DrawNow().At(360 + 200 + 6, 640 - 300); };
    const Color before = besideDot();
    Object* lens = Object::New("lens");
    lens->Add<LensEffect>();
    EXPECT_EQ(besideDot(), before);
    lens->SetPosition({2, 3});
    EXPECT_NE(besideDot(), before);
}

TEST_F(EffectsTest, GoldenNamesShine) {
    Object* canvas = Object::NewRect("Canvas");
    canvas->Add<Canvas>();
    auto* name = Object::NewRect("name", canvas)->Add<Text>();
    name->Set("Ann");
    EXPECT_TRUE(TextUtils::MakeGoldenShineText(name).IsResolved());
    const auto color = [&] { return name->Letters().Letters()[0].colors[0]; };
    Engine::RunFrames(2);
    const Color gold = color();
    EXPECT_LT(gold.b, 1);
    bool white = false;
    // The shine passes over the letter at some moment, so each frame is looked at; blue near 1
    // tells white from gold.
    for (int i = 0; i < 90; ++i, Engine::Frame()) white = white || color().b > 0.9f;
    EXPECT_TRUE(white);
    TextUtils::RemoveGoldenShineText(name);
    Engine::RunFrames(2);
    EXPECT_EQ(color(), Color());
}
