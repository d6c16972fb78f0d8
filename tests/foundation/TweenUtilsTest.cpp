/*
 * Tests ready-made tweens and the promises around them. Each test starts an animation on a fresh
 * panel, runs engine time to a chosen moment and checks scale, alpha, flash or position there.
 * Peaks along the way are compared with a tolerance, since frames seldom meet them exactly, while
 * end values have to be exact.
 */
#include "foundation/TweenUtils.h"
#include "engine/anim/Animator.h"
#include "engine/data/Records.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "foundation/FoundationTest.h"
#include "foundation/UtilsPromises.h"

namespace {
struct TweenUtilsTest : FoundationTest {
    // Has to stay above group, whose initializer adds a component to it.
    Object* object = Object::NewRect("Panel");
    CanvasGroup* group = object->Add<CanvasGroup>();
};
} // namespace

TEST_F(TweenUtilsTest, PanelsAppearAndCanBeReplayed) {
    const Tween appearance = TweenUtils::GetScaleFadeAnim(group, 0.2f, true);
    EXPECT_EQ(object->Scale(), Vector3()) << "unseen from the start";
    Engine::RunSeconds(0.3);
    EXPECT_EQ(object->Scale(), Vector3(1, 1, 1));
    EXPECT_EQ(group->alpha, 1);
    appearance.Rewind();
    EXPECT_EQ(group->alpha, 0);
    // Ends the rewound tween, so it cannot touch the scale that is set by hand next.
    appearance.Kill();

    object->SetScale(0.5f);
    TweenUtils::GetScaleFadeAnim(group, 1, 0.2f);
    Engine::Frame();
    EXPECT_GT(object->Scale().x, 0.5f) << "from what it was";
    Engine::RunSeconds(0.3);

    // The last argument holds the tween back. Its starting scale of 0.5 is applied all the same,
    // and it stays there until Play.
    const Tween waiting = TweenUtils::AddAppearAnimation(group, 0.5f, 2, 0.1f, Easing::OutBack, false);
    Engine::RunSeconds(0.3);
    EXPECT_EQ(object->Scale().x, 0.5f);
    waiting.Play();
    Engine::RunSeconds(0.3);
    EXPECT_EQ(object->Scale().x, 2);
}

TEST_F(TweenUtilsTest, SquashesEndOnTheStartingScale) {
    // Uneven on purpose: the squash must multiply each axis's own scale and return to it, not to
    // 1.
    object->SetScale({0.3f, 0.7f, 1});
    const Tween select = TweenUtils::OnSelectAnimation(object);
    Engine::RunSeconds(0.1);
    EXPECT_NEAR(object->Scale().x, 0.3f * 1.05f, 1e-3);
    Engine::RunSeconds(0.1);
    EXPECT_FALSE(select.Active());
    EXPECT_EQ(object->Scale(), Vector3(0.3f, 0.7f, 1));
    TweenUtils::BounceSequence(object, 0.3f, 0.2f);
    Engine::RunSeconds(0.1);
    // A strength of 0.2 takes a fifth off the height, so y falls to 0.56 at this point.
    EXPECT_NEAR(object->Scale().y, 0.7f * 0.8f, 1e-3);
    Engine::RunSeconds(0.25);
    EXPECT_EQ(object->Scale(), Vector3(0.3f, 0.7f, 1));
}

TEST_F(TweenUtilsTest, FlashesPeakInTheMiddleOrAtOnce) {
    Image* image = object->Add<Image>();
    // Rises to 1 at half of the 0.4 seconds and falls back to 0.
    TweenUtils::FlashImageTween(image, 0.4f);
    Engine::RunSeconds(0.2);
    EXPECT_NEAR(image->material.flash, 1, 0.01);
    Engine::RunSeconds(0.21);
    EXPECT_EQ(image->material.flash, 0);
    // With true there is no rise: the flash is full before any frame runs and still full at 0.18
    // seconds.
    TweenUtils::FlashImageTween(image, 0.4f, true);
    EXPECT_EQ(image->material.flash, 1);
    Engine::RunSeconds(0.18);
    EXPECT_EQ(image->material.flash, 1);
    Engine::RunSeconds(0.25);
    EXPECT_EQ(image->material.flash, 0);
}

TEST_F(TweenUtilsTest, FadesWhatIsSeenOrSwitchesTheObject) {
    // The panel has no sprite or image yet, so there is nothing to fade. Alpha 0 switches the
    // object off and a larger one switches it on, both at once, whatever the duration.
    EXPECT_TRUE(TweenUtils::SetAlphaTween(object, 0, 1).IsResolved());
    EXPECT_FALSE(object->ActiveSelf());
    EXPECT_TRUE(TweenUtils::SetAlphaTween(object, 0.5f, 1).IsResolved());
    EXPECT_TRUE(object->Active());

    auto* sprite = Object::New("Sprite", object)->Add<SpriteRenderer>();
    auto* image = Object::NewRect("Image", object)->Add<Image>();
    const Promise<> faded = TweenUtils::SetAlphaTween(object, 0, 0.2f);
    Engine::RunSeconds(0.25);
    EXPECT_TRUE(faded.IsResolved());
    EXPECT_EQ(sprite->color.a + image->color.a, 0);
    // Now that children could be faded, the object itself stays on even at alpha 0.
    EXPECT_TRUE(object->Active());
    // The cast picks the overload for components. Null counts as already done, so callers waiting
    // on it go on.
    EXPECT_TRUE(TweenUtils::SetAlphaTween(static_cast<Component*>(nullptr), 0, 1).IsResolved());
}

TEST_F(TweenUtilsTest, FlightsEndExactlyAtTheirTarget) {
    Object* parent = Object::New("Parent");
    parent->SetPosition({1, 1});
    Object* thing = Object::New("Thing", parent);
    TweenUtils::Bezier2Tween(thing, {0, 4}, {0.3f, 0.7f}, 1, false, Easing::Linear);
    Engine::RunSeconds(0.5);
    // Halfway, the control point weighs a half and the end a quarter: 4 / 2 + 0.7 / 4 = 2.175. The
    // start is the local origin and adds nothing.
    EXPECT_NEAR(thing->LocalPosition().y, 2 + 0.7 / 4, 1e-3);
    Engine::RunSeconds(0.55);
    EXPECT_EQ(thing->LocalPosition(), Vector3(0.3f, 0.7f));
    // With true the points are world positions, so the parent's offset of 1, 1 must not show in
    // the result. OutBack overshoots on the way but still ends on the target.
    TweenUtils::Bezier3Tween(thing, {3, 3}, {2, 2}, {5, 6}, 0.1f, true, Easing::OutBack);
    Engine::RunSeconds(0.2);
    EXPECT_EQ(thing->Position(), Vector3(5, 6));
}

TEST_F(TweenUtilsTest, StatesAndLinkedWaitsAsPromises) {
    auto* animator = object->Add<Animator>();
    animator->SetAnimation(Animation(ReadJson<AnimationData>(
        R"({"clips": {"Open": {"length": 0.2}, "Turn": {"length": 0.2, "loop": true}, "Close": {"length": 9}}})")));
    // Both clips last 0.2 seconds. The looping one also resolves after a single pass, or its
    // promise would stay open.
    for (const char* state : {"Open", "Turn"}) {
        const Promise<> play = UtilsPromises::PlayAnimation(animator, state);
        Engine::RunSeconds(0.15);
        EXPECT_TRUE(play.IsPending()) << state;
        Engine::RunSeconds(0.1);
        EXPECT_TRUE(play.IsResolved()) << state;
    }
    // An unknown state resolves at once, so a chain of steps does not hang on it.
    EXPECT_TRUE(UtilsPromises::PlayAnimation(animator, "Fly").IsResolved());
    const Promise<> close = UtilsPromises::PlayAnimation(animator, "Close"),
                    wait = UtilsPromises::Wait(0.1f, object);
    // Both promises lose their object here, with opposite results. The animation resolves long
    // before its 9 seconds are over, while the linked wait stays pending past its 0.1, so what is
    // chained to it does not run.
    object->DestroyNow();
    Engine::RunSeconds(0.2);
    EXPECT_TRUE(close.IsResolved());
    EXPECT_TRUE(wait.IsPending());
}
