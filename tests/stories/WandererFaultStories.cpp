/*
 * Breaks the game on purpose and expects the wanderer to stop with a fitting complaint. The faults
 * are struck by a `Saboteur` after operations, the leaks by a `Litterer` when windows open; both
 * listen to `OperationWatch::Asked` during the walk. Each row of the two tables becomes a test of
 * its own, and `ExpectStop` runs the walk and examines the error that ends it.
 */
#include "UnheardErrors.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "devtools/wander/Wanderer.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"
#include "net/IServiceProvider.h"
#include "net/operations/Operation.h"
#include "net/operations/OperationWatch.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"

#include <gtest/gtest.h>

// A walk that ends well proves something only if a broken game would have stopped it.

namespace {
struct Fault {
    const char* name;
    void (*commit)();
    const char* complaint;
};

// Faults that write here change the provider's data directly, past Game::User->Items.
ServerUser& ProfileHere() {
    return Game::ServiceProvider->Data()->GetUser();
}

const Fault Faults[] = {
    {"Error", [] { LogError("The menu can't be read: soup"); }, "soup"},
    {"Exception", [] { throw std::runtime_error("spilt"); }, "spilt"},
    {"MissingText", [] { Game::Localization->Localize("no_such_key"); }, "no text for no_such_key"},
    {"MissingPicture", [] { Picture::Load("no/such"); }, "no picture no/such"},
    {"StuckLock", [] { Game::Locker->Lock("stuck"); }, "Nothing answers"},
    {"EndlessFlight", [] { Game::User->Items->OnDropStart({1, 0}); }, "doesn't come to rest: a reward flies"},
    {"NegativeCount", [] { (*ProfileHere().Items)[1] = -5; }, "-5 saved"},
    {"CountsDisagree", [] { (*ProfileHere().Items)[1] += 7; }, " saved"}};

/// Strikes a frame after each operation, once the game has run for a moment.
struct Saboteur : Counted {
    explicit Saboteur(void (*commit)()) {
        OperationWatch::Asked.Add(this, [this, commit](const Operation&) {
            if (Clock::UnscaledTime() < 5) return;
            // The game may have been unloaded by the next frame, so IsLoaded is asked there and
            // not here.
            Streams::NextFrame().Then(this, [commit] {
                if (Game::IsLoaded) commit();
            });
        });
    }
};

/// Leaves something behind whenever a window opens.
struct Litterer : Counted {
    explicit Litterer(void (*leak)(Litterer&, AbstractWindow&)) {
        OperationWatch::Asked.Add(this, [this, leak](const Operation&) {
            // Follows each controller once: the old value is swapped for the present one, and if
            // they are equal there is nothing new. Without this, each operation would add another
            // handler, and one window would leave many leaks.
            if (std::exchange(_followed, Game::Windows) == Game::Windows) return;
            Game::Windows->WindowOpenEvent.Add(
                this, [this, leak](AbstractWindow* window) { leak(*this, *window); });
        });
    }

    std::vector<Keep<Counted>> kept;

private:
    Ref<WindowsController> _followed;
};

struct Leak {
    const char* name;
    void (*commit)(Litterer&, AbstractWindow&);
    const char* complaint;
};

const Leak Leaks[] = {
    {"Object", [](Litterer&, AbstractWindow&) { Object::New("Crumb", Game::Windows->Owner()); }, "/Crumb"},
    {"Subscription", [](Litterer&, AbstractWindow&) { Game::OnScreenResize.Add(Game::Windows, [] {}); },
     "a subscription of WindowsController"},
    {"ClosedWindow", [](Litterer& litterer, AbstractWindow& window) { litterer.kept.push_back(&window); },
     "has left behind"}}; // the window itself, or the level that it still holds

void ExpectStop(Wanderer& wanderer, int taps, const char* complaint) {
    try {
        wanderer.Run(taps, 250);
        ADD_FAILURE() << "Nothing was noticed";
    } catch (const std::runtime_error& stop) {
        const std::string told = stop.what();
        // The complaint must stand before the list of steps, where the same words could appear by
        // chance. A missing complaint gives npos, the greatest value, and fails: 10 against 80
        // passes, npos against 80 doesn't.
        EXPECT_LT(told.find(complaint), told.find("The last steps")) << told;
        EXPECT_TRUE(told.ends_with(PromiseState::WhereFlowsWait())) << told;
    }
}
} // namespace

class WandererFaultStory : public testing::TestWithParam<Fault> {};
INSTANTIATE_TEST_SUITE_P(, WandererFaultStory, testing::ValuesIn(Faults),
                         [](const auto& row) { return row.param.name; });

TEST_P(WandererFaultStory, StopsTheWalk) {
    // Declared for each row, though only the one that throws "spilt" needs it.
    UnheardErrors::Expect("spilt");
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    Wanderer wanderer(7); // its server misbehaves early, which must not excuse everything
    // Made after the wanderer and so destroyed before it, which means that nothing is struck while
    // the wanderer is taken down.
    const auto saboteur = Make<Saboteur>(GetParam().commit);
    ExpectStop(wanderer, 600, GetParam().complaint);
}

class WandererLeakStory : public testing::TestWithParam<Leak> {};
INSTANTIATE_TEST_SUITE_P(, WandererLeakStory, testing::ValuesIn(Leaks),
                         [](const auto& row) { return row.param.name; });

TEST_P(WandererLeakStory, StopsAnOrdinaryWalk) {
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    Wanderer wanderer(7);
    const auto litterer = Make<Litterer>(GetParam().commit);
    // Leaks get up to 2000 taps, where the faults above get 600.
    ExpectStop(wanderer, 2000, GetParam().complaint);
}
