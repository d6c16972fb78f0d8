/*
 * Starts the game's windows and other scenes as prepared moments and checks what must hold for all
 * of them: texts without faults, buttons with an answer, no damage from hasty taps and a word when
 * the server fails. The suites with parameters draw their rows from the table of windows, the
 * names of the moments and the language files, so a new entry there is tested without being listed
 * here. The remaining stories keep tables of their own for single habits of the buttons. A moment
 * comes first in each story, since the controls are looked up on the screen it has built.
 */
#include "stories/StoryTest.h"

#include "config/items/Item.h"
#include "core/Game.h"
#include "core/GameLocalization.h"
#include "devtools/hand/Proofreader.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Template.h"
#include "engine/device/Screen.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "net/operations/Operation.h"
#include "net/operations/OperationWatch.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/scrolling/ScrollRectController.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"

#include <set>

namespace {
/// Each window of the table, as its moment opens it.
class WindowStory : public StoryTest {
protected:
    // The language key is static; left set, it would carry the last language over into the next
    // story.
    ~WindowStory() override {
        PlayerMoment::End();
        GameLocalization::DEBUG_LOCALE_KEY.clear();
    }

    // One name serves as the key in the table, as the end of the moment's name and as the window's
    // class name. An ASSERT in here ends only this function, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    static void Open(const std::string& name) {
        ASSERT_TRUE(Template(WindowsHolder::Windows().Get(name))) << "no template";
        ASSERT_TRUE(Moment::Start("Windows/" + name)) << "no moment";
        Hand::WaitUntil("the window", [&] {
            return Game::Windows->FindOpenWindow(
                [&](AbstractWindow* window) { return window->Class().Name() == name; });
        });
        Hand::Wait(1);
    }

    /// They click under the finger, and nothing comes of it.
    static std::vector<std::string> IdleButtons() {
        std::vector<std::string> idle;
        // Some buttons act when pressed down and not when clicked, so one is idle only if nobody
        // listens to either.
        for (const Object* control : Hand::Tappable())
            if (auto* button = control->Get<BasicButton>();
                button && !button->onClick().HasListeners() && !button->OnDownCallback.HasListeners())
                idle.push_back(Hand::PathOf(control));
        return idle;
    }
};
// WindowStory is a fixture already, so the parameter comes from WithParamInterface; TestWithParam
// would bring in a second testing::Test.
class EveryWindow : public WindowStory, public testing::WithParamInterface<std::string> {};
/// Places whose buttons mostly ask the server.
class EveryQuestion : public WindowStory, public testing::WithParamInterface<std::string> {
protected:
    /// Once the one before it was pressed, and the game began anew. Null after the last.
    Object* NextControl() {
        // insert tells by its second value whether the path is new, so each control is handed out
        // once. Paths are remembered because the objects themselves are built anew with each
        // start.
        for (Object* control : Hand::Tappable())
            if (const std::string path = Hand::PathOf(control);
                path.find("/Bar/") == path.npos && _pressed.insert(path).second)
                return control;
        return nullptr;
    }
    static std::set<std::string> Words() {
        std::set<std::string> words;
        for (const Text* text : Hand::Texts()) words.insert(text->Get());
        return words;
    }

private:
    // Belongs to the fixture and not to the loop, so it lasts through all the starts of one test.
    std::set<std::string> _pressed;
};
class EveryOtherMoment : public WindowStory, public testing::WithParamInterface<std::string> {};
class EveryWindowInEveryLanguage : public WindowStory,
                                   public testing::WithParamInterface<std::tuple<std::string, std::string>> {
};

// Runs while the tests are being registered, before a fixture exists, like the other lists below.
// It must not need a running game.
std::vector<std::string> Classes() {
    std::vector<std::string> classes;
    for (const auto& [name, path] : WindowsHolder::Windows()) classes.push_back(name);
    return classes;
}

// GoogleTest takes only letters, digits and underscores in a test's name: "Teams/Chat/Requests"
// becomes "Teams_Chat_Requests".
std::string MomentName(const testing::TestParamInfo<std::string>& row) {
    std::string name = row.param;
    std::ranges::replace(name, '/', '_');
    return name;
}

std::vector<std::string> OtherMoments() {
    std::vector<std::string> names = Moment::Names();
    // A moment is left out only if all that follows "Windows/" is a window of the table.
    // "Windows/ChestRewardWindow/Bonus" stays, because "ChestRewardWindow/Bonus" is no name in it.
    std::erase_if(names, [](const std::string& name) {
        return name.starts_with("Windows/") && WindowsHolder::Windows().Has(name.substr(name.find('/') + 1));
    });
    return names;
}

/// All that the game has texts in.
std::vector<std::string> Languages() {
    std::vector<std::string> codes;
    // The two letters after the last underscore are the code, "en" for lang_en.json. Searching
    // from the end matters, since the folder's name has an underscore too.
    for (const std::string& file : Files::List(Folders::Packaged() + "/Static/grp_1", "lang_*.json"))
        codes.push_back(file.substr(file.rfind('_') + 1, 2));
    return codes;
}
} // namespace

TEST_P(EveryWindow, OpensInItsMomentAndLeavesNothingBehindAReload) {
    ASSERT_NO_FATAL_FAILURE(Open(GetParam()));
    EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
    EXPECT_THAT(IdleButtons(), testing::IsEmpty());
    // The reload happens with the window still open, so whatever it has started must end along
    // with it; IsAtRest looks for leftovers once the menu is there.
    Game::Reload(false, false);
    Hand::WaitUntil("the menu", [] { return Game::IsLoaded && Game::IsInMenu(); }, 60);
    Hand::ReachMenu();
    EXPECT_TRUE(IsAtRest());
}

TEST_P(EveryOtherMoment, Opens) {
    // The word has to be expected before the moment starts, because it comes up while the moment
    // runs.
    if (GetParam() == "Tools/Console") Expect("The milk has boiled over");
    ASSERT_TRUE(Moment::Start(GetParam()));
    Hand::Wait(1.5);
    // Only the proofreading is left out for these; they still have to open.
    const bool hasStrangeNames = GetParam().ends_with("/Rogues");
    if (!hasStrangeNames) EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
}

TEST_F(WindowStory, WhoTapsOnAndOnAtOneSpotSpendsNothingThatComesUpThere) {
    const struct {
        const char *moment, *button, *item;
        int gained;
    } rows[] = {
        {"LadderOfferWindow", "BtnTake", Item::MONEY1, 50},        // the third step has a price
        {"CollectionsScreen", "Good2/CraftButton", "col_tnt_2", 1} // what was made can be used up
    };
    for (const auto& [moment, button, item, gained] : rows) {
        ASSERT_TRUE(Moment::Start("Windows/" + std::string(moment)));
        Hand::Wait(2);
        const int before = Saved(item);
        // The place is found once and kept, so the later taps hit whatever has come up there in
        // the meantime, as an impatient finger would.
        const Vector2 spot = *Hand::PointOn(*Hand::FindAll(button).front());
        for (int tap = 0; tap < 40; ++tap) {
            Pointer::Press(spot);
            Engine::Frame();
            Pointer::Release();
            Hand::Wait(0.15);
        }
        // Forty taps may bring the gain exactly once and spend nothing of it: with 200 coins
        // before, 250 must be there after the first row.
        EXPECT_EQ(Saved(item), before + gained) << moment;
    }
}

TEST_F(WindowStory, AnOffersWindowShowsAllThingsOfItsPack) {
    for (const char* window : {"OfferStarterKitWindow", "OfferBoostersPackWindow",
                               "OfferBoostersTrolleyWindow", "OfferChiefPackWindow", "OfferElectroWindow"}) {
        ASSERT_TRUE(Moment::Start("Windows/" + std::string(window) + "/Full"));
        // The things of the pack need time to appear before they can be counted.
        Hand::Wait(4);
        const auto isItem = [](const Object& object) { return object.Get<ItemCountView>() != nullptr; };
        EXPECT_EQ(Hand::AllShown(isItem).size(), 11u) << window;
    }
}

TEST_F(WindowStory, AnArrowThatIsShownTurnsThePage) {
    const struct {
        const char *moment, *on, *back;
        int wayBack;
    } rows[] = {{"Windows/CommunityChooseEmblemWindow", "Later", "Earlier", 7},
                {"Menu/Icons", "BtnDown", "BtnUp", 1}};
    for (const auto& [moment, on, back, wayBack] : rows) {
        ASSERT_TRUE(Moment::Start(moment));
        Hand::Wait(2);
        const auto* shown = Hand::FindAll(on).front()->Parent()->FirstBelow<ScrollRectController>();
        int presses = 0;
        // Each arrow is pressed until it disappears at its end of the list. The count begins anew
        // for the second arrow, so what is left after both is the way back: 7 presses for 8 pages.
        for (const char* arrow : {on, back})
            for (presses = 0; Hand::Sees(arrow); ++presses) {
                const int first = shown->curItemIndex;
                Hand::Tap(arrow);
                Hand::Wait(0.5);
                // An ASSERT and not an EXPECT: an arrow that stays and turns nothing would keep
                // the loop going for ever.
                ASSERT_NE(shown->curItemIndex, first) << arrow << " at press " << presses + 1;
            }
        EXPECT_EQ(presses, wayBack) << moment;
    }
}

TEST_F(WindowStory, EachQuickTapOnAnArrowBesideTheOffersTurnsThePage) {
    ASSERT_TRUE(Moment::Start("Menu/Icons/Carousel"));
    Hand::Wait(2);
    int pages = 0;
    // A turned page shows as an opened window, so these openings are what is counted.
    Game::Windows->WindowOpenEvent.Add(log, [&](AbstractWindow*) { ++pages; });
    for (const char* arrow : {"BtnRight", "BtnLeft"}) {
        const Vector2 spot = *Hand::PointOn(*Hand::FindAll(arrow).front());
        for (int tap = 0; tap < 4; ++tap) {
            Pointer::Press(spot);
            Engine::Frame();
            Pointer::Release();
            Hand::Wait(0.35);
        }
    }
    // Two arrows with four taps each; a tap that is swallowed or counts double changes the sum.
    EXPECT_EQ(pages, 8);
}

TEST_F(WindowStory, ASecondQuickTapTakesNothingBack) {
    const struct {
        const char *moment, *button, *shown;
    } rows[] = {{"Windows/StartLevelWindow", "StartBoost1", "StartBoost1/Selected"},
                {"Windows/TasksNewWindow", "Progress/Chest", "TasksNewWindow/Hint"}};
    for (const auto& [moment, button, shown] : rows) {
        ASSERT_TRUE(Moment::Start(moment));
        Hand::Wait(2);
        ASSERT_FALSE(Hand::Sees(shown)) << moment;
        Hand::Tap(button);
        // TapNow follows at once, as the second half of a double tap. It must not undo the first,
        // while the Tap a second later must.
        Hand::TapNow(*Hand::FindAll(button).front());
        Hand::Wait(1);
        EXPECT_TRUE(Hand::Sees(shown)) << moment;
        Hand::Tap(button);
        Hand::Wait(1);
        EXPECT_FALSE(Hand::Sees(shown)) << moment << ": a later one does";
    }
}

TEST_F(WindowStory, ASecondTapStartsNoLevelUnreadButALaterOneDoes) {
    const std::pair<const char*, const char*> rows[] = {
        {"CollectOfferEnterWindow/Propellers", "BtnEnter"},
        {"ContestInfoWindow", "ContestInfoWindow/ContinueButton"},
        {"EventInfoWindow", "PlayBtn"},
        {"NeedStarsLevelScreen", "BtnContinue"},
        {"OfferMoneyBoxCoinHelpWindow", "ContinueButton"},
        {"WheelStartWindow", "WheelStartWindow/PlayButton"},
    };
    for (const auto& [window, button] : rows)
        for (const double pause : {0.33, 0.4, 0.47, 0.6}) {
            SCOPED_TRACE(window + std::string(", after ") + std::to_string(pause));
            ASSERT_TRUE(Moment::Start("Windows/" + std::string(window)));
            Hand::WaitUntil(button, [&] { return Hand::CanTap(button); });
            Hand::Wait(1);
            const Vector2 spot = *Hand::PointOn(*Hand::FindAll(button).back());
            const auto tap = [&] {
                // The taps go to a fixed place through the pointer, so the second one lands on
                // whatever window lies there by then.
                Pointer::Press(spot);
                Engine::RunFrames(3);
                Pointer::Release();
            };
            tap();
            Hand::Wait(pause);
            tap();
            Hand::Wait(2);
            EXPECT_EQ(Hand::Sees("StartLevelWindow"), pause < 0.5);
            // For the three short pauses this is the tap that starts the level, which shows that
            // the window was only deaf for a moment and not for good.
            tap();
            Hand::WaitUntil("the level", [] { return Game::IsInGame(); });
        }
}

TEST_F(WindowStory, WhatHasNoAnswerJustNowDoesNotClick) {
    const std::pair<const char*, const char*> rows[] = {
        {"Windows/LanguageChangeWindow", "en"}, // these four are chosen already
        {"Windows/CardCollectionChangeCardWindow", "card_coll_1_8"},
        {"Windows/CommunityChooseEmblemWindow", "emblem_70"},
        {"Windows/ChangeProfileWindow", "Tick"},
        {"Windows/ChestRewardWindow/Bonus", "ChestRewardWindow/Press"}, // its button opens it
        {"Windows/BoostUseScreen", "BtnSettings"},                      // a booster is being aimed
        {"Board/TwoTnt", "Boost1"}};                                    // the board moves
    for (const auto& [moment, name] : rows) {
        ASSERT_TRUE(Moment::Start(moment));
        Hand::Wait(2);
        // The name may belong to something inside the button, so the button is looked for from
        // there upwards.
        auto* button = Hand::FindAll(name).back()->NearestAbove<BasicButton>();
        ASSERT_TRUE(button) << moment;
        int clicks = 0;
        // The click sound is replaced by a counter, so a click is noticed even where the tap has
        // no other effect.
        button->SetSound(log, [&clicks] { ++clicks; });
        Hand::TapNow(*button->Owner());
        Hand::Wait(0.5);
        EXPECT_EQ(clicks, 0) << moment;
    }
}

TEST_P(EveryWindowInEveryLanguage, HasRoomForItsTextsOnANarrowScreen) {
    const auto& [language, window] = GetParam();
    // Set before the window opens, because its texts are chosen while it is built. The ASSERT
    // below makes sure that the language was really taken.
    GameLocalization::DEBUG_LOCALE_KEY = language;
    Screen::SetSize(360, 800);
    ASSERT_NO_FATAL_FAILURE(Open(window));
    ASSERT_EQ(GameLocalization::Locale, language);
    EXPECT_THAT(Proofreader::Faults(), testing::IsEmpty());
}

TEST_P(EveryQuestion, ThatTheServerFailsToAnswerGetsAWord) {
    while (true) {
        // Each round starts the moment anew and presses one control, so no press is judged by what
        // an earlier one has left on the screen.
        ASSERT_TRUE(Moment::Start(GetParam()));
        Hand::Wait(2);
        const Ref<Object> control = NextControl();
        if (!control) break;
        const std::string path = Hand::PathOf(control);
        const std::set<std::string> before = Words();
        // Only operations that need the internet count as questions; others may fail without a
        // word.
        bool hasAsked = false;
        Subscription listening = OperationWatch::Asked.Add(
            log, [&](const Operation& operation) { hasAsked |= operation.Options().NeedCheckInternet; });
        // Only after the moment has had its two seconds, so that what it loads by itself is not
        // what fails.
        static_cast<InProcessTransport&>(Transport::Current()).FromNowOn(Mischief::Failing);
        Hand::TapNow(*control);
        bool isTold = false;
        // Eight looks within 1.6 seconds, and one is enough: a notice may be gone again before the
        // last. Any text that was not there before counts as a word. The sets are sorted, as
        // std::ranges::includes requires.
        for (int glance = 0; glance < 8; ++glance) {
            Hand::Wait(0.2);
            isTold |= !std::ranges::includes(before, Words());
        }
        // A control that has asked nothing owes no word, so it passes either way.
        EXPECT_TRUE(isTold || !hasAsked) << path;
        // The listener holds a reference to this round's hasAsked and has to go before that does.
        listening.End();
    }
}

INSTANTIATE_TEST_SUITE_P(, EveryQuestion,
                         testing::Values("Teams/List", "Teams/Create/SecondTap", "Teams/Chat/Requests",
                                         "Ratings/Players", "Ratings/Contest/Over",
                                         "Windows/CommunitySearchWindow", "Windows/CommunityInfoWindow"),
                         &MomentName);
// The names of the classes can be used as test names as they are.
INSTANTIATE_TEST_SUITE_P(, EveryWindow, testing::ValuesIn(Classes()),
                         [](const auto& row) { return row.param; });
INSTANTIATE_TEST_SUITE_P(, EveryOtherMoment, testing::ValuesIn(OtherMoments()), &MomentName);
// Every language with every window, so the number of tests is the product of the two lists.
INSTANTIATE_TEST_SUITE_P(, EveryWindowInEveryLanguage,
                         testing::Combine(testing::ValuesIn(Languages()), testing::ValuesIn(Classes())),
                         [](const auto& row) {
                             return std::get<0>(row.param) + "_" + std::get<1>(row.param);
                         });
