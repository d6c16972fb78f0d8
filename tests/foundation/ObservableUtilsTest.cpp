/*
 * Tests helpers that call back on presses, taps, swipes, conditions and timers. The fixture builds
 * a canvas with one panel and plays pointer input frame by frame, and the tests count the calls or
 * collect what is passed. Each watch is tied to an owner or a panel, and input has to be followed
 * by a frame before its effect can be checked.
 */
#include "foundation/ObservableUtils.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "foundation/FoundationTest.h"
#include "foundation/GesturesController.h"

/// A canvas with a panel of 200 by 200 pixels in the middle of the screen.
class PointerWatchTest : public FoundationTest {
protected:
    PointerWatchTest() {
        Object* canvas = Object::NewRect("Canvas");
        canvas->Add<Canvas>();
        canvas->Add<EventSystem>();
        _panel = Object::NewRect("panel", canvas);
        _panel->SetSize({200, 200});
        _picture = _panel->Add<Image>();
        Engine::Frame();
    }
    // The press gets a frame of its own, so it is seen at its starting place before the pointer
    // moves. The move and the release then share one frame, and seconds is the time held in
    // between.
    static void Tap(Vector2 from, Vector2 to, float seconds = 0) {
        Pointer::Press(from);
        Engine::Frame();
        Engine::RunSeconds(seconds);
        Pointer::Move(to);
        Pointer::Release();
        Engine::Frame();
    }
    static void Tap(Vector2 place) { Tap(place, place); }

    // The panel covers 260 to 460 across and 540 to 740 up, so Inside is its centre and Outside is
    // well off it.
    static constexpr Vector2 Inside{360, 640}, Outside{20, 20};
    Ref<Object> _panel;
    Image* _picture = nullptr;
    Keep<Counted> _owner = Make<Owner>();
    int _calls = 0;
    ObservableUtils::Action _count = [this] { ++_calls; };

private:
    struct Owner : Counted {};
};

TEST_F(PointerWatchTest, PressesOutsideAPanelAreHeard) {
    ObservableUtils::DoWhenClickedOutside(_panel, _owner, _count);
    Tap(Inside);
    EXPECT_EQ(_calls, 0);
    // The press itself is heard, before any release, and holding it for five frames still counts
    // once.
    Pointer::Press(Outside);
    Engine::RunFrames(5);
    EXPECT_EQ(_calls, 1);
    Pointer::Release();
    Engine::Frame();
    // The watch ends with its panel, even though _owner lives on.
    _panel->DestroyNow();
    Tap(Outside);
    EXPECT_EQ(_calls, 1);
}

TEST_F(PointerWatchTest, TheReleaseThatOpenedAPanelDoesNotCloseIt) {
    ObservableUtils::DoWhenMouseUpOutsideSkipOne(_panel, _owner, _count);
    // The first release outside is swallowed and the second one counts.
    Tap(Outside);
    EXPECT_EQ(_calls, 0);
    Tap(Outside);
    EXPECT_EQ(_calls, 1);
}

TEST_F(PointerWatchTest, OnlyShortMovesAreClicks) {
    std::vector<float> distances;
    ObservableUtils::DoWhenMouseClickOutsideOfRectOrNotOverUI(_panel, _owner,
                                                              [&](float d) { distances.push_back(d); });
    Tap(Inside);
    // A move of 10 pixels is a drag and goes unreported; one of 3 is a click, and its length is
    // passed on.
    Tap(Outside, Outside + Vector2{10, 0});
    Tap(Outside, Outside + Vector2{3, 0});
    EXPECT_EQ(distances, std::vector<float>{3});
}

TEST_F(PointerWatchTest, TapsAreQuickAndClicksEndWhereTheyBegan) {
    // A tap is judged by time alone: 0.2 seconds is within the limit of 0.3 even though the
    // release is off the picture, and 0.5 is too long even on it.
    ObservableUtils::OnTapAsObservable(_picture, _owner, _count, 0.3f);
    Tap(Inside, Outside, 0.2f);
    EXPECT_EQ(_calls, 1);
    Tap(Inside, Inside, 0.5f);
    EXPECT_EQ(_calls, 1);

    int clicks = 0;
    // A click is the reverse: the time held does not matter, but the release must be on the
    // picture.
    ObservableUtils::OnClickAsObservable(_picture, _owner, [&] { ++clicks; });
    Tap(Inside, Outside);
    Tap(Inside, Inside, 0.5f);
    EXPECT_EQ(clicks, 1);
}

TEST_F(PointerWatchTest, SwipesAreNamedAfterWhatTheyBringIntoView) {
    const auto gestures = Make<GesturesController>(50.f, true, false);
    std::vector<GestureEvent> moves, ends;
    gestures->OnSwipe.Add(gestures, [&](const GestureEvent& e) { moves.push_back(e); });
    gestures->OnSwipeEnded.Add(gestures, [&](const GestureEvent& e) { ends.push_back(e); });
    // 40 pixels stay under the threshold of 50. The vertical move below is long enough, but this
    // controller does not report that direction.
    Tap({300, 200}, {260, 205});
    Tap({300, 200}, {300, 400});
    EXPECT_TRUE(ends.empty());

    Pointer::Press({300, 200});
    Engine::Frame();
    Pointer::Move({240, 205});
    Engine::Frame();
    ASSERT_EQ(moves.size(), 1u);
    // The pointer went left by 60, which brings in what lies to the right.
    EXPECT_EQ(moves[0].Direction, SwipeDirection::Right);
    EXPECT_EQ(moves[0].Distance, 60);
    Pointer::Move({310, 200}); // back within the threshold, and still a swipe
    Pointer::Release();
    Engine::Frame();
    ASSERT_EQ(ends.size(), 1u);
    // The end is measured anew from the press: 310 - 300 is 10 to the right, hence Left.
    EXPECT_EQ(ends[0].Direction, SwipeDirection::Left);
    EXPECT_EQ(ends[0].AbsDistance(), 10);
    gestures->Dispose();
    Tap({300, 200}, {100, 200});
    EXPECT_EQ(ends.size(), 1u);
}

TEST_F(PointerWatchTest, ConditionsAreAskedUntilTheyHold) {
    int asked = 0;
    std::string got;
    ObservableUtils::TryGetEachFrame(
        _owner,
        [&]() -> std::optional<std::string> { return ++asked == 3 ? std::optional("three") : std::nullopt; },
        [&](const std::string& value) { got += value; });
    // The first question waits for the next frame. The third answer holds, so the remaining frames
    // ask nothing.
    EXPECT_EQ(asked, 0);
    Engine::RunFrames(5);
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(got, "three");
}

TEST_F(PointerWatchTest, GameTimersEndOnce) {
    Clock::HoldUtc(1000);
    std::string seen;
    const auto timer = [&] { seen += 't'; };
    const auto done = [&] { seen += 'd'; };
    ObservableUtils::SetupGameTimer(_panel, 1000, timer, done);
    // The end is already reached, so both callbacks run within the call.
    EXPECT_EQ(seen, "td");
    seen.clear();
    ObservableUtils::SetupGameTimer(_panel, 1002, timer, done);
    for (int second = 1001; second < 1005; ++second) {
        Clock::HoldUtc(second);
        GameTime::MarkNotActual();
        Engine::RunSeconds(1);
    }
    // One t at setup and one each at 1001 and 1002, where d follows; 1003 and 1004 add nothing.
    EXPECT_EQ(seen, "tttd");
}
