/*
 * Plays level 1 through simulated touches and checks that a win leads to level 2 and that particle
 * views disappear afterwards. The fixture opens the level sequence and runs frames until a
 * playfield exists. Each move proposed by the combination finder is then turned into a press, a
 * drag and a release at screen points taken from the main camera. The tests read the outcome from
 * the level's stats, the scene and the stored preferences.
 */
#include "config/ConfigTest.h"

#include "engine/data/Preferences.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "flow/LevelSequence.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/level/GameStats.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/ParticlesView.h"
#include "ui/framework/controls/buttons/ButtonText.h"

/// Plays the whole game as a person does, with nothing but a finger.
class PlayThroughTest : public ConfigTest {
protected:
    static constexpr int SwipeFrames = 6;

    PlayThroughTest() {
        sequence = LevelSequence::Open(1);
        while (!Playfield()) Engine::Frame();
        Engine::RunSeconds(3);
    }
    // The stored key would outlive the fixture, so a win here could otherwise change where a later
    // test begins.
    ~PlayThroughTest() override { Preferences::Delete(LevelSequence::LastWonKey); }
    PlayfieldView* Playfield() const { return sequence->Playfield(); }
    GameStats& Stats() const { return *Playfield()->Stats(); }

    static void Swipe(Vector3 from, Vector3 to) {
        const Vector2 start = Camera::Main().WorldToScreen(from), end = Camera::Main().WorldToScreen(to);
        Pointer::Press(start);
        // Runs from 0 to SwipeFrames inclusive: seven moves, the first at the start point and the
        // last exactly at the end point.
        for (int i = 0; i <= SwipeFrames; ++i) {
            Engine::Frame();
            Pointer::Move(start + (end - start) * (static_cast<float>(i) / SwipeFrames));
        }
        Engine::Frame();
        Pointer::Release();
        Engine::RunFrames(2);
    }
    void Move() {
        const auto move = Playfield()->CombinationFinder()->GetBestCandidate(Playfield()->Grid());
        ASSERT_TRUE(move);
        // Without a second cell the swipe starts and ends on the same cell, which makes it a tap.
        const CellView* to = move->Cell2 ? move->Cell2 : move->Cell1;
        Swipe(move->Cell1->Owner()->Position(), to->Owner()->Position());
        // Stops waiting after 1800 frames, so a board that does not settle can't hang the test
        // here.
        for (int frame = 0; frame < 60 * 30 && !Playfield()->IsAllActionsComplete(); ++frame) Engine::Frame();
        Engine::RunSeconds(1); // the level looks twice a second whether its board rests
    }
    void PlayToTheEnd() {
        while (Stats().Result == GameResult::UNDEFINED) {
            const int moves = Stats().Moves;
            Move();
            // A failed assertion inside Move() leaves just Move(), so this check is also what ends
            // the loop when no move was made.
            ASSERT_EQ(Stats().Moves, moves - 1) << "the finger did not make the move";
        }
        while (Playfield()->IsSuperBoomActive) Engine::Frame();
        Engine::RunSeconds(2);
    }

    Ref<LevelSequence> sequence;
};

TEST_F(PlayThroughTest, ALevelIsWonByTouchAndLeadsToTheNext) {
    // An attempt may be lost, so up to five are played; the loop ends as soon as the sequence
    // leaves level 1.
    for (int attempt = 0; attempt < 5 && sequence->Level() == 1; ++attempt) {
        PlayToTheEnd();
        auto* end = Scene::First<LevelEnd>();
        ASSERT_TRUE(end);
        const Vector3 button = end->Next()->Owner()->Position();
        Swipe(button, button);
        Engine::RunSeconds(1);
        EXPECT_FALSE(Scene::First<LevelEnd>());
        EXPECT_EQ(Stats().Result, GameResult::UNDEFINED) << "a new attempt";
    }
    EXPECT_EQ(sequence->Level(), 2);
    EXPECT_EQ(Preferences::GetNumber(LevelSequence::LastWonKey), 1);
}

TEST_F(PlayThroughTest, EffectsClearThemselvesAway) {
    for (int i = 0; i < 3; ++i) Move();
    Engine::RunSeconds(3);
    EXPECT_TRUE(Scene::All<ParticlesView>().empty());
}
