/*
 * Builds item, goal and chip views and hint bubbles from their kit templates, gives them values
 * and compares what is then seen: texts, icon paths, marks and places on the canvas. The fixture
 * sets up one canvas and a small item table first, since views are made under that canvas and show
 * items by the ids of that table. Some expectations are read straight after a call, which means
 * that the change must be immediate. Others come after a frame or a short run of time, where
 * destruction, animation or input has to be worked through.
 */
#include "UserTest.h"

#include "core/ChipType.h"
#include "core/GameLocalization.h"
#include "core/HudFactory.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "gameplay/level/GameGoal.h"
#include "ui/framework/controls/items/GameGoalView.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"

namespace {
using Style = ItemCountView::ItemCountStyle;

class ItemViewsTest : public UserTest {
protected:
    // The canvas comes first because every view and hint in these tests is put below it. Of the
    // items, 12 is the timed one: each piece of it stands for 3600 seconds, so counts of it are
    // read as hours.
    ItemViewsTest() {
        canvas = Object::NewRect("Canvas");
        canvas->Add<Canvas>();
        canvas->Add<EventSystem>();
        Game::HudChipFactory = Make<HudFactory>();
        Load(R"({"items":{
            "1":{"id":1,"#id":"Money1"}, "2":{"id":2,"#id":"Star"}, "3":{"id":3,"#id":"Live"},
            "10":{"id":10,"#id":"boost_tnt"}, "11":{"id":11,"#id":"eternal_tnt"},
            "12":{"id":12,"#id":"tnt_hour","time_item":"eternal_tnt","val":3600,"icon":"eternal_tnt"}}})");
    }
    template <class T>
    T* MakeView(const char* kit) {
        return Template(kit).Make<T>(canvas);
    }
    // A missing object and an inactive one both give "-", so a table row can say "not seen"
    // without caring which it is. An object that is found and active must carry a Text.
    static std::string Seen(const Object* object, const char* name) {
        const Object* found = object->FindBelow(name);
        return found && found->Active() ? found->Get<Text>()->Get() : "-";
    }
    static std::string Icon(const ItemCountView* view) { return view->Icon()->GetPicture().Path(); }

    Object* canvas;
};
} // namespace

// The same view goes through all styles, so each must fully replace the text of the one before.
TEST_F(ItemViewsTest, NumbersReadInTheirStyle) {
    auto* view = MakeView<ItemCountViewWithTape>("Kit/ItemView");
    const struct {
        Style style;
        const char* text;
    } cases[] = {{Style::COMMON, "5"},
                 {Style::X, "x5"},
                 {Style::PLUS, "+5"},
                 {Style::SLASH, "5/10"},
                 {Style::INFINITY_, "∞"}};
    for (const auto& [style, text] : cases) {
        view->CountStyle = style;
        view->SetItemCount({2, 5});
        // The second number shows in the SLASH style alone, as "5/10". It is set for the others
        // too, which proves that they leave it out.
        view->SetCount2(10);
        view->UpdateItemCount();
        EXPECT_EQ(Seen(view->Owner(), "Count"), text);
    }
    // A count of 0 is hidden along with 1, so the field is on from 2 upwards.
    view->NoCountIfOne = true;
    for (const int count : {0, 1, 2}) {
        view->SetCount(count);
        EXPECT_EQ(view->CountField()->Owner()->ActiveSelf(), count > 1) << count;
    }
}

// The number of an item has three possible places: the pink ribbon for money, the green one for
// time, and the plain field for the rest. Money also changes its icon between 999 and 1000.
TEST_F(ItemViewsTest, RibbonsAndHeapsOfCoins) {
    auto* view = MakeView<ItemCountViewWithTape>("Kit/ItemView");
    const struct {
        ItemCount shown;
        const char *icon, *green, *pink;
        bool plain; ///< the number without a ribbon is seen
    } cases[] = {
        {{1, 999}, "icons/icon_Money1_1", "-", "999", false},
        {{1, 1000}, "icons/icon_Money1_2", "-", "1000", false},
        {{12, 1}, "icons/eternal_tnt", "1h", "-", false},
        {{10, 3}, "icons/boost_tnt", "-", "-", true},
    };
    // Needed before the loop, as item 12 builds its label from this pattern: 1 x 3600 seconds is
    // one hour, which reads "1h".
    Game::Localization->Load({{"h", "@1h"}});
    for (const auto& [shown, icon, green, pink, plain] : cases) {
        view->SetItemCount(shown);
        EXPECT_EQ(Icon(view), icon);
        EXPECT_EQ(Seen(view->Owner(), "GreenTapeText"), green);
        EXPECT_EQ(Seen(view->Owner(), "PinkTapeText"), pink);
        // The plain number is not switched off under a ribbon but made transparent: its alpha must
        // be 0 there and 1 without a ribbon.
        EXPECT_EQ(view->CountField()->color.a, plain);
    }
}

TEST_F(ItemViewsTest, ACollectOffersRewardAddsUpTheTimesOfSeveral) {
    Game::Localization->Load({{"h", "@1h"}});
    // Both places get two pieces of item 12. The slider shows their sum, 2 x 3600 seconds or "2h",
    // while the other keeps to the time of one piece, "1h".
    for (const auto& [where, time] : {std::pair{"Offers/CollectSlider", "2h"}, {"Offers/Reward", "1h"}}) {
        const Object* view = Template(where).Make(canvas)->FindBelow("Single");
        view->Get<ItemCountView>()->SetItemCount({12, 2});
        EXPECT_EQ(Seen(view, "GreenTapeText"), time) << where;
    }
}

// The count stays 1 throughout and just the item changes. A view that redrew on a new count alone
// would keep the ribbon of the item before, so the order 10, 12, 10 tries both switching it on and
// off.
TEST_F(ItemViewsTest, AnotherItemOfTheSameCountGetsItsOwnLabel) {
    auto* view = MakeView<ItemCountViewWithTape>("Kit/ItemView");
    const Object* tape = view->Owner()->FindBelow("GreenTape");
    for (const int item : {10, 12, 10}) {
        view->SetItemCount({item, 1});
        EXPECT_EQ(tape->ActiveSelf(), item == 12) << item;
    }
}

TEST_F(ItemViewsTest, WithoutAnItemItsPlaceIsEmptyOrGone) {
    auto* view = MakeView<ItemCountViewWithTape>("Kit/ItemView");
    for (const bool hide : {false, true}) {
        view->HideIfNull = hide;
        // A known item goes first, so that what is seen after the next call is due to id 77, which
        // the table lacks.
        view->SetItemCount({2, 5});
        EXPECT_TRUE(view->Icon()->Owner()->ActiveSelf());
        view->SetItemCount({77, 5});
        EXPECT_EQ(view->Icon()->Owner()->ActiveSelf(), !hide);
        if (!hide) {
            EXPECT_FALSE(view->Icon()->GetPicture());
        }
    }
}

TEST_F(ItemViewsTest, CountsInWholeSteps) {
    auto* view = MakeView<ItemCountViewWithTape>("Kit/ItemView");
    view->SetItemCount({2, 0});
    view->SetCountAnimation(0, 3, 1);
    std::string steps;
    for (int i = 0; i < 70; ++i) {
        Engine::Frame();
        const std::string now = view->CountField()->Get();
        // A text that lasts for many frames is noted once: with "x0x1" noted, another "x1" adds
        // nothing and "x2" makes "x0x1x2". A skipped or repeated step would thus show in the
        // result.
        if (!steps.ends_with(now)) steps += now;
    }
    EXPECT_EQ(steps, "x0x1x2x3");
}

TEST_F(ItemViewsTest, AGoalIsCountedDownAndTicked) {
    auto* view = MakeView<GameGoalView>("Kit/GoalView");
    GameGoal goal(nullptr, LevelGoal{static_cast<int>(ChipType::RED), 2});
    // Joins both marks and the number into one string, so a single comparison also catches a mark
    // that should have gone out.
    const auto marks = [&] {
        return std::string(view->Owner()->Find("Done")->ActiveSelf() ? "done " : "") +
               (view->Owner()->Find("Fail")->ActiveSelf() ? "open " : "") + Seen(view->Owner(), "Count");
    };
    // The goal is handed over once. Later calls go to the goal alone, and the view must follow
    // them by itself: 2, then 1, then the tick with no number.
    view->SetGoal(&goal);
    EXPECT_EQ(marks(), "open 2");
    EXPECT_TRUE(view->GetContent());
    goal.OnCollect(ChipType::RED, 1);
    EXPECT_EQ(marks(), "open 1");
    goal.OnCollect(ChipType::RED, 1);
    EXPECT_EQ(marks(), "done -");
    EXPECT_GT(view->Owner()->Find("Done")->Scale().x, 1) << "it pops";
    Engine::RunSeconds(0.6);
    EXPECT_EQ(view->Owner()->Find("Done")->Scale().x, 1);
    EXPECT_EQ(view->Owner()->Find("Done")->FirstBelow<Image>()->color.a, 1) << "and stays";
    // A money goal has no amount to reach here: it counts up what was collected and shows neither
    // mark. Using the same view also proves that the tick of the finished goal is taken away.
    const auto money = GameGoal::OfMoney(nullptr);
    view->SetGoal(money.get());
    money->OnCollect(ChipType::MONEY, 130);
    EXPECT_EQ(marks(), "130");
}

TEST_F(ItemViewsTest, ChipsAndTheirNumbers) {
    auto* view = MakeView<UIChipCountView>("Kit/ChipCountView");
    const struct {
        int count;
        const char* text;
    } cases[] = {{5, "x5"}, {1, "x1"}, {2147483647, "∞"}};
    // A single chip still reads "x1", and the largest int stands for an endless supply.
    for (const auto& [count, text] : cases) {
        view->SetItemCount({10, count});
        EXPECT_EQ(Seen(view->Owner(), "Count"), text);
        // The replaced chip may last until the frame ends, so the children are counted after it.
        Engine::Frame();
        EXPECT_EQ(view->Owner()->Find("Rect")->ChildCount(), 1u) << "the earlier one is gone";
    }
}

// --- Hints ---

TEST_F(ItemViewsTest, HintsLieOnTheScreenAndPointAtTheirTarget) {
    auto* hint = HintFactory::Create<TextHint>(canvas);
    ASSERT_TRUE(hint);
    // Without a parent the factory hands back the hint that already exists.
    EXPECT_EQ(HintFactory::Create<TextHint>(nullptr), hint);
    Object* target = Object::NewRect("Target", canvas);
    target->SetSize({80, 80});
    // The canvas reaches from -360 to 360 across and up to 640. The last target, 80 wide at x =
    // 330, ends at 370 and so sticks out, yet the bubble must stay inside and still point at it.
    const struct {
        Vector2 place;
        const char* tail;
    } cases[] = {{{0, 0}, "CenterPipka"},
                 {{320, 0}, "RightPipka"},
                 {{-320, 0}, "LeftPipka"},
                 {{0, 590}, "TopPipka"},
                 {{330, 590}, "TopPipka"}};
    for (const auto& [place, tail] : cases) {
        target->SetAnchoredPosition(place);
        hint->Show(target, "Title", "A text that takes more than one line of the bubble");
        Engine::RunSeconds(0.2);
        Vector3 corners[4];
        hint->Owner()->Corners(corners);
        const Vector2 low = canvas->ToLocal(corners[0]), high = canvas->ToLocal(corners[2]);
        EXPECT_GE(low.x, -360) << tail;
        EXPECT_LE(high.x, 360) << tail;
        EXPECT_LE(high.y, 640) << tail;
        const Object* shown = hint->Owner()->Find(tail);
        EXPECT_TRUE(shown->ActiveSelf()) << tail;
        // Measured from the target, whose half size is 40: the tip may not lie above or below it,
        // and at most 5 units beside it.
        const Vector2 tip = target->ToLocal(shown->Position());
        EXPECT_NEAR(tip.x, 0, 45) << tail;
        EXPECT_LE(std::abs(tip.y), 40) << tail;
    }
}

TEST_F(ItemViewsTest, HintsGoWithTheNextPress) {
    Object* target = Object::NewRect("Target", canvas);
    // Places are given from the middle of the canvas, while the pointer counts from a corner: {0,
    // 60} becomes {360, 700}. The frame between press and release lets each be handled by itself.
    const auto press = [](Vector2 place) {
        Pointer::Press(place + Vector2{360, 640});
        Engine::Frame();
        Pointer::Release();
        Engine::Frame();
    };
    auto* text = MakeView<TextHint>("Kit/TextHint");
    text->Show(target, "Text");
    // Copied before the second call, because showing the hint again ends the first showing and
    // must resolve the promise of that one.
    const Promise<> first = text->ClosePromise;
    text->Show(target, "Other text");
    EXPECT_TRUE(first.IsResolved());
    Engine::RunSeconds(0.2);
    press({0, 60}); // on itself
    EXPECT_FALSE(text->IsShown());
    EXPECT_TRUE(text->ClosePromise.IsResolved());

    auto* button = MakeView<ButtonHint>("Kit/ButtonHint");
    int clicks = 0;
    button->Show(target, "Go", {button, [&] { ++clicks; }});
    Engine::RunSeconds(0.2);
    press({0, 130});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(button->IsShown());
    // The last argument decides whether the button may be used. While it returns false, a press on
    // the button neither counts as a click nor closes the hint, though turning the wheel still
    // does.
    button->Show(target, "Go", {button, [&] { ++clicks; }}, true, [] { return false; });
    Engine::RunSeconds(0.2);
    press({0, 130});
    EXPECT_EQ(clicks, 1) << "locked";
    EXPECT_TRUE(button->IsShown());
    Pointer::Wheel(1);
    Engine::Frame();
    EXPECT_FALSE(button->IsShown());
}

TEST_F(ItemViewsTest, AHintGoesWhenItsTargetIsNoLongerThere) {
    Object* window = Object::NewRect("Window", canvas);
    auto* group = window->Add<CanvasGroup>();
    Object* target = Object::NewRect("Target", window);
    // The hint hangs on the canvas and not in the window, so nothing that happens to the window
    // takes it along: it has to watch its target.
    auto* hint = MakeView<TextHint>("Kit/TextHint");
    hint->Show(target, "Text");
    Engine::RunSeconds(0.2);
    EXPECT_TRUE(hint->IsShown());
    group->blocksTouches = false; // it closes, or another has come above it
    Engine::Frame();
    EXPECT_FALSE(hint->IsShown());

    group->blocksTouches = true;
    hint->Show(target, "Text");
    // A new screen size closes the hint at once, without waiting for a frame.
    Screen::SetSize(1280, 720);
    EXPECT_FALSE(hint->IsShown());

    hint->Show(target, "Text");
    window->DestroyNow();
    Engine::Frame();
    EXPECT_FALSE(hint->IsShown());
}

TEST_F(ItemViewsTest, ASecondRowOfRewardsReplacesTheFirst) {
    Object* target = Object::NewRect("Target", canvas);
    auto* hint = MakeView<TextItemCountsHint>("Kit/TextItemCountsHint");
    // Counts active views, so the hidden one that serves as the pattern is left out.
    const auto views = [&] { return hint->Owner()->AllBelow<ItemCountView>().size(); };
    hint->Show(target, TextItemCountsHint::ItemCounts{{1, 5}, {2, 1}, {10, 3}});
    EXPECT_EQ(views(), 3u);
    hint->Show(target, TextItemCountsHint::ItemCounts{{1, 5}});
    EXPECT_EQ(views(), 1u);
    hint->Hide();
    Engine::Frame();
    EXPECT_EQ(hint->Owner()->AllBelowOrInactive<ItemCountView>().size(), 1u)
        << "only what others are copied from";
}
