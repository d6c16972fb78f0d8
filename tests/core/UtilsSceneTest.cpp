/*
 * Checks the helpers that fade, recolour, grey out and resize whole trees of objects. An image, a
 * text and a sprite hang under one root, the text one level deeper, so a helper has to reach
 * different kinds of parts at different depths. Fades hand back a promise and move on only while
 * the engine runs, so the tests step the time and compare the promise with the alpha values.
 */
#include "GameTest.h"
#include "engine/anim/Skeleton.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/ColorUtils.h"
#include "foundation/RectFitter.h"

class UtilsSceneTest : public GameTest {
protected:
    UtilsSceneTest()
        : _picture(Object::NewRect("picture", _root)->Add<Image>())
        , _text(Object::NewRect("text", _picture->Owner())->Add<Text>())
        , _sprite(Object::New("sprite", _root)->Add<SpriteRenderer>()) {}

    // Has to stay the first member: members are initialised in the order of their declaration, and
    // the others are hung under this one.
    Object* _root = Object::NewRect("root");
    Image* _picture;
    Text* _text;
    SpriteRenderer* _sprite;
};

TEST_F(UtilsSceneTest, WholeTreesFade) {
    // The tree already has the wanted alpha, so the promise is resolved at once in spite of the
    // duration.
    EXPECT_TRUE(Utils::Fade(_root, 1, 1).IsResolved());
    // The text starts from a different alpha than the others, yet halfway through all three must
    // be equal, so they share one course.
    _text->color.a = 0.5f;
    const auto fade = Utils::Fade(_root, 0, 1);
    Engine::RunSeconds(0.5);
    EXPECT_TRUE(fade.IsPending());
    EXPECT_EQ(_picture->color.a, _text->color.a);
    EXPECT_EQ(_picture->color.a, _sprite->color.a);
    EXPECT_LT(_picture->color.a, 1);
    Engine::RunSeconds(0.6);
    EXPECT_TRUE(fade.IsResolved());
    EXPECT_EQ(_sprite->color.a, 0);
    // A duration of zero sets the alpha at once, with no frame in between.
    EXPECT_TRUE(Utils::Fade(_root, 1, 0).IsResolved());
    EXPECT_EQ(_text->color.a, 1);

    const auto lost = Utils::Fade(_root, 0, 1);
    _root->DestroyNow();
    Engine::RunSeconds(2);
    // A fade whose tree is gone neither resolves nor rejects, so code waiting for it does not go
    // on.
    EXPECT_TRUE(lost.IsPending());
}

TEST_F(UtilsSceneTest, ObjectsFadeOutOfSightAndBack) {
    EXPECT_TRUE(Utils::FadeAndDisable(_root, true).IsResolved());
    // With false as the last argument the call ends at once and the root stays active.
    EXPECT_TRUE(Utils::FadeAndDisable(_root, false, 0.5f, false).IsResolved());
    EXPECT_TRUE(_root->Active());
    const auto gone = Utils::FadeAndDisable(_root, false);
    const auto* group = _root->Get<CanvasGroup>();
    // Input is shut off as soon as the fade begins and is given back at its end, so the object can
    // be used when it is shown again.
    EXPECT_FALSE(group->interactable);
    EXPECT_TRUE(gone.IsPending());
    Engine::RunSeconds(0.6);
    EXPECT_TRUE(gone.IsResolved());
    EXPECT_FALSE(_root->Active());
    EXPECT_TRUE(group->interactable);
    Utils::FadeAndDisable(_root, true);
    EXPECT_TRUE(_root->Active());
    // Showing makes the object active first, still invisible, and then fades it in.
    EXPECT_EQ(group->alpha, 0);
    Engine::RunSeconds(0.6);
    EXPECT_EQ(group->alpha, 1);
}

TEST_F(UtilsSceneTest, TheLastWishOfAFadeCounts) {
    const auto gone = Utils::FadeAndDisable(_root, false);
    Engine::RunSeconds(0.2);
    const auto back = Utils::FadeAndDisable(_root, true);
    // The newer call settles the older promise. Running on for two seconds then shows that the
    // abandoned fade does not switch the object off after all.
    EXPECT_TRUE(gone.IsResolved());
    EXPECT_TRUE(back.IsPending());
    Engine::RunSeconds(2);
    EXPECT_TRUE(back.IsResolved());
    EXPECT_TRUE(_root->Active());
    EXPECT_EQ(_root->Get<CanvasGroup>()->alpha, 1);
    EXPECT_TRUE(_root->Get<CanvasGroup>()->interactable);
}

TEST_F(UtilsSceneTest, WhatCannotBeUsedIsGrey) {
    _text->material = Material("white_brown");
    auto* button = _root->Add<Button>();
    Utils::SetEnabled(button, false);
    EXPECT_FALSE(button->Interactable());
    EXPECT_EQ(_picture->material.Name(), "greyed");
    EXPECT_EQ(_sprite->material.Name(), "greyed");
    Utils::SetDisabled(_root);
    EXPECT_EQ(_picture->material.Name(), "greyed_clear");
    // A text with a material of its own keeps it when the tree is greyed.
    EXPECT_EQ(_text->material.Name(), "white_brown");
    Utils::SetEnabled(button, true);
    EXPECT_EQ(_picture->material.Name(), "");
    Utils::SetDisabled(nullptr);
}

TEST_F(UtilsSceneTest, TreesChangeTheirColourAndLoseTheirChildren) {
    Utils::SetColor(_root, {1, 0, 0, 0.5f});
    EXPECT_EQ(_text->color, (Color{1, 0, 0, 0.5f}));
    // Only green is given; the empty values leave red, blue and alpha as they were.
    EXPECT_EQ(ColorUtils::SetColor(_sprite, {}, 0.5f, {})->color, (Color{1, 0.5f, 0, 0.5f}));
    // The highest byte is red and the lowest alpha, and the parts stay in the range 0 to 255.
    EXPECT_EQ(ColorUtils::NumberToColor(0xff8000ffu), (Color{255, 128, 0, 255}));
    Utils::RemoveAllChilds(_root);
    EXPECT_EQ(_root->ChildCount(), 0u);
    const Ref<Image> picture = _picture;
    Engine::Frame();
    EXPECT_FALSE(picture);
}

TEST_F(UtilsSceneTest, FiguresWithoutAControllerOnlyFade) {
    const auto* figure = Object::New("figure", _root)->Add<Skeleton>();
    Utils::SetTreeAlpha(_root, 0);
    Utils::SetColor(_root, {1, 0, 0, 0.5f});
    // Neither the alpha nor the colour set on the tree reaches the figure; the Fade below does.
    EXPECT_EQ(figure->color, Color());
    Utils::Fade(_root, 0, 0);
    EXPECT_EQ(figure->color.a, 0);
}

TEST_F(UtilsSceneTest, RectanglesKeepTheirPlaceAndFit) {
    _root->SetSize({100, 50});
    const Vector3 before = _root->LocalPosition();
    Utils::SetPivot(_root, {0, 0});
    // Moving the pivot from the centre to the corner shifts the position by half of 100 x 50, so
    // the rectangle itself stays where it was.
    EXPECT_EQ(_root->LocalPosition() - before, (Vector3{-50, -25}));

    Object* target = Object::NewRect("target", _root);
    target->SetSize({200, 100});
    _root->SetSize({105, 105});
    RectFitter::FitRectTransformScale(target, _root, 5);
    // The margin of 5 leaves 100 x 100. The width needs 100 / 200 = 0.5 and the height 100 / 100 =
    // 1, and the smaller scale is used for both.
    EXPECT_EQ(target->Scale(), (Vector3{0.5f, 0.5f, 0}));
}
