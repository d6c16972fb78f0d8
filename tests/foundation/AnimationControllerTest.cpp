/*
 * Checks when the promises of animation controllers resolve and what is playing meanwhile. The
 * fixture gives an object either a skeleton or an animator and lets the factory choose the
 * controller, so the parameterized tests hold both kinds to the same rules. Two derived fixtures
 * fix the kind for rules that differ, and the last test looks at the factory's choice itself. Game
 * code may hold a lock until such a promise is settled, so most cases ask that none stays pending
 * after a clip is replaced, hidden or missing.
 */
#include "foundation/AnimationController.h"
#include "EngineTest.h"
#include "engine/core/Log.h"
#include "engine/data/Records.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "foundation/AnimationControllerFactory.h"
#include "foundation/SkeletalAnimationController.h"
#include "foundation/StateMachineAnimationController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
/// The same rules for figures and state machines, where nothing else is said.
class AnimationControllerTest : public EngineTest, public testing::WithParamInterface<const char*> {
protected:
    // The times in the tests follow from these lengths: 0.3 for "hit", 0.5 for "collect" and 0.2
    // for the looping "idle".
    static const Animation& Clips() {
        static const Animation clips(ReadJson<AnimationData>(R"({
            "bones": [{"name": "bar_0"}, {"name": "bar_100", "in": "bar_0", "at": "0,90"}, {"name": "lid"}],
            "skins": {"red": {}, "hat": {}},
            "clips": {"hit": {"length": 0.3}, "collect": {"length": 0.5}, "idle": {"length": 0.2, "loop": true}}})",
                                                             {.strict = true}));
        return clips;
    }
    Object* object = Object::New("Chip");
    // Kept here so that a test can still call the controller after its object is destroyed.
    Keep<AbstractAnimationController> controller;

    void SetUp() override { Use(GetParam()); }
    // The component has to be on the object before the factory is asked, since the factory chooses
    // by it.
    void Use(std::string_view kind) {
        if (kind == "states")
            object->Add<Animator>()->SetAnimation(Clips());
        else
            object->Add<Skeleton>()->SetAnimation(Clips());
        controller = AnimationControllerFactory::CreateAnimationController(object);
    }
};
// Tests without a parameter can't call GetParam, so this fixture and the next replace SetUp with a
// fixed kind.
struct SkeletalControllerTest : AnimationControllerTest {
    void SetUp() override { Use("figure"); }
};
struct StatesControllerTest : AnimationControllerTest {
    void SetUp() override { Use("states"); }
};
} // namespace

INSTANTIATE_TEST_SUITE_P(Kinds, AnimationControllerTest, testing::Values("figure", "states"));

TEST_P(AnimationControllerTest, AOneTimePlayIsOverAtItsEnd) {
    const Promise<> play = controller->Play("hit");
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "hit");
    Engine::RunSeconds(0.28);
    EXPECT_TRUE(play.IsPending());
    Engine::RunSeconds(0.05);
    EXPECT_TRUE(play.IsResolved());
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "");
    EXPECT_EQ(controller->LastPlayedAnimation, "hit");
}

TEST_P(AnimationControllerTest, OrWhenItIsReplacedOrTheControllerEnds) {
    const Promise<> replaced = controller->Play("hit");
    const Promise<> ended = controller->Play("collect");
    EXPECT_TRUE(replaced.IsResolved());
    EXPECT_TRUE(ended.IsPending());
    object->DestroyNow();
    EXPECT_TRUE(ended.IsResolved());
    // Even after its object is gone the controller answers with a settled promise.
    EXPECT_TRUE(controller->Play("hit").IsResolved());
}

TEST_P(AnimationControllerTest, OrWhenItIsOutOfSight) {
    const Promise<> play = controller->Play("hit");
    // Off and on again between two frames leaves the play alone. Hiding a parent for whole frames
    // ends it, though the object itself stays switched on.
    object->SetActive(false); // only for a moment
    object->SetActive(true);
    Engine::RunFrames(2);
    EXPECT_TRUE(play.IsPending());
    Object* tab = Object::New("Tab");
    object->MoveTo(tab);
    tab->SetActive(false);
    Engine::RunFrames(2);
    EXPECT_TRUE(play.IsResolved()) << "a lock may wait for it";
}

TEST_P(AnimationControllerTest, ALoopingPlayIsOverAtOnceAndGoesOn) {
    EXPECT_TRUE(controller->Play("idle", true).IsResolved());
    Engine::RunSeconds(1);
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "idle");
    // The time runs on over the loops: after 1 second it is near 1, not within the clip's 0.2.
    EXPECT_NEAR(controller->CurrentAnimationTime(), 1, 0.02);
}

TEST_P(AnimationControllerTest, ASequenceWhoseLastLoopsIsOverWhenThatHasStarted) {
    const Promise<> sequence = controller->PlaySequence({"hit", "collect", "idle"}, true);
    // "hit" ends at 0.3 and "collect" at 0.8, so 0.4 falls into the second clip and the 0.9
    // reached below into the loop.
    Engine::RunSeconds(0.4);
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "collect");
    EXPECT_TRUE(sequence.IsPending());
    Engine::RunSeconds(0.5);
    EXPECT_TRUE(sequence.IsResolved());
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "idle");
    EXPECT_TRUE(controller->PlaySequence({}).IsResolved());
}

TEST_P(AnimationControllerTest, ANewerSequenceWins) {
    const Promise<> older = controller->PlaySequence({"hit", "collect"});
    Engine::RunFrames(2);
    const Promise<> newer = controller->PlaySequence({"collect", "idle"}, true);
    EXPECT_TRUE(older.IsResolved()) << "a lock may wait for it";
    EXPECT_TRUE(newer.IsPending());
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "collect");
}

// A single play resolves when its object is destroyed, but a sequence is rejected, so its callers
// must be ready for an error.
TEST_P(AnimationControllerTest, ASequenceOfADestroyedObjectIsRejected) {
    const Promise<> sequence = controller->PlaySequence({"hit", "collect"});
    object->DestroyNow();
    ASSERT_TRUE(sequence.IsRejected());
    EXPECT_EQ(sequence.Error().Text(), "No animated object");
}

TEST_P(AnimationControllerTest, WhatMissingClipsAnswer) {
    const Promise<> play = controller->Play("dance");
    EXPECT_EQ(play.IsResolved(), std::string_view(GetParam()) == "figure"); // states find out a frame later
    Engine::RunFrames(2);
    EXPECT_TRUE(play.IsResolved());
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "");
}

namespace {
// Counts the starts and also stops them: set to 1000, it makes the next PlayIdle return without
// playing.
int idles = 0;
// Starts the clip again whenever its play is over. If a play were over at once each time, this
// would spin, and the limit of 1000 ends that.
void PlayIdle(AbstractAnimationController* controller, const std::string& clip) {
    if (++idles > 1000) return;
    controller->Play(clip).Then(controller, [=] { PlayIdle(controller, clip); });
}
} // namespace

// 200 starts in 20 frames are ten a frame, far below the 1000 that a spin would reach. The good
// clip lasts 0.3 seconds, so few starts fit into the same frames.
TEST_P(AnimationControllerTest, IdlesThatStartThemselvesAgainNeverSpin) {
    // Missing; on an inactive object; and a good one.
    for (const auto& [clip, active, most] :
         {std::tuple("dance", true, 200), std::tuple("hit", false, 200), std::tuple("hit", true, 4)}) {
        object->SetActive(active);
        idles = 0;
        PlayIdle(controller, clip);
        Engine::RunFrames(20);
        EXPECT_GT(idles, 0) << clip << active;
        EXPECT_LE(idles, most) << clip << active;
        controller->Play("collect");
        // Ends this round's chain, and the second that follows gives it time to do so before the
        // counter is set back for the next round.
        idles = 1000;
        Engine::RunSeconds(1);
    }
}

TEST_P(AnimationControllerTest, AnIdleDoesNotReplaceWhatReplacesIt) {
    idles = 0;
    PlayIdle(controller, "hit");
    Engine::RunFrames(2);
    // Replacing "hit" resolves its promise, which makes PlayIdle ask for "hit" again. That must
    // not push out "collect", which still runs at 0.45 and is over by 0.55.
    const Promise<> collect = controller->Play("collect");
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "collect");
    Engine::RunSeconds(0.45);
    EXPECT_TRUE(collect.IsPending());
    Engine::RunSeconds(0.1);
    EXPECT_TRUE(collect.IsResolved());
    idles = 1000;
}

TEST_P(AnimationControllerTest, FadesAreTiedToTheObject) {
    // Halfway through a linear fade from 1 to 0 the alpha is 0.5.
    controller->AlphaTween(0, 0.2f).Ease(Easing::Linear);
    Engine::RunSeconds(0.1);
    EXPECT_NEAR(controller->Alpha(), 0.5, 0.01);
    const Tween tween = controller->AlphaTween(1, 1);
    object->DestroyNow();
    EXPECT_FALSE(tween.Active());
}

// --- Figures ---

TEST_F(SkeletalControllerTest, TheRunningNameGivesTheSamePromise) {
    const Promise<> play = controller->Play("hit");
    Engine::RunSeconds(0.2);
    EXPECT_EQ(controller->Play("hit"), play);
    // 0.32 seconds after the first call the clip of 0.3 is over. Started anew at 0.2, it would
    // have run until 0.5.
    Engine::RunSeconds(0.12);
    EXPECT_TRUE(play.IsResolved()) << "it was not started anew";
}

// A single play on an inactive object resolves at once and leaves no name behind, while a loop is
// still taken up.
TEST_F(SkeletalControllerTest, InactiveObjectsOnlyLoop) {
    object->SetActive(false);
    EXPECT_TRUE(controller->Play("hit").IsResolved());
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "");
    controller->Play("idle", true);
    EXPECT_EQ(controller->CurrentPlayingAnimation(), "idle");
}

TEST_F(SkeletalControllerTest, APausedFigureMovesOnlyForTheLengthOfAPlay) {
    controller->Pause();
    const Promise<> play = controller->Play("hit");
    EXPECT_TRUE(controller->Enabled());
    Engine::RunSeconds(0.4);
    EXPECT_TRUE(play.IsResolved());
    EXPECT_FALSE(controller->Enabled());
    controller->Play("collect");
    // The argument is a share of the clip, not a time: half of the 0.5 seconds of "collect" is
    // 0.25.
    controller->StopOnTime(0.5f);
    Engine::RunSeconds(1);
    EXPECT_FLOAT_EQ(controller->CurrentAnimationTime(), 0.25f);
}

TEST_F(SkeletalControllerTest, SkinsAndBones) {
    auto* skeleton = object->Get<Skeleton>();
    EXPECT_TRUE(controller->HasSkin("red"));
    EXPECT_FALSE(controller->HasSkin("blue"));
    EXPECT_EQ(controller->GetBoneLocalPosition("bar_100"), Vector2(0, 90));
    // Only the full name of a bone counts, not its beginning.
    EXPECT_FALSE(controller->HasBone("bar"));
    // Triggers belong to state machines, so a figure throws instead of ignoring the call.
    EXPECT_THROW(controller->SetTrigger("open"), std::logic_error);
    skeleton->SetBonePlace("bar_100", {10, 20});
    EXPECT_EQ(skeleton->BonePlace("bar_100"), Vector2(10, 20));

    // An object with a rect gets the graphic controller, on which the cast below relies. Its
    // HasBone answers no even for a bone that GetBone finds.
    Object* window = Object::NewRect("Window");
    window->Add<Skeleton>()->SetAnimation(Clips());
    auto* graphic = AnimationControllerFactory::CreateAnimationController(window);
    EXPECT_FALSE(graphic->HasBone("bar_100"));
    const SkeletonBone bone = static_cast<SkeletonGraphicAnimationController*>(graphic)->GetBone("bar_100");
    ASSERT_TRUE(bone);
    EXPECT_EQ(bone.Position(), Vector2(0, 90));
}

// --- State machines ---

TEST_F(StatesControllerTest, TheRunningNameEndsItsPlayButNotItsState) {
    const Promise<> play = controller->Play("collect");
    Engine::RunSeconds(0.1);
    EXPECT_TRUE(controller->Play("collect").IsResolved());
    EXPECT_TRUE(play.IsResolved());
    EXPECT_NEAR(controller->CurrentAnimationTime(), 0.1, 0.01);
}

TEST_F(StatesControllerTest, AFadedOneStandsStillWithItsParticles) {
    auto* particles = Object::New("Sparks", object)->Add<ParticleSystem>();
    particles->loop = true;
    auto* sprite = Object::New("Lid", object)->Add<SpriteRenderer>();
    particles->Play();
    controller->SetAlpha(1);
    // Any alpha below 1 seen here switches the controller off and stops the particles; full alpha
    // brings both back.
    controller->SetAlpha(0.5f);
    EXPECT_FLOAT_EQ(sprite->color.a, 0.5f);
    EXPECT_FALSE(controller->Enabled());
    EXPECT_FALSE(particles->Emitting());
    controller->SetAlpha(1);
    EXPECT_EQ(sprite->color.a, 1);
    EXPECT_TRUE(controller->Enabled());
    EXPECT_TRUE(particles->Emitting());
}

TEST_F(StatesControllerTest, WaitsForTheNextChangeWhenNothingWasPlayed) {
    const Promise<> change = controller->OnCompleteCurrentAnimation();
    Engine::RunFrames(3);
    EXPECT_TRUE(change.IsPending());
    // Goes past the controller straight to the animator, so the promise has to follow the state
    // itself and not the controller's own plays.
    object->Get<Animator>()->Play("hit");
    Engine::RunFrames(2);
    EXPECT_TRUE(change.IsResolved());
}

// --- Which one ---

TEST(AnimationControllerFactoryTest, FindsWhatAnimatesTheObject) {
    // There is no fixture to do this, so the test clears the engine before and after itself.
    Engine::Reset();
    using Factory = AnimationControllerFactory;
    Object* both = Object::New("Both");
    both->Add<Skeleton>();
    both->Add<Animator>();
    auto* controller = Factory::CreateAnimationController(both);
    // With both components present the animator wins.
    EXPECT_TRUE(dynamic_cast<StateMachineAnimationController*>(controller));
    EXPECT_EQ(Factory::CreateAnimationController(both), controller);
    // The flag asks for a new controller where the call before reused the one already there.
    EXPECT_NE(Factory::CreateAnimationController(both, true), controller);

    Object* plain = Object::New("Plain");
    auto* sprite = Object::New("Sprite", plain)->Add<SpriteRenderer>();
    auto* still = Factory::CreateAnimationController(plain);
    ASSERT_TRUE(dynamic_cast<AnimationController*>(still));
    // Nothing can animate this object, so a play is over at once and callers needn't treat it
    // apart.
    EXPECT_TRUE(still->Play("idle").IsResolved());
    still->SetColor({1, 0, 0, 0.5f});
    EXPECT_EQ(sprite->color, Color(1, 0, 0, 0.5f));
    EXPECT_EQ(still->Alpha(), 1);

    Object* figure = Object::New("Figure");
    figure->Add<Skeleton>();
    Object* holder = Object::New("Holder");
    // The skeleton comes from the figure, but the controller lives on the holder.
    auto* other = Factory::CreateAnimationController(holder, false, figure);
    EXPECT_TRUE(dynamic_cast<SkeletonAnimationController*>(other));
    EXPECT_EQ(other->Owner(), holder);
    Engine::Reset();
}
