/*
 * Builds small scenes and checks single pixels of the drawn frame: the order of drawing, opacity
 * and clipping down the tree, masks, lenses and the camera's conversions. Three small components
 * stand in for an interface picture, a canvas and a lens. Sprites get nearly equal colours, so the
 * one that is read tells which sprite lies on top. At turns a place in the world into a pixel and
 * draws the scene anew, so a change to a component shows in the next check.
 */
#include "engine/draw/Renderer.h"
#include "EngineTest.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/ScreenEffect.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

namespace {
/// An interface picture: it has no place of its own.
class TestPanel final : public Graphic {
    COMPONENT(TestPanel, Graphic)
public:
    void Draw(DrawList& list) override { list.Fill({-1, -1, 2, 2}, color); }
};
class TestCanvas final : public SubtreeStyle {
    COMPONENT(TestCanvas, SubtreeStyle)
public:
    float alpha = 1;
    int order = 0;
    bool own = false;
    bool clips = false;
    // Multiplies instead of setting, so nested canvases dim each other. The canvas order is placed
    // only if own is set.
    void Apply(Subtree& below) const override {
        below.alpha *= alpha;
        if (own) below.PlaceCanvas({SortingLayer::Default, order});
        // From -1 to 0 across, which leaves the left half of the owner's surroundings.
        if (clips) below.Clip(*Owner(), {-1, -1, 1, 2});
    }
};
class TestLens final : public ScreenEffect {
    COMPONENT(TestLens, ScreenEffect)
public:
    void Apply(DrawList& list) override { list.Bend({{360, 640}, 200, 1}); }
};
COMPONENT_FIELDS(TestLens);
COMPONENT_FIELDS(TestPanel);
COMPONENT_FIELDS(TestCanvas);

struct RendererTest : EngineTest {
    Picture white = [] {
        auto bitmap = std::make_shared<Bitmap>(100, 100);
        for (int y = 0; y < 100; ++y) std::fill_n(bitmap->Row(y), 100, 0xffffffff);
        bitmap->Finish();
        return Picture::From(bitmap);
    }();

    // The colour also serves as the object's name, by which a test can find it later. White pixels
    // multiplied by it give exactly that colour.
    SpriteRenderer* Sprite(const char* color, int order = 0, Object* parent = nullptr) {
        auto* sprite = Object::New(color, parent)->Add<SpriteRenderer>();
        sprite->picture = white;
        sprite->order = order;
        EXPECT_TRUE(Color::Parse(color, sprite->color));
        return sprite;
    }
    /// The colour at a place of the world.
    std::string At(Vector2 world = {}) {
        const Vector2 pixel = Camera::Main().WorldToScreen(world);
        // Screen places count from the bottom and bitmap rows from the top, so y is turned round:
        // with a height of 1280, y 0 is row 1279.
        return Renderer::DrawNow().At(int(pixel.x), Screen::Height() - 1 - int(pixel.y)).Hex();
    }
};

TEST_F(RendererTest, HasOneOrderForEverything) {
    SpriteRenderer* first = Sprite("#000001");
    SpriteRenderer* second = Sprite("#000002");
    EXPECT_EQ(At(), "#000002") << "equal places follow the tree";
    first->order = 1;
    EXPECT_EQ(At(), "#000001") << "the number comes before the tree";
    second->layer = SortingLayer::Foreground;
    second->order = -5;
    EXPECT_EQ(At(), "#000002") << "the layer comes before the number";

    // A group stands together at its own place; at order 0 its sprites stand for themselves.
    Object* parent = Object::New("group");
    auto* group = parent->Add<SortingGroup>();
    // At order 1 in the foreground the whole group stands above the second sprite with its -5. Its
    // members keep 500 and 600 for sorting among themselves.
    group->layer = SortingLayer::Foreground;
    group->order = 1;
    SpriteRenderer* low = Sprite("#000003", 500, parent);
    SpriteRenderer* high = Sprite("#000004", 600, parent);
    EXPECT_EQ(At(), "#000004");
    // Order 2 is compared with the group's 1, not with the 600 inside it.
    Sprite("#000005", 2)->layer = SortingLayer::Foreground;
    EXPECT_EQ(At(), "#000005") << "600 counts only within the group";
    // Order 0 dissolves the group for sorting, so the 600 now counts against the 2 outside.
    group->order = 0;
    low->layer = high->layer = SortingLayer::Foreground;
    EXPECT_EQ(At(), "#000004");

    // Interface graphics stand where their canvas does.
    Object* canvas = Object::New("canvas");
    canvas->Add<TestCanvas>()->own = true;
    Color::Parse("#000006", Object::New("panel", canvas)->Add<TestPanel>()->color);
    EXPECT_EQ(At(), "#000004");
    // Even 1000 would not lift the canvas over the foreground, because the layer is compared
    // first. The lines below therefore empty the foreground before the panel is expected on top.
    canvas->Get<TestCanvas>()->order = 1000;
    high->layer = low->layer = second->layer = SortingLayer::Default;
    group->Owner()->SetActive(false);
    Scene::Find("#000005")->DestroyNow();
    EXPECT_EQ(At(), "#000006");
}

TEST_F(RendererTest, MultipliesOpacityAndClipsDownTheTree) {
    Object* outer = Object::New("outer");
    Object* inner = Object::New("inner", outer);
    outer->Add<TestCanvas>()->alpha = 0.5f;
    auto* clipping = inner->Add<TestCanvas>();
    clipping->alpha = 0.5f;
    clipping->clips = true;
    Sprite("#ffffff", 0, inner);
    Renderer::SetBackground({0, 0, 0});
    // Two canvases of 0.5 leave 0.25 of white, which is 64 or hex 40. The second point lies right
    // of the clip's edge at 0 and shows the background.
    EXPECT_EQ(At({-0.2f, 0}), "#404040");
    EXPECT_EQ(At({0.2f, 0}), "#000000");
}

TEST_F(RendererTest, ShowsSpritesInsideOrOutsideTheMasks) {
    Renderer::SetBackground({0, 0, 0});
    Object* mask = Object::New("mask");
    // With a height of 1 the mask reaches from 0 to 1, so of the two points at 0.3 and -0.3 it
    // holds the upper one.
    mask->SetPosition({0, 0.5f, 0});
    mask->Add<SpriteMask>()->size = {1, 1}; // the upper half of the sprite
    SpriteRenderer* sprite = Sprite("#ffffff");
    const auto seen = [&](MaskInteraction how) {
        sprite->mask = how;
        return std::pair(At({0, 0.3f}) == "#ffffff", At({0, -0.3f}) == "#ffffff");
    };
    EXPECT_EQ(seen(MaskInteraction::None), std::pair(true, true));
    EXPECT_EQ(seen(MaskInteraction::Inside), std::pair(true, false));
    EXPECT_EQ(seen(MaskInteraction::Outside), std::pair(false, true));
    mask->SetActive(false);
    // A mask that is switched off no longer hides anything, so a sprite shown outside masks is
    // whole again.
    EXPECT_EQ(seen(MaskInteraction::Outside), std::pair(true, true));
}

TEST_F(RendererTest, BendsThePictureUnderALens) {
    Renderer::SetBackground({0, 0, 0});
    Sprite("#ffffff");
    // Just past the sprite's edge. The lens must bring white to this point, leave the one at 2.1
    // alone, and lose its effect when disabled.
    EXPECT_EQ(At({0.6f, 0}), "#000000");
    auto* lens = Object::New("lens")->Add<TestLens>();
    EXPECT_EQ(At({0.6f, 0}), "#ffffff") << "the sprite looks larger";
    EXPECT_EQ(At({2.1f, 0}), "#000000");
    lens->SetEnabled(false);
    EXPECT_EQ(At({0.6f, 0}), "#000000");
}

TEST_F(RendererTest, TurnsPointsBetweenScreenViewAndWorld) {
    Screen::SetSize(1080, 1920);
    Camera& camera = Camera::Main();
    EXPECT_FLOAT_EQ(camera.OrthographicSize(), 6.4f);
    camera.Owner()->SetPosition({1, 2, -10});
    struct Case {
        Vector2 view, screen, world;
    };
    // The size 6.4 is half the height, so half the width is 6.4 * 1080 / 1920 = 3.6. Around the
    // camera at (1, 2) the corners are (-2.6, -4.4) and (4.6, 8.4).
    for (const Case& one : {Case{{0.5f, 0.5f}, {540, 960}, {1, 2}}, Case{{0, 0}, {0, 0}, {-2.6f, -4.4f}},
                            Case{{1, 1}, {1080, 1920}, {4.6f, 8.4f}}}) {
        // The third number is the distance from the camera. As it stands at z -10, a distance of
        // 10 gives the plane z = 0.
        const Vector3 world = camera.ViewToWorld({one.view.x, one.view.y, 10});
        EXPECT_NEAR(world.x, one.world.x, 1e-4);
        EXPECT_NEAR(world.y, one.world.y, 1e-4);
        EXPECT_FLOAT_EQ(world.z, 0);
        EXPECT_NEAR(camera.WorldToScreen(world).x, one.screen.x, 1e-2);
        EXPECT_NEAR(camera.ScreenToWorld(one.screen).y, one.world.y, 1e-4);
    }
}
} // namespace
