#include "stories/StoryTest.h"

#include "devtools/hand/Proofreader.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Template.h"
#include "engine/device/Screen.h"
#include "engine/ui/Moment.h"
#include "ui/framework/windows/WindowsHolder.h"

namespace {
/// Each window of the table, as its moment opens it.
class EveryWindow : public StoryTest, public testing::WithParamInterface<std::string> {
protected:
    ~EveryWindow() override {
        PlayerMoment::End();
        GameLocalization::DEBUG_LOCALE_KEY.clear();
    }

    static void Open() {
        ASSERT_TRUE(Template(WindowsHolder::Windows().Get(GetParam()))) << "no template";
        ASSERT_TRUE(Moment::Start("Windows/" + GetParam())) << "no moment";
        Hand::WaitUntil("the window", [] {
            return Game::Windows->FindOpenWindow(
                [](AbstractWindow* window) { return window->Class().Name() == GetParam(); });
        });
        Hand::Wait(1);
    }
};

std::vector<std::string> Classes() {
    std::vector<std::string> classes;
    for (const auto& [name, path] : WindowsHolder::Windows()) classes.push_back(name);
    return classes;
}
} // namespace

TEST_P(EveryWindow, OpensInItsMomentAndLeavesNothingBehindAReload) {
    ASSERT_NO_FATAL_FAILURE(Open());
    EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
    Game::Reload(false, false);
    Hand::WaitUntil("the menu", [] { return Game::IsLoaded && Game::IsInMenu(); }, 60);
    Hand::ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_P(EveryWindow, HasRoomForItsRussianTextsOnANarrowScreen) {
    GameLocalization::DEBUG_LOCALE_KEY = "ru";
    Screen::SetSize(360, 800);
    ASSERT_NO_FATAL_FAILURE(Open());
    ASSERT_EQ(Game::Localize("yes"), "Да");
    EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, EveryWindow, testing::ValuesIn(Classes()),
                         [](const auto& row) { return row.param; });
