/*
 * Gives the stories their log check and the questions they ask about the game. The constructor has
 * the recorder take down missing texts as errors, the body of a story plays through hand, and
 * TearDown then holds the recorded lines against the words given to Expect, so a story fails on an
 * error it didn't announce. Count and IsAtRest ask the running game, Saved asks the stored
 * profile.
 */
#include "stories/StoryTest.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "core/Locker.h"
#include "engine/time/Engine.h"
#include "net/IServiceProvider.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"

#include <filesystem>
#include <utility>

namespace {
/// Where a test has expected that the hand fails, nobody looks at the pictures.
class NeedlessPictures : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override {
        // The exchange leaves the list empty for the next test, whether this one passed or not;
        // the pictures of a failed test stay on disk.
        for (const std::string& picture : std::exchange(HandError::Pictures, {}))
            if (test.result()->Passed()) std::filesystem::remove(picture);
    }
};
// This initializer runs before the tests do, so the listener hears of the first one too, and
// GoogleTest owns it from then on.
const bool KNOWN = (testing::UnitTest::GetInstance()->listeners().Append(new NeedlessPictures), true);
} // namespace

StoryTest::StoryTest() {
    GameLocalization::DEBUG_LOCALE_KEY.clear();
    GameLocalization::KeyMissed.Add(
        log, [](std::string_view key) { LogError("There is no text for " + std::string(key)); });
}

void StoryTest::TearDown() {
    for (const LogLine& line : log->lines) {
        const bool isBad = line.kind == LogKind::Error || line.kind == LogKind::Exception;
        const auto explains = [&](const std::string& words) {
            return line.text.find(words) != std::string::npos;
        };
        // The words may stand anywhere in the line, and one match is enough.
        if (isBad && !UnheardErrors::Tells(line) &&
            std::none_of(_expected.begin(), _expected.end(), explains))
            ADD_FAILURE() << "The log says: " << line.text << " [" << line.place << "]";
    }
}

void StoryTest::GoOnDuringMaintenance() {
    // Both refusals have to be armed before the game sends these requests.
    for (const char* request : {"server", "get_profile.php"})
        hand.Connection().Once(Mischief::Refusing, request);
    GoOnAsNewPlayer();
}

void StoryTest::GoOnAsNewPlayer() {
    hand.WaitFor<InfoWindow>();
    hand.Tap("GreenButton");
    hand.WaitUntil("the end", &Engine::Quitting);
    hand.Quit();
}

int StoryTest::Count(std::string_view itemCode) {
    return (*Game::User->Items)[itemCode];
}

int StoryTest::Saved(std::string_view itemCode) {
    return Game::ServiceProvider->Data()->GetItems().GetCount(
        Game::Static->Items->Get(std::string(itemCode))->Id);
}

testing::AssertionResult StoryTest::IsAtRest() {
    // The checks stop at the first thing in the way, so the message names one cause even if there
    // are several.
    if (!Game::IsLoaded || !Game::IsInMenu()) return testing::AssertionFailure() << "not in the menu";
    if (Game::Locker->IsLocked)
        return testing::AssertionFailure() << "locked by " << Game::Locker->GetAllLocksString();
    if (Hand::Sees("UniversalTutorScreen"))
        return testing::AssertionFailure() << "a tutorial's overlay is left";
    if (const AbstractWindow* window = Game::Windows->CurrentScreen.Get())
        return testing::AssertionFailure() << window->ClassName() << " is open";
    if (const std::string count = Hand::CountThatDiffers(); !count.empty())
        return testing::AssertionFailure() << count;
    return testing::AssertionSuccess();
}
