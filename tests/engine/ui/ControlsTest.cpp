/*
 * Drives scroll views, lists, panels, input fields, sliders and text groups with simulated
 * fingers, keys and frames, and checks where things end up and what is told to listeners. The
 * fixture sets up a view 300 high with content 1000 high, so scrolling runs from 0 at the top to
 * 700 at the bottom, while a scroll position counts the other way, from 1 down to 0. Input takes
 * effect over frames, so the tests run some before they look. Listeners hold references to the
 * tests' own variables.
 */
#include "InterfaceTest.h"
#include "engine/time/Clock.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/ScrollSnap.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

#include <ctime>

namespace {
// Names a cell after its index, so the names of the rows tell which items are shown, and counts
// how often a cell was filled.
class Numbers : public Component, public RowSource {
    COMPONENT(Numbers, Component)
public:
    int count = 10000;
    int filled = 0;
    int GetItemCount() override { return count; }
    void SetCell(Object* cell, int index) override {
        cell->SetName(std::to_string(index));
        ++filled;
    }
};
COMPONENT_FIELDS(Numbers);

// Shared by all Risers and not reset by the fixture, so a test sets it to 0 before it counts.
int awake = 0;
class Riser : public Component {
    COMPONENT(Riser, Component)
public:
    void OnStart() override { ++awake; }
};
COMPONENT_FIELDS(Riser);

class ControlsTest : public InterfaceTest {
protected:
    ControlsTest() {
        view = Touchable("view", canvas, {0, 0}, {400, 300});
        scroll = view->Add<ScrollRect>();
        content = Box("content", view, {0, 0}, {400, 1000});
        // Hung by its top edge from the top of the view: the anchored y is then how far the
        // content has been scrolled up.
        content->SetLayout(
            {.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .sizeOffset = {400, 1000}});
        scroll->SetContent(content);
    }
    float Place() const { return content->AnchoredPosition().y; }

    Object* view = nullptr;
    ScrollRect* scroll = nullptr;
    Object* content = nullptr;
};
} // namespace

TEST_F(ControlsTest, ContentFollowsTheFingerSwingsOutAndComesBackFromTheEdges) {
    Press({0, 0});
    Move({0, 60});
    EXPECT_FLOAT_EQ(Place(), 0) << "the threshold's way is not jumped over";
    // The first 60 went into passing the threshold, so the content follows from there: 120 - 60 =
    // 60.
    Move({0, 120});
    EXPECT_FLOAT_EQ(Place(), 60);
    Release();
    EXPECT_GT(scroll->Velocity().y, 100);
    // Long enough for the swing to die out entirely: the speed must be exactly zero.
    Engine::RunSeconds(6);
    EXPECT_GT(Place(), 70);
    EXPECT_EQ(scroll->Velocity(), Vector2());

    scroll->SetPosition({0, 0});
    EXPECT_FLOAT_EQ(Place(), 700);
    Press({0, 0});
    Move({0, 20});
    // 100 further than the place where the drag began. Without resistance the content would be at
    // 800; it may pass 710 but not 780.
    Move({0, 120});
    EXPECT_GT(Place(), 710);
    EXPECT_LT(Place(), 780) << "beyond the edge it gives way only a little";
    for (int i = 0; i < 60; ++i) Move({0, 120}); // a rest before the release: no swing
    Release();
    Engine::RunSeconds(1);
    EXPECT_NEAR(Place(), 700, 0.1f);

    // With the axis switched off, the same kind of drag must leave the content where it is.
    scroll->vertical = false;
    Press({0, 0});
    Move({0, 100});
    Move({0, 200});
    EXPECT_NEAR(Place(), 700, 0.1f);
}

TEST_F(ControlsTest, FasterFlicksCarryFartherHoweverSlowTheFramesAre) {
    const auto flick = [&](float way, int milliseconds, int frameMilliseconds) {
        scroll->SetPosition({0, 1});
        Engine::RunSeconds(0.2);
        const double begin = Clock::UnscaledTime();
        Pointer::Press(Pixels({0, -100}), begin);
        // The finger reports every 8 milliseconds with its own time, while frames come more
        // rarely. With frames of 64 the flick of 48 is over before any frame has run, so its speed
        // can only come from the times given with the moves.
        for (int passed = 8; passed <= milliseconds; passed += 8) {
            const float share = static_cast<float>(passed) / static_cast<float>(milliseconds);
            Pointer::Move(Pixels({0, -100 + way * share}), begin + passed / 1000.0);
            if (passed % frameMilliseconds < 8) Engine::Frame();
        }
        Pointer::Release(begin + milliseconds / 1000.0);
        Engine::RunSeconds(3);
        return Place();
    };
    for (const int frame : {16, 32, 64}) {
        // The same way of 150 in 400, 160 and 48 milliseconds, so the finger goes at about 375,
        // 940 and 3100 units a second. Each must carry at least 100 farther than the slower one.
        const float slow = flick(150, 400, frame), quick = flick(150, 160, frame),
                    hasty = flick(150, 48, frame);
        EXPECT_GT(slow, 150) << frame;
        EXPECT_GT(quick, slow + 100) << frame;
        EXPECT_GT(hasty, quick + 100) << frame;
    }
}

TEST_F(ControlsTest, APressOnAMovingListStopsItAndIsNoClick) {
    auto* row = Touchable("row", content, {0, 0}, {400, 1000})->Add<Button>();
    // A child of the view and not of the content, so it stays put while the rows move under the
    // finger.
    auto* beside = Touchable("beside", view, {0, -140}, {400, 20})->Add<Button>();
    int clicks = 0;
    for (Button* button : {row, beside}) button->OnClick(button, [&] { ++clicks; });
    const auto flick = [&] {
        Press({0, -100});
        Move({0, -50});
        Move({0, 0});
        Release();
        Engine::RunFrames(5);
    };
    flick();
    EXPECT_EQ(clicks, 0);
    // The list is still swinging from the flick. This press catches it, so it stands still under
    // the finger, and the release is not taken for a click on the row.
    Press({0, 0});
    const float caught = Place();
    Engine::RunSeconds(0.2);
    EXPECT_FLOAT_EQ(Place(), caught);
    Release();
    EXPECT_EQ(clicks, 0);
    // Now the list is at rest, so the same tap counts.
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    flick();
    Tap({0, -140});
    EXPECT_EQ(clicks, 2) << "a button beside the rows is meant all the same";
    // Here a tween moves the content and not a swing, and a tap on a row is no click then either.
    AnchoredMoveTween(content, {0, 500}, 1);
    Engine::RunFrames(3);
    Tap({0, 0});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ControlsTest, PagesInAListLeaveToItWhatGoesUpOrDown) {
    Object* pages = Touchable("pages", content, {0, 0}, {400, 1000});
    auto* inner = pages->Add<ScrollRect>();
    inner->horizontal = true;
    inner->vertical = false;
    Object* strip = Box("strip", pages, {0, 0}, {1200, 1000});
    inner->SetContent(strip);
    // Tells whether the strip and the list moved, in this order. It looks before the release, so
    // swinging and snapping back don't count, and then waits until both are at rest for the next
    // drag.
    const auto drag = [&](Vector2 way) {
        const Vector2 before = strip->AnchoredPosition();
        const float place = Place();
        Press({0, 0});
        Move(way / 2);
        Move(way);
        const std::pair moved{strip->AnchoredPosition() != before, Place() != place};
        Release();
        Engine::RunSeconds(4);
        return moved;
    };
    EXPECT_EQ(drag({20, 80}), std::pair(false, true));
    EXPECT_EQ(drag({-80, 20}), std::pair(true, false));
    // With the inner view off, the list also takes a drag that goes more sideways than up.
    inner->Owner()->SetActive(false);
    EXPECT_EQ(drag({20, 80}), std::pair(false, true));
    EXPECT_EQ(drag({80, 60}), std::pair(false, true)) << "nobody else wants it";
}

TEST_F(ControlsTest, MovesByCodeAreToldBeforeDrawing) {
    // Lets what is told about the first layout pass before anybody listens.
    Engine::RunFrames(2);
    std::vector<float> told;
    scroll->Changed.Add(scroll, [&](Vector2 share) { told.push_back(share.y); });
    Engine::RunFrames(3);
    EXPECT_TRUE(told.empty());
    content->SetAnchoredPosition({0, 350});
    Engine::RunFrames(3);
    // The content stays at 350, but there are now 1400 to scroll instead of 700. The share goes
    // from 1 - 350 / 700 = 0.5 to 1 - 350 / 1400 = 0.75, and each change is told once, though
    // three frames follow it.
    content->SetHeight(1700);
    Engine::RunFrames(3);
    EXPECT_EQ(told, (std::vector{0.5f, 0.75f}));
}

TEST_F(ControlsTest, AListKeepsItsPlaceWhileItsWindowPopsUp) {
    int told = 0;
    scroll->Changed.Add(scroll, [&](Vector2) { ++told; });
    // A window that pops up starts at scale 0. The position set meanwhile must be kept and told
    // once, when there is something to see.
    canvas->SetScale(0);
    scroll->SetPosition({0, 0.5f});
    Engine::RunFrames(2);
    EXPECT_EQ(told, 0);
    canvas->SetScale(1);
    Engine::RunFrames(2);
    EXPECT_FLOAT_EQ(Place(), 350);
    EXPECT_EQ(told, 1);
}

TEST_F(ControlsTest, TenThousandRowsNeedAHandfulOfObjects) {
    Object* row = Box("row", content, {0, 0}, {400, 50});
    auto* numbers = view->Add<Numbers>();
    auto* list = view->Add<RecyclingList>();
    list->spacing = 10;
    list->SetSource(numbers);
    view->SetActive(false);
    // The view is off and no row is set yet, so there is nothing to build and Reload says so.
    EXPECT_FALSE(list->Reload());
    view->SetActive(true);
    const auto names = [&] {
        std::string all;
        for (const Object* one : list->Rows()) all += one->Name() + " ";
        return all;
    };
    list->SetRow(row);
    ASSERT_TRUE(list->Reload());
    // Rows of 50 with a gap of 10 begin every 60. Row 4 begins at 240, row 5 would begin at 300,
    // just below the view.
    EXPECT_EQ(names(), "0 1 2 3 4 ");
    EXPECT_FLOAT_EQ(content->Size().y, 10000 * 60 - 10);
    Engine::Frame();
    // Steps of 25 are smaller than a row, so none is skipped. The last place is 5975, where the
    // view reaches to 6275: from row 99, which ends at 5990, to row 104, which begins at 6240.
    for (float place = 0; place < 6000; place += 25) {
        content->SetAnchoredPosition({0, place});
        Engine::Frame();
    }
    EXPECT_EQ(names(), "99 100 101 102 103 104 ");
    EXPECT_LE(content->ChildCount(), 8u);
    // Rows 0 to 104 have each come into view once, which makes 105. Filling them again on every
    // step would give far more.
    EXPECT_EQ(numbers->filled, 105) << "a row is filled once while it is seen";
    EXPECT_EQ(list->LaidOutCount(), 105);

    scroll->SetPosition({0, 0});
    Engine::Frame();
    EXPECT_EQ(list->Rows().back()->Name(), "9999");
    // The list notices the new count by itself within two frames.
    numbers->count = 10001;
    Engine::RunFrames(2);
    EXPECT_FLOAT_EQ(content->Size().y, 10001 * 60 - 10);
    // With fewer items than rows on the screen the surplus ones must go.
    numbers->count = 2;
    list->Reload();
    EXPECT_EQ(names(), "0 1 ");
}

TEST_F(ControlsTest, RowsThatComeIntoViewStartBeforeTheyAreDrawn) {
    Object* row = Box("row", content, {0, 0}, {400, 100});
    row->Add<Riser>();
    auto* list = view->Add<RecyclingList>();
    list->SetSource(view->Add<Numbers>());
    list->SetRow(row);
    list->Reload();
    Engine::Frame();
    // The first rows have started by now; from here on only the new one counts.
    awake = 0;
    content->SetAnchoredPosition({0, 50}); // a fourth row for the three that were enough
    Engine::Frame();
    EXPECT_EQ(awake, 1);
}

TEST_F(ControlsTest, PanelsSnapToTheNearestOrFlickToTheNext) {
    scroll->horizontal = true;
    scroll->vertical = false;
    content->SetLayout(
        {.anchorMin = {0, 0.5f}, .anchorMax = {0, 0.5f}, .pivot = {0, 0.5f}, .sizeOffset = {0, 300}});
    auto* snap = view->Add<ScrollSnap>();
    Object* panel = Touchable("panel", nullptr, {0, 0}, {400, 300});
    for (int i = 0; i < 3; ++i) snap->AddToBack(panel);
    Engine::Frame();
    const auto swipe = [&](float from, float to, int frames) {
        Press({from, 0});
        // Spreads the way evenly over the moves, so more of them make a slower swipe.
        for (int i = 1; i <= frames; ++i) Move({from + (to - from) * static_cast<float>(i) / frames, 0});
        Release();
        Engine::RunSeconds(1);
        return snap->CurrentPanel();
    };
    // 250 is more than half a panel of 400, so even a slow swipe goes on to the next one.
    EXPECT_EQ(swipe(100, -150, 100), 1);
    EXPECT_NEAR(content->AnchoredPosition().x, -400, 0.01f);
    EXPECT_EQ(swipe(0, -100, 100), 1) << "too short and too slow";
    // The same 100 as before, but in 3 moves instead of 100: the speed decides.
    EXPECT_EQ(swipe(0, -100, 3), 2);
    // The last panel is the current one. When it goes, the one before it takes its place.
    snap->RemoveFromBack();
    EXPECT_EQ(snap->CurrentPanel(), 1);
    EXPECT_EQ(snap->PanelCount(), 2);
}

TEST_F(ControlsTest, AnInputFieldTakesWhatIsTyped) {
    Object* box = Touchable("name", canvas, {0, -400}, {300, 50});
    auto* text = Box("text", box, {0, 0}, {300, 50})->Add<Text>();
    auto* field = box->Add<InputField>();
    field->SetParts(text, nullptr);
    field->SetLimit(6);
    std::string diary;
    field->Submitted.Add(field, [&](const std::string& value) { diary += "submitted:" + value + " "; });
    field->EditEnded.Add(field, [&](const std::string& value) { diary += "ended:" + value + " "; });
    // Typed text goes first and the keys after it, all within one frame.
    const auto type = [](std::string_view typed, std::initializer_list<Key> keys = {}) {
        Keyboard::Type(typed);
        for (const Key key : keys) Keyboard::Press(key);
        Engine::Frame();
    };
    // No field is selected yet, so this must not turn up later.
    type("unheard");
    Tap({0, -400});
    // Seven letters for a limit of six. Letters are counted and not bytes, as the Cyrillic ones
    // take two each, and "<" is kept as it was typed.
    type("Лиsа<b>");
    EXPECT_EQ(field->Get(), "Лиsа<b") << "six letters and no more";
    // Two Backspaces leave "Лиsа". Left puts the caret before the last letter, the next Backspace
    // takes the "s", and the right letter is typed in its place.
    type("", {Key::Backspace});
    type("", {Key::Backspace});
    type("", {Key::Left});
    type("", {Key::Backspace});
    type("с");
    EXPECT_EQ(text->Get(), "Лиса");
    type("", {Key::Enter});
    // Enter has ended the editing, so this goes nowhere.
    type("x");
    EXPECT_EQ(diary, "submitted:Лиса ended:Лиса ");
    field->Select();
    // A tap elsewhere ends the editing too, but submits nothing.
    Tap({0, 500});
    EXPECT_FALSE(field->Selected());
    EXPECT_EQ(diary, "submitted:Лиса ended:Лиса ended:Лиса ");

    field->MarkAll();
    type("Robin");
    EXPECT_EQ(field->Get(), "Robin") << "what is marked leaves its room to what is typed";
    type("", {Key::MarkAll});
    // End drops the mark and puts the caret behind the text, so the "s" is added instead of
    // replacing the name.
    type("", {Key::End});
    type("s");
    EXPECT_EQ(field->Get(), "Robins");
    type("", {Key::MarkAll});
    type("", {Key::Backspace});
    EXPECT_EQ(field->Get(), "");
    field->Deselect(); // while the diary is there
}

TEST_F(ControlsTest, AnInputFieldMovesAndErasesBySigns) {
    Object* box = Touchable("name", canvas, {0, -400}, {300, 50});
    auto* text = Box("text", box, {0, 0}, {300, 50})->Add<Text>();
    auto* field = box->Add<InputField>();
    field->SetParts(text, nullptr);
    // The other way round than in the test before: the keys go first, a frame for each, and then
    // the text.
    const auto type = [](std::string_view typed, std::initializer_list<Key> keys = {}) {
        for (const Key key : keys) {
            Keyboard::Press(key);
            Engine::Frame();
        }
        Keyboard::Type(typed);
        Engine::Frame();
    };
    field->Select();
    // Three signs: a letter, a family of several letters joined into one, and a flag made of two.
    type("a👨‍👩‍👧🇩🇪");
    // Left passes the whole flag. Stopping between its two halves would put the "b" inside it.
    type("b", {Key::Left});
    EXPECT_EQ(field->Get(), "a👨‍👩‍👧b🇩🇪");
    // The first takes the "b", the second the whole family with its joiners.
    type("", {Key::Backspace, Key::Backspace});
    EXPECT_EQ(field->Get(), "a🇩🇪");

    field->Set("דנה");
    type("ו", {Key::Right}); // back, towards the text's beginning
    EXPECT_EQ(field->Get(), "דנוה");
    const Rect ink = text->Letters().Bounds();
    const auto tapAt = [&](float x) { Tap(Vector2{x, -400}); };
    // Just inside the right edge of the ink, where a Hebrew text begins, so the next letter goes
    // before all others.
    tapAt(ink.Right() - 1);
    type("א");
    EXPECT_EQ(field->Get(), "אדנוה") << "it begins on the right";
}

/// As a slow frame brings them.
TEST_F(ControlsTest, KeysOfOneFrameCountInTheirOrder) {
    Object* box = Touchable("name", canvas, {0, -400}, {300, 50});
    auto* field = box->Add<InputField>();
    field->SetParts(Box("text", box, {0, 0}, {300, 50})->Add<Text>(), nullptr);
    std::string sent;
    field->Submitted.Add(field, [&](const std::string& value) { sent += value + "."; });
    using enum Key;
    // What is pressed, what the field then holds and what was submitted. In the second row two
    // Lefts put the caret behind the "t", Delete takes the "e", "o" makes it "toa", and End with
    // "m" gives "toam". A composition is replaced by the next one or by the text that follows it,
    // and an empty one takes it back.
    const struct {
        std::vector<KeyStroke> strokes;
        std::string value, sent;
    } rows[] = {
        {{"a", "x", Backspace, "b"}, "ab", ""},
        {{"tea", Left, Left, Delete, "o", End, "m"}, "toam", ""},
        {{"one", Enter, "two"}, "one", "one."},
        {{"one", MarkAll, Copy, End, Paste, Paste}, "oneoneone", ""},
        {{"one", MarkAll, Cut, "two ", Paste}, "two one", ""},
        {{"o\xFFn\te\xC3"}, "one", ""}, // another program's clipboard may hold anything
        {{"me", Home, Composition{"にほ", 2}, Composition{"日本", 2}, "日本"}, "日本me", ""},
        {{"me", Composition{"にほ", 2}, Composition{}}, "me", ""},
        {{"me", Composition{"にほ", 2}, Enter},
         "meにほ",
         "me."}, // what an input method doesn't keep for itself
    };
    for (const auto& row : rows) {
        field->Set("");
        field->Select();
        sent.clear();
        // All strokes are handed over before a frame runs, so keys and texts have to be kept in
        // one common order.
        for (const KeyStroke& stroke : row.strokes)
            if (const auto* key = std::get_if<Key>(&stroke))
                Keyboard::Press(*key);
            else if (const auto* composition = std::get_if<Composition>(&stroke))
                Keyboard::Compose(composition->text, composition->caret);
            else
                Keyboard::Type(std::get<std::string>(stroke));
        Engine::RunFrames(3);
        EXPECT_EQ(field->Get(), row.value);
        EXPECT_EQ(sent, row.sent);
    }
}

TEST_F(ControlsTest, OnlyKeysForWritingRepeatThemselves) {
    int backs = 0, erased = 0;
    for (int i = 0; i < 10; ++i) {
        // Held down again without a release, as a system reports a key that repeats. Backspace
        // counts as pressed anew each time, Back just once.
        Keyboard::Hold(Key::Back, true);
        Keyboard::Hold(Key::Backspace, true);
        // A press is seen in one frame only: the second must add nothing, or there would be 20.
        for (int frame = 0; frame < 2; ++frame) {
            Engine::Frame();
            backs += Keyboard::Pressed(Key::Back);
            erased += Keyboard::Pressed(Key::Backspace);
        }
    }
    EXPECT_EQ(backs, 1);
    EXPECT_EQ(erased, 10);
    Keyboard::Hold(Key::Back, false);
    Keyboard::Hold(Key::Back, true);
    Engine::Frame();
    EXPECT_TRUE(Keyboard::Pressed(Key::Back));
}

TEST_F(ControlsTest, WhatIsBeingComposedIsSeenAndStaysWhenTheFieldIsLeft) {
    Object* box = Touchable("name", canvas, {0, -400}, {300, 50});
    auto* text = Box("text", box, {0, 0}, {300, 50})->Add<Text>();
    auto* field = box->Add<InputField>();
    field->SetParts(text, nullptr);
    field->Set("ab");
    field->Select();
    Keyboard::Press(Key::Left);
    // Goes in at the caret, between "a" and "b". It is shown there, but it is not part of the
    // value yet.
    Keyboard::Compose("にほん", 3);
    Engine::Frame();
    EXPECT_EQ(text->Get(), "aにほんb");
    EXPECT_EQ(field->Get(), "ab");
    // Leaving the field makes the composed text part of the value.
    Tap({0, 500});
    EXPECT_EQ(field->Get(), "aにほんb");
    EXPECT_TRUE(Keyboard::TakeEndOfComposition()) << "the input method would go on with it elsewhere";
}

/// Others may have written it, without any limit.
TEST_F(ControlsTest, AnEndlessLineShowsThePieceWithTheCaretAtOnce) {
    Object* box = Touchable("name", canvas, {0, -400}, {300, 50});
    auto* text = Box("text", box, {0, 0}, {300, 50})->Add<Text>();
    TextStyle style = text->Style();
    style.wrap = false;
    text->SetStyle(style);
    auto* field = box->Add<InputField>();
    field->SetParts(text, nullptr);
    field->Set("Begin" + std::string(10'000, 'm') + "end");
    const auto after = [&](std::initializer_list<Key> keys) {
        for (const Key key : keys) {
            Keyboard::Press(key);
            Engine::Frame();
        }
        return text->Get();
    };
    // Processor time for the whole test. The limit is generous and is there to catch work that
    // grows with all ten thousand letters at every key.
    const std::clock_t begin = std::clock();
    EXPECT_TRUE(text->Get().starts_with("Beginm"));
    // The caret goes to the end of the text, so the piece shown moves there from the beginning.
    field->Select();
    const std::string tail = text->Get();
    EXPECT_TRUE(tail.ends_with("mmend"));
    EXPECT_LT(tail.size(), 100);
    // The piece must not shift while the caret moves within it.
    EXPECT_EQ(after({Key::Left, Key::Left}), tail) << "the caret is still in sight";
    EXPECT_TRUE(after({Key::Home}).starts_with("Beginm"));
    EXPECT_LT((std::clock() - begin) / CLOCKS_PER_SEC, 10);
}

TEST_F(ControlsTest, SlidersHoldTheirValueWithinTheLimits) {
    Object* bar = Touchable("bar", canvas, {0, -400}, {200, 20});
    auto* slider = bar->Add<DragSlider>();
    std::vector<float> told;
    slider->Changed.Add(slider, [&](float value) { told.push_back(value); });
    slider->SetLimits(10, 20);
    slider->SetValue(50);
    slider->SetValueSilently(12);
    Press({-50, -400});
    Move({0, -400});
    Move({500, 0});
    Release();
    // The limits lift the value to 10, and 50 is cut to 20. The silent 12 is not told. The bar is
    // 200 wide for a range of 10, so x = -50 gives 12.5 at the press already, the middle gives 15,
    // and beyond the right end it stays at 20.
    EXPECT_EQ(told, (std::vector<float>{10, 20, 12.5f, 15, 20}));
}

TEST_F(ControlsTest, TextsAskForTheRoomTheyNeed) {
    Object* bubble = Box("bubble", canvas, {0, 0}, {200, 10});
    // The text sets its height, the group passes it on and the fitter gives it to the bubble,
    // whose width stays at 200.
    bubble->Add<VerticalGroup>()->SetControls(true, true);
    bubble->Add<SizeFitter>()->Set(Fit::Unchanged, Fit::Preferred);
    auto* text = Box("text", bubble, {0, 0}, {0, 0})->Add<Text>();
    text->Set("Warm rolls");
    Engine::Frame();
    const float line = bubble->Size().y;
    // The bubble began with a height of 10, so this shows that it has grown to hold a line.
    EXPECT_GT(line, 20);
    text->Set("Warm rolls with butter, honey and a large cup of cocoa");
    Engine::Frame();
    // At this width the text takes about five lines; one more or less depends on where the words
    // break.
    EXPECT_NEAR(bubble->Size().y, line * 5, line);
    // Without wrapping the same text needs one line again, so the bubble must shrink as well as
    // grow.
    text->SetWrap(false);
    Engine::Frame();
    EXPECT_FLOAT_EQ(bubble->Size().y, line);
}
