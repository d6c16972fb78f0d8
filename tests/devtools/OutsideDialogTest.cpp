/*
 * Checks the dialog that lets the player answer for the store and the adverts while the game runs
 * without them. Simulation::Ask gives a promise, OutsideDialog shows the buttons, and a tap on
 * "Yes" resolves the promise while "No" rejects it with "UserCancelled". The fixture stops scaled
 * time, so the dialog has to open, count and close on real time.
 */
#include "devtools/OutsideDialog.h"
#include "engine/device/OutsideServices.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/InterfaceTest.h"

namespace {
class OutsideDialogTest : public InterfaceTest {
protected:
    OutsideDialogTest() {
        OutsideDialog::SwitchOn();
        Clock::SetTimeScale(0); // as while a page from outside covers the game
    }
    /// Touches the middle of an object, wherever it lies.
    static void TapOn(const char* name) {
        const Object* target = Scene::Find(name);
        ASSERT_TRUE(target) << name;
        const Vector3 place = target->ToWorld(Vector3());
        // Tap takes units a hundred times smaller than those of the world: a button at (1.2, -0.5)
        // is tapped at (120, -50).
        Tap(Vector2(place.x, place.y) * 100);
    }
    static std::string EndingOf(const Promise<>& promise) {
        if (promise.IsPending()) return "open";
        return promise.IsResolved() ? "yes" : promise.Error().Text();
    }
};
} // namespace

TEST_F(OutsideDialogTest, ThePlayerAnswersForTheWorldOutside) {
    EXPECT_EQ(EndingOf(Simulation::Ask("store start")), "open");
    Engine::RunFrames(2);
    EXPECT_FALSE(Scene::First<OutsideDialog>()) << "nobody is asked whether the store is there";
    for (const auto& [button, ending] : {std::pair("Yes", "yes"), std::pair("No", "UserCancelled")}) {
        const Promise<> bought = Simulation::Ask("buy", {"Coins", "$0.99"});
        Engine::RunSeconds(0.5);
        EXPECT_EQ(EndingOf(bought), "open");
        TapOn(button);
        Engine::RunSeconds(2);
        EXPECT_EQ(EndingOf(bought), ending);
        EXPECT_FALSE(Scene::First<OutsideDialog>());
    }
}

TEST_F(OutsideDialogTest, ASecondQuickTapOnWhatWasSoldPaysNothing) {
    Simulation::Ask("buy", {"Coins", "$0.99"});
    Engine::RunSeconds(0.5);
    // The place is kept because the button itself goes away with the dialog, while the later taps
    // must still land there.
    const Vector3 yes = Scene::Find("Yes")->ToWorld(Vector3());
    TapOn("No");
    const auto tap = [place = Vector2(yes.x, yes.y) * 100] { Tap(place); };
    tap(); // there is the button that opens it
    const Promise<> bought = Simulation::Ask("buy", {"Coins", "$0.99"});
    Engine::RunFrames(5);
    // Five frames after the dialog was asked for, the tap falls on "Yes" too early and must not
    // count; the same tap two seconds later does.
    tap();
    Engine::RunSeconds(2);
    EXPECT_EQ(EndingOf(bought), "open");
    tap();
    Engine::RunSeconds(2);
    EXPECT_EQ(EndingOf(bought), "yes");
}

TEST_F(OutsideDialogTest, AnAdvertCountsOnlyWhenItWasSeenToItsEnd) {
    const Promise<> left = Simulation::Ask("advert", {}, 3);
    Engine::RunSeconds(2.5);
    // An advert of 3 seconds offers only "No" at 2.5 seconds and only "Yes" at 3.5.
    EXPECT_FALSE(Scene::Find("Yes"));
    TapOn("No");
    Engine::RunFrames(2);
    EXPECT_EQ(EndingOf(left), "UserCancelled");
    const Promise<> seen = Simulation::Ask("advert", {}, 3);
    Engine::RunSeconds(3.5);
    EXPECT_FALSE(Scene::Find("No"));
    TapOn("Yes");
    Engine::RunFrames(2);
    EXPECT_EQ(EndingOf(seen), "yes");
}
