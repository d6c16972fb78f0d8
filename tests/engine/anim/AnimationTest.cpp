/*
 * Covers animation from the text of its files to what is seen on the screen. Small JSON texts are
 * read into an Animation, a Skeleton plays its clips on bones, and an Animator leads through
 * states and moves the objects below its own. Time passes only through the Engine calls or
 * SetTime, which is why the expected places can be worked out by hand. The file part writes
 * animations into a temporary folder, and the track part reads keys from text and prints them
 * back.
 */
#include "engine/anim/Animation.h"
#include "EngineTest.h"
#include "engine/anim/Animator.h"
#include "engine/anim/Skeleton.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/Records.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/draw/SpriteRenderer.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
struct AnimationTest : EngineTest {
    Object* object = Object::New("Thing");

    static Animation Read(std::string_view text) {
        return Animation(ReadJson<AnimationData>(text, {.strict = true}));
    }
    // The figure most tests share: an arm at 100,0 and a hand 10,0 further along it. The hand is
    // listed before the arm it hangs on, so places must not depend on the order in the file.
    // "wave" has no length of its own and lasts to its last key at 1 second; the event of "bow"
    // falls exactly on its end.
    Skeleton* Figure() {
        auto* skeleton = object->Add<Skeleton>();
        skeleton->SetAnimation(Read(R"({
            "bones": [
                {"name": "hand", "in": "arm", "at": "10,0", "picture": "chips/chip_1"},
                {"name": "arm", "at": "100,0"}],
            "skins": {"red": {"hand": "chips/chip_3"}},
            "clips": {
                "wave": {"loop": true, "parts": {
                    "arm": {"turn": "0 0; 1 90 Linear"}, "hand": {"move": "0 0,0; 1 20,0 Linear"}}},
                "clap": {"length": 0.3, "events": [{"at": 0.1, "name": "sound"}]},
                "bow": {"length": 0.3, "events": [{"at": 0.3, "name": "again"}]}}})"));
        return skeleton;
    }
};
} // namespace

TEST_F(AnimationTest, PartsMoveWithWhatTheyBelongTo) {
    Skeleton* figure = Figure();
    EXPECT_EQ(figure->BonePlace("hand"), Vector2(110, 0));
    ASSERT_TRUE(figure->Play("wave", true));
    // Halfway the arm is turned by 45 degrees and the hand has moved from 10 to 20 along it. That
    // puts the hand at 20 * sqrt(0.5) = 14.14 upwards and 114.14 across, or 1.1414 in world units,
    // which are a hundred times larger.
    figure->SetTime(0.5f);
    EXPECT_EQ(figure->BonePosition("hand"), Vector2(20, 0));
    EXPECT_NEAR(figure->BonePlace("hand").y, 20 * std::sqrt(0.5f), 1e-3);
    EXPECT_NEAR(figure->BoneWorldPosition("hand").x, (100 + 20 * std::sqrt(0.5f)) / 100, 1e-4);
    EXPECT_FALSE(figure->HasBone("foot"));
    EXPECT_EQ(figure->BonePosition("foot"), Vector2());
}

TEST_F(AnimationTest, AMovedBoneStaysThroughTheClip) {
    Skeleton* figure = Figure();
    figure->Play("wave", true);
    // A place set by code beats the clip's own track, which would have the hand at 20 after half a
    // second, and the next clip does not take it back.
    figure->SetBonePosition("hand", {3, 4});
    Engine::RunSeconds(0.5);
    EXPECT_EQ(figure->BonePosition("hand"), Vector2(3, 4));
    figure->Play("clap", false);
    EXPECT_EQ(figure->BonePosition("hand"), Vector2(3, 4));
}

TEST_F(AnimationTest, OneTimeClipsEndOnceAfterTheirLength) {
    Skeleton* figure = Figure();
    int ended = 0;
    std::vector<std::string> events;
    figure->ClipEnded.Add(figure, [&] { ++ended; });
    figure->ClipEvents.Add(figure, [&](const std::string& name) { events.push_back(name); });
    figure->Play("clap", false);
    // An unknown clip is refused and leaves "clap" running, which the single ending below
    // confirms.
    EXPECT_FALSE(figure->Play("dance", false));
    Engine::RunFrames(17);
    EXPECT_EQ(ended, 0);
    Engine::RunSeconds(1);
    EXPECT_EQ(ended, 1);
    EXPECT_THAT(events, ElementsAre("sound"));
    // The time of a clip played once stops at its length, although a second more has gone by.
    EXPECT_FLOAT_EQ(figure->Time(), 0.3f);
    figure->Play("clap", true);
    // In 0.95 seconds the repeated clip passes its event at 0.1, 0.4 and 0.7, three more after the
    // first. Repeats do not count as endings.
    Engine::RunSeconds(0.95);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(events.size(), 4u);
    EXPECT_NEAR(figure->Time(), 0.95, 1e-4) << "time goes on through repeats";
}

TEST_F(AnimationTest, AClipThatItsLastEventHasReplacedTellsOfNoEnd) {
    Skeleton* figure = Figure();
    int ended = 0;
    figure->ClipEnded.Add(figure, [&] { ++ended; });
    // The event comes at 0.3, in the same step as the end of "bow". By the time the handler
    // returns, "wave" is playing, and an ending told then would be taken for that of the new clip.
    figure->ClipEvents.Add(figure, [&](const std::string&) { figure->Play("wave", true); });
    figure->Play("bow", false);
    Engine::RunSeconds(1);
    EXPECT_EQ(figure->Clip(), "wave");
    EXPECT_EQ(ended, 0);
}

TEST_F(AnimationTest, ClipsMixIntoEachOther) {
    Skeleton* figure = Figure();
    // "clap" has no track for the hand, so the hand goes from 20 back to its own place at 10: half
    // the mixing time gives 15, the whole of it 10.
    figure->mixSeconds = 0.2f;
    figure->Play("wave", true);
    Engine::RunSeconds(0.5);
    figure->Play("clap", false); // the hand goes home from 20
    Engine::RunSeconds(0.1);
    EXPECT_NEAR(figure->BonePosition("hand").x, 15, 0.1);
    Engine::RunSeconds(0.1);
    EXPECT_NEAR(figure->BonePosition("hand").x, 10, 0.1);
}

TEST_F(AnimationTest, ACopyGoesOnWhereTheOriginalIs) {
    Skeleton* figure = Figure();
    figure->Play("wave", true);
    Engine::RunSeconds(0.5);
    // The copy must carry over places set by code as well as the clip and its time.
    figure->SetBonePosition("arm", {7, 7});
    auto* copy = Object::Copy(object)->Get<Skeleton>();
    EXPECT_EQ(copy->Clip(), "wave");
    EXPECT_EQ(copy->Time(), figure->Time());
    EXPECT_EQ(copy->BonePosition("arm"), Vector2(7, 7));
}

TEST_F(AnimationTest, ClipsMayBeLikeOthers) {
    // "st_2-1" stands before the clip it is like, so copying must not depend on the order. It
    // takes over the length 0.4 and the turn and adds a picture of its own, while "st_1-0" puts
    // its length of 1 over the copied one. The last check makes sure that "hit" itself has gained
    // nothing.
    const Animation stages = Read(R"({
        "bones": [{"name": "body"}],
        "clips": {
            "st_2-1": {"like": "hit", "pictures": {"body": "one"}},
            "hit": {"length": 0.4, "parts": {"body": {"turn": "0 0; 0.2 9"}}},
            "st_1-0": {"like": "hit", "length": 1}}})");
    const AnimationClip& clip = *stages.FindClip("st_2-1");
    EXPECT_FLOAT_EQ(clip.length, 0.4f);
    EXPECT_EQ(clip.parts.Find("body")->picture.KeyAt(0.1f), "one");
    EXPECT_EQ(clip.parts.Find("body")->turn.At(1), 9);
    EXPECT_EQ(stages.FindClip("st_1-0")->length, 1);
    EXPECT_TRUE(stages.FindClip("hit")->parts.Find("body")->picture.Empty());
}

TEST_F(AnimationTest, ClipsDontCopyWithoutEnd) {
    AnimationData data;
    for (int part = 0; part < 500; ++part) data.clips["whole"].parts[std::to_string(part)];
    // Copied in full, this would be 1000 times 500 parts, half a million out of a small file.
    // Early clips such as "5" still get their 500; the copying stops before "900", which stays
    // empty, and a fault says so.
    for (int clip = 0; clip < 1000; ++clip) data.clips[std::to_string(clip)].like = "whole";
    const std::vector<std::string> faults = data.Finish();
    EXPECT_EQ(data.clips["5"].parts.Count(), 500u);
    EXPECT_EQ(data.clips["900"].parts.Count(), 0u);
    EXPECT_THAT(faults, Contains(HasSubstr("too much is copied")));
}

TEST_F(AnimationTest, AClipThatWouldNeverEndIsOverAtOnce) {
    auto* figure = object->Add<Skeleton>();
    // Three ways to an endless length: given outright, taken from the last key, and copied from
    // another clip.
    figure->SetAnimation(Read(R"({
        "bones": [{"name": "body"}],
        "clips": {
            "long": {"length": 1e38},
            "late": {"parts": {"body": {"turn": "0 0; 1e30 90"}}},
            "same": {"like": "long"}}})"));
    int ended = 0;
    figure->ClipEnded.Add(figure, [&] { ++ended; });
    for (const char* clip : {"long", "late", "same"}) {
        ended = 0;
        EXPECT_TRUE(figure->Play(clip, false));
        Engine::RunFrames(2);
        EXPECT_EQ(ended, 1) << clip;
    }
}

TEST_F(AnimationTest, FilesBuildOnOthersAndTellTheirFaults) {
    const TemporaryFolder folder;
    // Makes Animation::Load read from the temporary folder. Declared after the folder, it is also
    // gone before it.
    const OtherAssets assets(folder.path);
    Files::MakeFolder(folder / "anim");
    const auto write = [&](const std::string& name, const char* text) {
        Files::WriteText(folder / ("anim/" + name + ".json"), text);
    };
    // "own" builds on "base": it keeps "idle" with 2 seconds, puts 3 in place of 1 for "hit" and
    // gives the body another picture.
    write(
        "base",
        R"({"bones": [{"name": "body", "picture": "a"}], "clips": {"idle": {"length": 2}, "hit": {"length": 1}}})");
    write("own", R"({"basedOn": "base", "pictures": {"body": "b"}, "clips": {"hit": {"length": 3}}})");
    // A wrong length in one clip must not cost the other its own.
    write("broken", R"({"clips": {"idle": {"length": 2}, "hit": {"length": "long"}}})");
    // Based on itself and with two bones that hang on each other, this file would keep a careless
    // reader going round for ever; both bones must still end up in the order.
    write("circle",
          R"({"basedOn": "circle", "bones": [{"name": "a", "in": "b"}, {"name": "b", "in": "a"}]})");

    const Animation own = Animation::Load("own");
    EXPECT_EQ(own->bones[0].picture, "b");
    EXPECT_EQ(own.FindClip("idle")->length, 2);
    EXPECT_EQ(own.FindClip("hit")->length, 3);
    EXPECT_EQ(own.Path(), "own");

    std::vector<std::string> places;
    const auto log = LogLines().Add(object, [&](const LogLine& line) { places.push_back(line.place); });
    EXPECT_FALSE(Animation::Load("missing"));
    // A file that is not there gives an empty animation and no line in the log, so the first line
    // below belongs to "broken", which is loaded next.
    EXPECT_TRUE(places.empty());
    EXPECT_EQ(Animation::Load("broken").FindClip("idle")->length, 2);
    EXPECT_EQ(Animation::Load("circle")->order.size(), 2u);
    ASSERT_GE(places.size(), 3u);
    EXPECT_THAT(places[0], testing::HasSubstr("broken.json"));
}

TEST(TrackTest, KeysAreWrittenAsText) {
    Track<Vector2> track;
    ASSERT_TRUE(TextForm<Track<Vector2>>::Parse(track, "0 1,2;  0.5 3,2 Linear; 1 3,4"));
    // Halfway between the first two keys x has gone from 1 to 2 on its way to 3; halfway between
    // the last two y is 3, between 2 and 4. Before the first key and after the last their values
    // hold.
    EXPECT_EQ(track.At(0.25f), Vector2(2, 2));
    EXPECT_EQ(track.At(0.75f), Vector2(3, 3));
    EXPECT_EQ(track.At(-1), Vector2(1, 2));
    EXPECT_EQ(track.At(9), Vector2(3, 4));
    Track<Vector2> again;
    ASSERT_TRUE(TextForm<Track<Vector2>>::Parse(again, TextForm<Track<Vector2>>::Print(track)));
    EXPECT_EQ(again, track);
    // In turn: a time that is no number, a value that is no vector, an unknown curve, a word too
    // many, and times that run backwards.
    for (const char* bad : {"a 1,2", "0 x", "0 1,2 Sideways", "0 1,2 Linear 5", "1 1,2; 0 1,2"})
        EXPECT_FALSE(TextForm<Track<Vector2>>::Parse(track, bad)) << bad;
}

// --- States ---

namespace {
struct AnimatorTest : AnimationTest {
    // Stands two levels below the animator's object, which is why the clip calls it "box/lid".
    Object* lid = Object::New("lid", Object::New("box", object));
    Animator* animator = object->Add<Animator>();

    AnimatorTest() {
        // The tracks add to this place, so it has to be set before anything plays.
        lid->SetLocalPosition({1, 1});
        lid->Add<SpriteRenderer>();
        // "shut" comes first and is the state to start in. "opening" goes on to "open" by itself,
        // and "full" borrows the clip of "open". The change to "full" names no state to come from
        // and so applies in any of them.
        animator->SetAnimation(Read(R"({
            "clips": {
                "shut": {"length": 1, "loop": true},
                "opening": {"length": 0.5, "parts": {"box/lid": {"move": "0 0,0; 0.5 0,100 Linear", "alpha": "0 1; 0.5 0 Linear"}}},
                "open": {"length": 1}},
            "states": {"shut": {}, "opening": {"next": "open"}, "open": {}, "full": {"clip": "open"}},
            "changes": [
                {"from": "shut", "to": "opening", "trigger": "open"},
                {"to": "full", "number": "count", "above": 2},
                {"from": "full", "to": "shut", "flag": "closed"}]})"));
    }
};
} // namespace

TEST_F(AnimatorTest, TriggersNumbersAndFlagsLeadOn) {
    EXPECT_EQ(animator->StateName(), "shut");
    animator->SetTrigger("open");
    EXPECT_EQ(animator->StateName(), "opening") << "at once";
    Engine::RunSeconds(0.25);
    // Half of the 0.5 seconds gives half of 0,100, which is 0.5 in the units of the lid, on top of
    // its own 1.
    EXPECT_NEAR(lid->LocalPosition().y, 1.5, 1e-3);
    EXPECT_NEAR(lid->Get<SpriteRenderer>()->color.a, 0.5, 1e-3);
    EXPECT_NEAR(animator->StateShare(), 0.5, 1e-3);
    Engine::RunSeconds(0.5);
    EXPECT_EQ(animator->StateName(), "open");
    EXPECT_NEAR(lid->LocalPosition().y, 2, 1e-3);
    // The limit itself is not above 2, so only 3 leads on.
    animator->SetNumber("count", 2);
    EXPECT_EQ(animator->StateName(), "open");
    animator->SetNumber("count", 3);
    EXPECT_EQ(animator->StateName(), "full");
    // Set back first: with count still at 3, the change to "full" would hold in "shut" as well and
    // lead straight back.
    animator->SetNumber("count", 0);
    animator->SetFlag("closed", true);
    EXPECT_EQ(animator->StateName(), "shut");
    EXPECT_FALSE(animator->Play("locked"));
    EXPECT_EQ(animator->StateName(), "shut");
    Engine::RunSeconds(1.5);
    EXPECT_NEAR(animator->StateShare(), 1.5, 1e-3) << "grows through repeats";
}

TEST_F(AnimatorTest, StartsAnewWhenSwitchedOnUnlessItKeepsItsState) {
    for (const bool keeps : {false, true}) {
        animator->keepsState = keeps;
        animator->Play("open");
        // Switching off and on again goes back to the first state, unless keepsState holds on to
        // the one left.
        object->SetActive(false);
        object->SetActive(true);
        EXPECT_EQ(animator->StateName(), keeps ? "open" : "shut");
    }
}

TEST_F(AnimatorTest, WhatAClipHasMovedBelongsToTheCodeAfterItsEnd) {
    animator->Play("opening");
    Engine::RunSeconds(0.7);
    // After 0.7 seconds "opening" is over and "open" has no track for the lid, so nothing may
    // write over this place. Playing "opening" again starts from the first place of the lid, 1,1,
    // plus the first key 0,0, and not from 5,5.
    lid->SetLocalPosition({5, 5});
    Engine::RunSeconds(0.7);
    EXPECT_EQ(lid->LocalPosition(), Vector3(5, 5));
    animator->Play("opening");
    EXPECT_EQ(lid->LocalPosition(), Vector3(1, 1)) << "counted from where it was at first";
}
