/*
 * Checks when a level's end leads to the store's review dialog, with a simulated person who counts
 * the questions.
 */
#include "GameTest.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Simulation.h"
#include "ui/hud/RateUsController.h"

using RateUsTest = GameTest;

TEST_F(RateUsTest, TheServersWishHoldsForOneLevel) {
    OutsideServices::Simulate();
    int dialogs = 0;
    Simulation::SetPerson([&](const Simulation::Question& question) {
        dialogs += question.kind == "review";
        return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer());
    });
    auto* rating = Object::New("Rating")->Add<RateUsController>();
    const auto dialogsAfter = [&](bool isWin) {
        Engine::RunFrames(5);
        rating->OnLevelEnd(isWin, 7);
        Engine::RunFrames(5);
        // Hands back the dialogs of this level and sets the count to zero for the next.
        return std::exchange(dialogs, 0);
    };

    // The lost level uses up the wish, so the win after it asks nothing. Set again before a win,
    // it gives one dialog and is spent.
    rating->SetShowRateUsOnNextWin(true);
    EXPECT_EQ(dialogsAfter(false), 0);
    EXPECT_EQ(dialogsAfter(true), 0);

    rating->SetShowRateUsOnNextWin(true);
    EXPECT_EQ(dialogsAfter(true), 1);
    EXPECT_EQ(dialogsAfter(true), 0);

    // A store that refused at first is asked again.
    Simulation::Answer("review prepare", {SimulatedAnswer::Ending::Failure, "Busy"});
    rating->SetShowRateUsOnNextWin(true);
    EXPECT_EQ(dialogsAfter(true), 1);
}
