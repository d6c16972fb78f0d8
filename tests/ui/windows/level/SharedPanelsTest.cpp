/*
 * Checks that an animation sequence marked as done runs its callbacks again at each showing of its
 * panel, while an unmarked one runs them once over two showings.
 */
#include "GameTest.h"
#include "engine/time/Engine.h"
#include "ui/windows/level/panels/AnimSequenceHelper.h"

using SharedPanelsTest = GameTest;

TEST_F(SharedPanelsTest, AFinishedSequencePlaysAgainEachTimeItsPanelAppears) {
    for (const bool done : {true, false}) {
        Object* panel = Object::New("Panel");
        auto* helper = panel->Add<AnimSequenceHelper>();
        int plays = 0;
        helper->InsertCallback(0.1f, {helper, [&plays] { ++plays; }});
        if (done) helper->Done();
        for (int shown = 0; shown < 2; ++shown) {
            panel->SetActive(true);
            for (int frame = 0; frame < 20; ++frame) Engine::Frame();
            panel->SetActive(false);
        }
        EXPECT_EQ(plays, done ? 2 : 1);
        // The callback refers to the local counter, so the panel must go before the counter does.
        panel->DestroyNow();
    }
}
