/*
 * Checks what a finger on the screen sets off: presses, clicks, drags, collider presses and the
 * taps that are to be ignored. Small components write a word into touchDiary for each call they
 * get, and tests compare the whole text, so the order of calls counts as much as the calls
 * themselves. Touches given to Pointer directly wait until a frame runs, which lets a test put
 * several into one frame. Diary empties the text as it returns it, so each check covers only what
 * came after the last one.
 */
#include "InterfaceTest.h"
#include "engine/time/Streams.h"
#include "engine/ui/BoxCollider2D.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/SafeArea.h"

#include <gmock/gmock.h>

namespace {
// Global, since the components that write here do not know the test they run in. The fixture
// clears it, as a test may end with words left over.
std::string touchDiary;

class TouchListener : public Component, public PressHandler, public CrossHandler, public ClickHandler {
    COMPONENT(TouchListener, Component)
public:
    void OnPointerDown(const PointerEvent&) override { touchDiary += "down "; }
    void OnPointerUp(const PointerEvent& e) override {
        touchDiary += e.dragging ? "up-in-drag " : "up ";
        under = e.under;
    }
    void OnPointerEnter(const PointerEvent&) override { touchDiary += "enter "; }
    void OnPointerExit(const PointerEvent&) override { touchDiary += "exit "; }
    void OnPointerClick(const PointerEvent&) override { touchDiary += "click "; }

    const Object* under = nullptr; ///< the pointer, when it was last released
};
COMPONENT_FIELDS(TouchListener);

class Dragged : public Component, public DragHandler {
    COMPONENT(Dragged, Component)
public:
    void OnDragBegin(const PointerEvent& event) override {
        touchDiary += "begin ";
        // Turns pixels back into canvas units from the middle, which holds on a screen 720 wide.
        // The place at the start is noted as well, so one drag leaves one more entry than it has
        // "drag" words.
        places.push_back(event.position.x - 360);
    }
    void OnDrag(const PointerEvent& event) override {
        touchDiary += "drag ";
        places.push_back(event.position.x - 360);
    }
    void OnDragEnd(const PointerEvent& event) override {
        touchDiary += event.cancelled ? "broken-off " : "end ";
    }

    std::vector<float> places; ///< from the middle
};
COMPONENT_FIELDS(Dragged);

class Board : public Component, public ColliderHandler {
    COMPONENT(Board, Component)
public:
    void OnColliderDown() override { touchDiary += "press "; }
    void OnColliderHold() override { touchDiary += "hold "; }
    void OnColliderUp() override { touchDiary += "release "; }
    void OnColliderLost() override { touchDiary += "lost "; }
};
COMPONENT_FIELDS(Board);

class PointerTest : public InterfaceTest {
protected:
    PointerTest() { touchDiary.clear(); }
    std::string Diary() { return std::exchange(touchDiary, ""); }
    // Topmost first, with a space after each name; nothing hit gives an empty string.
    std::string HitsAt(Vector2 place) {
        std::string names;
        for (const Object* hit : Pointer::HitsAt(Pixels(place))) names += hit->Name() + " ";
        return names;
    }
};
} // namespace

TEST_F(PointerTest, ATapIsDownUpClickAndLeavingSpoilsIt) {
    Object* button = Touchable("button", canvas, {0, 0}, {100, 50});
    button->Add<TouchListener>();
    Touchable("label", button, {0, 0}, {20, 20});
    // The finger lands on the label, which has no listener, so the press goes up to the button it
    // belongs to.
    Tap({5, 5});
    EXPECT_EQ(Diary(), "enter down up click exit ");
    Press({0, 0});
    // The button ends 25 from the middle, so this is outside it. Released here there is no click;
    // back inside before the release, as in the next part, there is one.
    Move({0, 100});
    Release();
    EXPECT_EQ(Diary(), "enter down exit up ");
    Press({0, 0});
    Move({0, 100});
    Move({0, 0});
    Release();
    EXPECT_EQ(Diary(), "enter down exit enter up click exit ");
    // Both come before a single frame. The press is reported in that frame and the release only in
    // the next, so code that asks once a frame sees both.
    Pointer::Press(Pixels({0, 0}));
    Pointer::Release();
    Engine::Frame();
    EXPECT_TRUE(Pointer::Pressed() && Pointer::Held()) << "a quick tap is not missed";
    Engine::Frame();
    EXPECT_TRUE(Pointer::Released());
}

TEST_F(PointerTest, DragsPassThroughAButtonAndSpoilItsClick) {
    Object* scroll = Touchable("scroll", canvas, {0, 0}, {500, 500});
    scroll->Add<Dragged>();
    Touchable("button", scroll, {0, 0}, {300, 300})->Add<TouchListener>();
    Press({0, 0});
    Move({0, 9});
    EXPECT_EQ(Diary(), "enter down ") << "below the threshold";
    // Ten pixels from the press the drag begins. The button gets its "up" at once, marked as in a
    // drag, and so no click follows when the finger is lifted.
    Move({0, 10});
    Move({0, 15});
    Release();
    EXPECT_EQ(Diary(), "begin up-in-drag drag drag end exit ");
}

TEST_F(PointerTest, DragsBeginFartherOnDenseScreensAndSoonerInASmallWindow) {
    Touchable("scroll", canvas, {0, 0}, {500, 500})->Add<Dragged>();
    // With a known density the distance grows along with it: 480 is five times 96 and takes 50
    // pixels instead of 10. With density 0 it follows the window's size: 27 pixels at a width of
    // 720 become about 10 at 270.
    const struct {
        float density;
        Vector2Int size;
        float pixels;
    } cases[] = {{96, {720, 1280}, 10},  {150, {720, 1280}, 15},
                 {480, {720, 1280}, 50}, {0, {720, 1280}, 27},   // unknown: a phone's
                 {0, {270, 480}, 10},    {0, {1920, 1080}, 23}}; // wider than the game itself
    for (const auto& [density, size, pixels] : cases) {
        Screen::SetSize(size.x, size.y);
        Screen::SetDensity(density);
        // Pixels() would be wrong here, as the screen's size changes with each case.
        const Vector2 middle = Vector2(size) / 2;
        Pointer::Press(middle);
        // One pixel short of the distance must do nothing; the full distance must begin the drag.
        Pointer::Move(middle + Vector2(0, pixels - 1));
        Engine::RunFrames(2);
        EXPECT_EQ(Diary(), "") << density << " at " << size.x;
        Pointer::Move(middle + Vector2(0, pixels));
        Release();
        EXPECT_EQ(Diary(), "begin drag end ") << density << " at " << size.x;
    }
}

TEST_F(PointerTest, WhatLiesUnderAPointIsFoundInDrawingOrder) {
    Object* below = Touchable("below", canvas, {0, 0}, {100, 100});
    Object* above = Touchable("above", canvas, {0, 0}, {100, 100});
    Object* child = Touchable("child", below, {0, 0}, {100, 100});
    // Later siblings lie over earlier ones and children over their parent, so "above" comes before
    // "child", though that was made last.
    EXPECT_EQ(HitsAt({0, 0}), "above child below ");

    Canvas* lifted = below->Add<Canvas>();
    lifted->SetPlace(SortingLayer::Foreground, 9);
    EXPECT_EQ(HitsAt({0, 0}), "above ") << "a nested canvas takes touches only with a receiver";
    below->Add<TouchReceiver>();
    EXPECT_EQ(HitsAt({0, 0}), "child below above ");

    above->Add<CanvasGroup>()->alpha = 0;
    EXPECT_EQ(HitsAt({0, 0}), "child below above ") << "being unseen stops no touches";
    // Takes "above" out of the hits, and the next line takes out only "child": its parent can
    // still be touched through it.
    above->Get<CanvasGroup>()->blocksTouches = false;
    child->Get<Image>()->catchesTouches = false;
    EXPECT_EQ(HitsAt({0, 0}), "below ");
    EXPECT_EQ(HitsAt({51, 0}), "");

    below->SetLayer(LayerNotBlocking);
    Press({0, 0});
    EXPECT_TRUE(Pointer::OverInterface());
    EXPECT_FALSE(Pointer::OverBlockingInterface());
}

TEST_F(PointerTest, MasksAndFlatThingsHideFromTouches) {
    Object* window = Touchable("window", canvas, {0, 0}, {100, 100});
    // The second number cuts from the right: the window reaches from -50 to 50 but takes touches
    // only up to 20, so 30 misses and -45 hits.
    window->Add<RectMask>()->padding = {0, 30, 0, 0};
    Object* wide = Touchable("wide", window, {0, 0}, {300, 20});
    EXPECT_EQ(HitsAt({-45, 0}), "wide window ");
    EXPECT_EQ(HitsAt({30, 0}), "") << "the mask holds for its own object too";
    EXPECT_EQ(HitsAt({-60, 0}), "");
    // Without height it has no area left to touch, and the window behind it is hit instead.
    wide->SetScale({1, 0, 1});
    EXPECT_EQ(HitsAt({0, 0}), "window ");
}

TEST_F(PointerTest, ButtonsClickOnlyWhereTheyCanBeUsed) {
    Object* window = Box("window", canvas, {0, 0}, {500, 500});
    auto* group = window->Add<CanvasGroup>();
    auto* button = Touchable("button", window, {0, 0}, {100, 50})->Add<Button>();
    int clicks = 0;
    Subscription once;
    // Ends its own subscription while the click is being raised; the next handler must still be
    // called, or the count would stay at 0.
    once = button->OnClick(button, [&] { once.End(); });
    button->OnClick(button, [&] { ++clicks; });
    Tap({0, 0});
    group->interactable = false;
    Tap({0, 0});
    // A press that begins while the group cannot be used gives no click, even if the group can be
    // used by the time of the release.
    Press({0, 0}); // while it is still coming up
    group->interactable = true;
    Release();
    button->SetInteractable(false);
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    button->Clicked.Raise();
    EXPECT_EQ(clicks, 2) << "code can raise it at any time";
    button->SetInteractable(true);
    // Destroys the button in the middle of its own click. The counting handler was added earlier
    // and still makes it 3.
    button->OnClick(button, [button] { button->Owner()->DestroyNow(); });
    Tap({0, 0});
    EXPECT_EQ(clicks, 3);
    // Nothing is expected of this tap but that it runs through without an event system.
    canvas->Get<EventSystem>()->SetEnabled(false);
    Tap({0, 0});
}

TEST_F(PointerTest, ACollidersPressEndsAnywhereAndTheInterfaceHidesIt) {
    Object* field = Object::New("field");
    // Halves the collider to 2 by 2 world units. Its edge is then 1 unit, or 100 canvas units,
    // from the middle, so 90 hits and 110 misses.
    field->SetScale(0.5f);
    field->Add<BoxCollider2D>()->size = {4, 4};
    field->Add<Board>();
    Press({0, 90});
    // Far outside the collider, yet the press goes on and ends with "release", not "lost".
    Move({0, 300});
    Release();
    EXPECT_EQ(Diary(), "press hold release ");
    Tap({0, 110});
    EXPECT_EQ(Diary(), "") << "beside it";
    Touchable("button", canvas, {0, 0}, {10, 10});
    Tap({0, 0});
    EXPECT_EQ(Diary(), "");
    Tap({50, 0});
    EXPECT_EQ(Diary(), "press release ");
}

TEST_F(PointerTest, TheRootCanvasFitsEveryScreen) {
    struct Case {
        int width, height;
        Vector2 size;
        float scale;
    };
    // The smaller of width / 720 and height / 1280 is the scale, so the canvas is at least 720 by
    // 1280. For 1080x2400 these are 1.5 and 1.875; 1.5 gives 720x1600.
    for (const Case& one : {Case{720, 1280, {720, 1280}, 1}, Case{1440, 2560, {720, 1280}, 2},
                            Case{1080, 2400, {720, 1600}, 1.5f}, Case{1536, 2048, {960, 1280}, 1.6f}}) {
        Screen::SetSize(one.width, one.height);
        EXPECT_NEAR(canvas->Size().x, one.size.x, 0.01f);
        EXPECT_NEAR(canvas->Size().y, one.size.y, 0.01f);
        EXPECT_FLOAT_EQ(Canvas::ScaleFactor(), one.scale);
    }
    Object* safe = Object::NewRect("safe", canvas);
    safe->Add<SafeArea>();
    // Still at scale 1.6, so 160 pixels are 100 canvas units and 1280 - 100 = 1180 remain. Cut off
    // at the top, they move the middle down by 50 units, 0.5 in the world.
    Screen::SetInsets(0, 0, 0, 160);
    EXPECT_NEAR(safe->Size().y, 1180, 0.01f);
    EXPECT_NEAR(safe->Position().y, -0.5f, 0.001f);
}

TEST_F(PointerTest, WhatHasGoneUnderAHeldPointerIsNotNamedAnyMore) {
    Object* button = Touchable("button", canvas, {0, 0}, {100, 50});
    auto* listener = button->Add<TouchListener>();
    Object* label = Touchable("label", button, {0, 0}, {20, 20});
    Streams::NextFrame().Then(label, [label] { label->Destroy(); });
    Press({0, 0});
    // Anything but null, so that the null below can only come from OnPointerUp, which is called
    // when the event system is disabled under a held finger.
    listener->under = button;
    canvas->Get<EventSystem>()->SetEnabled(false);
    EXPECT_EQ(listener->under, nullptr);
}

TEST_F(PointerTest, EveryPlaceOnTheWayIsHeardOfInOrder) {
    auto* dragged = Touchable("list", canvas, {0, 0}, {500, 500})->Add<Dragged>();
    Pointer::Press(Pixels({0, 0}));
    // 3 is too near to begin a drag. 25 begins it and is also its first drag place, hence 25 twice
    // in the list.
    for (const float x : {3.f, 25.f, 60.f, 40.f}) Pointer::Move(Pixels({x, 0}));
    Pointer::Release();
    // Waits its turn: the release before it is reported first, and this press one frame later.
    Pointer::Press(Pixels({7, 0}));
    Engine::RunFrames(2);
    EXPECT_EQ(Diary(), "begin drag drag drag end ");
    EXPECT_THAT(dragged->places, testing::ElementsAre(25, 25, 60, 40));
    EXPECT_TRUE(Pointer::Released());
    Engine::Frame();
    EXPECT_TRUE(Pointer::Pressed());
}

TEST_F(PointerTest, ATremblingFingerRests) {
    Object* button = Touchable("button", canvas, {0, 0}, {100, 50});
    button->Add<TouchListener>();
    Press({48, 0});
    // Distance counts from the press, not from the last place. This is about 8.6 away and the next
    // as much on the other side, both under 10, though 17 lie between them. 55 is beyond the
    // button's edge at 50, yet no "exit" comes.
    Move({55, 5});
    Move({41, -5});
    Move({54, 0});
    Release();
    EXPECT_EQ(Diary(), "enter down up click exit ") << "although it has left the button";
}

TEST_F(PointerTest, NothingComesOfACancelledPress) {
    auto* list = Touchable("list", canvas, {0, 0}, {500, 500})->Add<Dragged>();
    Touchable("button", list->Owner(), {0, 0}, {100, 50})->Add<TouchListener>();
    const std::function<void()> causes[] = {
        &Pointer::Cancel, &Pointer::Drop, [] { Screen::SetSize(1280, 720); },
        [] { Pointer::Press(Pixels({0, 400})); }, // the release was lost on the way
    };
    for (const auto& cause : causes) {
        Press({0, 0});
        cause();
        // 30 would be far enough for a drag, but after each cause the press is over: the button
        // hears "up" without a click and the list nothing.
        Pointer::Move(Pixels({0, 30}));
        Release();
        EXPECT_EQ(Diary(), "enter down up exit ") << &cause - causes;
        EXPECT_FALSE(Pointer::Released());
        // Undoes the cause that turns the screen, since Pixels() needs the first size again.
        Screen::SetSize(720, 1280);
        Release();
    }
    Press({0, 0});
    Move({0, 30});
    // The drag has already begun, so the list must hear that it ends, with cancelled set. The
    // button had its "up" when the drag began and gets no second one.
    Pointer::Cancel();
    Release();
    EXPECT_EQ(Diary(), "enter down begin up-in-drag drag broken-off exit ");
}

TEST_F(PointerTest, OnlyAQuickSecondTapAtTheSamePlaceIsIgnored) {
    Touchable("screen", canvas, {0, 0}, {720, 1280})->Add<TouchListener>();
    constexpr auto closes = &Pointer::IgnoreSecondTap, opens = &Pointer::IgnoreTapsOnUnread;
    constexpr auto closesAndOpens = [] {
        Pointer::IgnoreSecondTap();
        Pointer::IgnoreTapsOnUnread();
    };
    constexpr auto opensAndCloses = [] {
        Pointer::IgnoreTapsOnUnread();
        Pointer::IgnoreSecondTap();
    };
    constexpr auto opensTwo = [] {
        Pointer::IgnoreTapsOnUnread();
        Pointer::IgnoreTapsOnUnread();
    };
    constexpr auto isPutAwayAndOpens = [] {
        Pointer::IgnoreSecondTap();
        Pointer::NotePutAway();
        Pointer::IgnoreTapsOnUnread();
    };
    const struct {
        void (*change)();
        double changedAfter, tappedAfter; ///< the first tap
        double heardAfter;                ///< the second
        Vector2 place;
        bool counts;
    } cases[] = {
        {opens, 0, 0.45, 0, {9, 9}, false},
        {opens, 0, 0.55, 0, {9, 9}, true},
        {opens, 0.3, 0.55, 0, {9, 9}, false},
        {opens, 5, 5.35, 0, {9, 9}, true},
        {opens, 0, 0.45, 0.1, {9, 9}, false},
        {opens, 0, 0.1, 0, {0, 100}, true},
        {closes, 0, 0.25, 0, {9, 9}, false},
        {closes, 0, 0.35, 0, {9, 9}, true},
        {closesAndOpens, 0, 0.45, 0, {9, 9}, false},
        {closesAndOpens, 0, 0.55, 0, {9, 9}, true},
        {closesAndOpens, 5, 5.35, 0, {9, 9}, true},
        {opensAndCloses, 0, 0.45, 0, {9, 9}, false},
        {isPutAwayAndOpens, 0, 0.25, 0, {9, 9}, false},
        {isPutAwayAndOpens, 0, 0.35, 0, {9, 9}, true},
        {opensTwo, 0, 0.45, 0, {9, 9}, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        const auto& [change, changedAfter, tappedAfter, heardAfter, place, counts] = each;
        Tap({0, 0});
        Engine::RunSeconds(changedAfter);
        change();
        Engine::RunSeconds(tappedAfter - changedAfter);
        const double tappedAt = Clock::UnscaledTime();
        Engine::RunSeconds(heardAfter);
        Diary();
        // Given the time of the touch, not of the frame that hears of it: touched at 0.45 and
        // heard at 0.55 is still too early to count.
        Pointer::Press(Pixels(place), tappedAt);
        Engine::Frame();
        Move({60, 9}); // it may slide
        Release();
        EXPECT_EQ(Diary().find("down") != std::string::npos, counts);
        // Long enough that the first tap of the next case is not taken for a second one of this
        // case.
        Engine::RunSeconds(2);
    }
    Tap({0, 0});
    Pointer::IgnoreTapsOnUnread();
    // A tap elsewhere counts and ends the waiting, so the next one counts as well, although it
    // follows at once.
    Tap({0, 100});
    Diary();
    Tap({0, 100});
    EXPECT_NE(Diary(), "") << "the finger has gone on to something else";
}

TEST_F(PointerTest, ATapThatIsOnItsWayIsIgnoredWhateverClockTheFingerGoesBy) {
    Touchable("screen", canvas, {0, 0}, {720, 1280})->Add<TouchListener>();
    // The finger's times may be 100 seconds off the game's clock either way. Comparing the two
    // directly would ignore taps for far too long or not at all.
    for (const double ahead : {-100, 0, 100}) {
        const auto counts = [&] {
            Diary();
            Pointer::Press(Pixels({0, 0}), Clock::UnscaledTime() + ahead);
            Engine::Frame();
            Pointer::Release(Clock::UnscaledTime() + ahead);
            Engine::Frame();
            return Diary() != "";
        };
        Engine::RunSeconds(1);
        Pointer::IgnoreTapsOnTheirWay();
        // 0.2 seconds after the call a tap is still ignored; after 0.4 it counts.
        Engine::RunSeconds(0.2);
        EXPECT_FALSE(counts()) << ahead;
        Engine::RunSeconds(0.2);
        EXPECT_TRUE(counts()) << ahead;
    }
}

TEST_F(PointerTest, ACollidersPressIsLostWhenTheInterfaceComesOverIt) {
    Object* field = Object::New("field");
    field->Add<BoxCollider2D>()->size = {4, 4};
    field->Add<Board>();
    Press({0, 0});
    // Comes up over the held collider, so lifting the finger gives "lost" in place of "release". A
    // cancelled press ends the same way.
    Object* window = Touchable("window", canvas, {0, 0}, {300, 300});
    Release();
    EXPECT_EQ(Diary(), "press lost ");
    window->SetActive(false);
    Press({0, 0});
    Pointer::Cancel();
    Release();
    EXPECT_EQ(Diary(), "press lost ");
}
