/*
 * Checks the smaller building blocks of the interface: lists and scrolling, pictures, bars, tabs,
 * floating texts, effects and scaling. Box places a rectangle of a given size and List builds a
 * scrolling row or column from such boxes, so positions in a test can be worked out by hand from
 * item and window size. Layout, scrolling and animations take effect as the engine runs, which is
 * why tests run frames or seconds before many of their checks.
 */
#include "WindowsTest.h"

#include "engine/core/LogRecorder.h"
#include "engine/device/Screen.h"
#include "engine/draw/Bitmap.h"
#include "engine/net/LocalServer.h"
#include "engine/ui/BoxCollider2D.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/ScrollSnap.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/AssetsManager.h"
#include "foundation/WarpText.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/buttons/SettingsToggler.h"
#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/framework/controls/effects/RollEffects.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/layout/ImageAnchorsScaler.h"
#include "ui/framework/controls/layout/RectScalers.h"
#include "ui/framework/controls/layout/RendererExtensions.h"
#include "ui/framework/controls/layout/ScreenScalers.h"
#include "ui/framework/controls/lists/BehindRows.h"
#include "ui/framework/controls/scrolling/ScrollRectController.h"
#include "ui/framework/controls/scrolling/ScrollViewAdvanced.h"
#include "ui/framework/controls/scrolling/VisibilityController.h"
#include "ui/framework/controls/texts/FloatingText.h"
#include "ui/framework/controls/texts/TimerTitlePanel.h"
#include "ui/windows/events/common/StickyScrollController.h"

namespace {
class GameControlsTest : public WindowsTest {
protected:
    Object* Box(const char* name, Object* parent, Vector2 size, Vector2 place = {}) {
        Object* box = Object::NewRect(name, parent);
        box->SetSize(size);
        box->SetAnchoredPosition(place);
        return box;
    }
    /// A row or column of equal items in a window that is smaller than they are.
    ScrollRect* List(int items, float item, float window, bool upright) {
        Object* view = Box("View", canvas, {window, window});
        view->Add<Image>();
        Object* content = Box("Content", view, {item, item});
        if (upright) {
            // Hung from its top edge, the content grows downwards and its anchored y is how far
            // the list is scrolled: at 60 the first 60 units are out of view.
            content->SetAnchors({0.5f, 1}, {0.5f, 1});
            content->SetPivot({0.5f, 1});
            content->Add<VerticalGroup>();
        } else {
            content->SetAnchors({0, 0.5f}, {0, 0.5f});
            content->SetPivot({0, 0.5f});
            content->Add<HorizontalGroup>();
        }
        content->SetAnchoredPosition({});
        // Grows along the scrolling direction alone: 20 items of 100 make 2000, while the other
        // side keeps one item's size.
        content->Add<SizeFitter>()->Set(upright ? Fit::Unchanged : Fit::Preferred,
                                        upright ? Fit::Preferred : Fit::Unchanged);
        for (int i = 0; i < items; ++i) Box("Item", content, {item, item});
        auto* scroll = view->Add<ScrollRect>();
        scroll->SetContent(content);
        scroll->horizontal = !upright;
        scroll->vertical = upright;
        return scroll;
    }
};
} // namespace

// --- Lists ---

TEST_F(GameControlsTest, WhatStandsBehindAListShowsNoScrapsBetweenItsRows) {
    const ScrollRect* list = List(0, 100, 500, true);
    // A child of the window and not of the content, so it does not scroll with the rows. It spans
    // -250 to -50, and the rows start at 250.
    Object* scene = Box("Scene", list->Owner(), {100, 200}, {0, -150}); // at the list's foot
    const auto* group = scene->Add<CanvasGroup>();
    scene->Add<BehindRows>()->rows = list->Content();
    std::vector<float> seen;
    // After four rows of 100 their foot is at -150 and 100 of the scene's 200 are free: half, so
    // it shows. The row of 30 leaves 70, about a third, and the scene goes; the last row fills the
    // window.
    for (const float height : {100, 100, 100, 100, 30, 70}) {
        Box("Item", list->Content(), {100, height});
        Engine::RunSeconds(0.5);
        seen.push_back(group->alpha);
    }
    EXPECT_THAT(seen, testing::ElementsAre(1, 1, 1, 1, 0, 0)) << "half of it, but no third, not even faintly";

    // Back to 400 of rows, so half the scene is free again; three frames are too few for the fade
    // to end.
    list->Content()->Child(0)->DestroyNow();
    Engine::RunFrames(3);
    EXPECT_THAT(group->alpha, testing::AllOf(testing::Gt(0), testing::Lt(1))) << "it fades in";
}

TEST_F(GameControlsTest, WhatHasNoRoomBehindAListDoesNotFlashUpInItsFirstFrame) {
    const ScrollRect* list = List(5, 100, 500, true);
    Object* scene = Box("Scene", list->Owner(), {100, 200}, {0, -150});
    const auto* group = scene->Add<CanvasGroup>();
    scene->Add<BehindRows>()->rows = list->Content();
    // Five rows fill the window, and a single frame must do: a fade from 1 would still show here.
    Engine::Frame();
    EXPECT_EQ(group->alpha, 0);
}

// --- Pictures ---

TEST_F(GameControlsTest, TheNewestPictureWins) {
    AssetsManager::Create();
    const std::string photo = Bitmap(2, 2).EncodePng();
    LocalServer web([&](LocalServer::Client& client) {
        client.ReadRequest();
        client.Write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " +
                     std::to_string(photo.size()) + "\r\n\r\n" + photo);
    });
    auto* image = Box("Image", canvas, {10, 10})->Add<Image>();
    // The image is clear while the web answers. The packaged picture set meanwhile must survive
    // the late answer, whose promise resolves all the same.
    const Promise<> late = IconPlacer::LoadTexture(image, web.Address("/late.png"));
    EXPECT_EQ(image->color.a, 0);
    IconPlacer::LoadFromAssets(image, "img/icons/Star");
    EXPECT_EQ(image->color.a, 1) << "a packaged picture is there without an empty frame";
    EXPECT_TRUE(PollUntil([&] { return late.IsResolved(); }));
    EXPECT_TRUE(image->GetPicture() == Picture::Load("icons/Star"));
}

TEST_F(GameControlsTest, AMissingPictureLeavesTheOldOneOrNothing) {
    const auto log = ::Make<LogRecorder>();
    auto* image = Box("Image", canvas, {10, 10})->Add<Image>();
    image->SetPicture(Picture::Load("icons/Star"));
    // Hiding comes first, so the second round also shows that the alpha returns to 1. The old
    // picture stays set both times, and the two failures log two warnings.
    for (const bool hide : {true, false}) {
        IconPlacer::LoadFromAssets(image, "img/icons/none", true, hide);
        EXPECT_EQ(image->color.a, hide ? 0 : 1);
        EXPECT_TRUE(image->GetPicture());
    }
    EXPECT_EQ(log->Count(LogKind::Warning), 2);
}

TEST_F(GameControlsTest, OnlyWebAddressesAreAskedForFaces) {
    // No address, a bare name and two schemes that are not the web's: each shows the packaged
    // default at once.
    for (const char* address : {"", "face.png", "file:///etc/passwd", "ftp://host/a.png"}) {
        auto* image = Box("Image", canvas, {10, 10})->Add<Image>();
        IconPlacer::LoadAvatar(image, address);
        EXPECT_EQ(image->GetPicture().Path(), "profile/ava_default") << address;
        EXPECT_EQ(image->color.a, 1);
    }
}

// --- Sliders, switches, tabs ---

TEST_F(GameControlsTest, ABarGlidesToItsValue) {
    Object* object = Box("Bar", canvas, {100, 10});
    auto* slider = object->Add<Slider>();
    auto* bar = object->Add<TweenSliderFloat>();
    // The second argument chooses between gliding, false, and jumping, true.
    bar->Set(0.5f, false);
    const Promise<> first = bar->TweenPromise();
    EXPECT_TRUE(bar->IsMoving);
    Engine::RunSeconds(0.2);
    const float shown = slider->Value();
    EXPECT_GT(shown, 0);
    EXPECT_LT(shown, 0.5f);
    bar->Set(0.8f, false);
    // A new target resolves the promise of the old glide though 0.5 was never reached, so whoever
    // waited on it goes on.
    EXPECT_TRUE(first.IsResolved());
    EXPECT_EQ(slider->Value(), shown) << "goes on from where it is";
    Engine::RunSeconds(1.1);
    EXPECT_EQ(slider->Value(), 0.8f);
    EXPECT_TRUE(bar->TweenPromise().IsResolved());
    EXPECT_FALSE(bar->IsMoving);
    bar->Set(0.1f, false);
    // A jump also ends the glide to 0.1; otherwise the bar would move off within the next second.
    bar->Set(0.3f, true);
    EXPECT_EQ(slider->Value(), 0.3f);
    Engine::RunSeconds(1);
    EXPECT_EQ(slider->Value(), 0.3f);
}

TEST_F(GameControlsTest, ABarThatWasSetWhileHiddenGlidesThereWhenItIsShown) {
    Object* object = Box("Bar", canvas, {100, 10});
    object->SetActive(false);
    auto* slider = object->Add<Slider>();
    auto* bar = object->Add<TweenSliderFloat>();
    bar->Set(0.2f, true);
    // Nothing glides while hidden. The bar wakes at 0.2, where the jump left it, and sets off from
    // there.
    bar->Set(0.5f, false);
    object->SetActive(true);
    EXPECT_EQ(slider->Value(), 0.2f);
    Engine::RunSeconds(1.1);
    EXPECT_EQ(slider->Value(), 0.5f);
}

TEST_F(GameControlsTest, ASwitchTurnsOnThePress) {
    auto* toggler = Template("Kit/SettingRow").Make<SettingsToggler>(canvas);
    toggler->Init("Sound", true, [this](bool on) { story += on ? "on " : "off "; });
    TapOn(toggler->Owner());
    TapOn(toggler->Owner());
    // Three words for two taps: Init tells the starting value too.
    EXPECT_EQ(Story(), "on off on ");
    Engine::RunSeconds(0.3);
    EXPECT_EQ(toggler->Owner()->FirstBelow<Slider>()->Value(), 1);
}

TEST_F(GameControlsTest, OnePageIsShownAtATime) {
    struct Owner : Component {
        TabPages pages;
    };
    const auto owner = ::Make<Owner>();
    std::vector<Object*> shown;
    for (int i = 0; i < 3; ++i) {
        auto* button = Box("Tab", canvas, {50, 50}, {i * 100.f, 0});
        button->Add<Image>();
        shown.push_back(Box("Page", canvas, {1, 1}));
        owner->pages.Add(button->Add<BasicButton>(), shown.back());
    }
    // Two characters a tab: P for a page in view, L for a locked button. So --PL-- means that the
    // second of three tabs is chosen and its button locked.
    const auto active = [&] {
        std::string text;
        for (std::size_t i = 0; i < shown.size(); ++i)
            text += std::string(shown[i]->ActiveSelf() ? "P" : "-") +
                    (owner->pages.Tabs()[i].Button->Locked() ? "L" : "-");
        return text;
    };
    owner->pages.SetDefaultIndex(1);
    owner->pages.Init(owner);
    EXPECT_EQ(active(), "--PL--");
    TapOn(owner->pages.Tabs()[2].Button->Owner());
    EXPECT_EQ(active(), "----PL");
    // There is no sixth tab: this hides the pages and leaves the buttons unlocked.
    owner->pages.SelectTab(5);
    EXPECT_EQ(active(), "------");
}

// --- Scrolls ---

TEST_F(GameControlsTest, PagesOfAList) {
    ScrollRect* scroll = List(10, 100, 400, false);
    auto* pages = scroll->Owner()->Add<ScrollRectController>();
    // Ten items in steps of three start at 0, 3, 6 and 9, so the last page index is 3. With four
    // in view the first item can be no later than 10 - 4 = 6, and there the last page already
    // counts as reached.
    pages->itemsCountToScroll = 3;
    pages->itemsVisible = 4;
    Engine::RunFrames(2);
    EXPECT_EQ(pages->maxPageIndex, 3);
    const auto firstItem = [&](void (ScrollRectController::*step)()) {
        (pages->*step)();
        Engine::RunSeconds(0.4);
        return pages->curItemIndex;
    };
    EXPECT_EQ(firstItem(&ScrollRectController::nextPage), 3);
    EXPECT_EQ(firstItem(&ScrollRectController::nextPage), 6);
    EXPECT_EQ(pages->curPageIndex, 3) << "the last items are in view";
    EXPECT_EQ(firstItem(&ScrollRectController::nextPage), 6) << "never past the end";
    EXPECT_EQ(firstItem(&ScrollRectController::prevPage), 3);
    EXPECT_EQ(firstItem(&ScrollRectController::prevPage), 0);
    // Item 4 lies on the page that starts at 3, since 4 / 3 rounds down to 1. With true it jumps,
    // and the promise resolves within two frames.
    const Promise<> snapped = pages->ScrollToItemIndexPage(4, true);
    Engine::RunFrames(2);
    EXPECT_TRUE(snapped.IsResolved());
    EXPECT_EQ(pages->curItemIndex, 3);
}

namespace {
struct Element : Counted {
    int number = 0;
};
class ElementView : public ScrollItemViewContent {
    COMPONENT(ElementView, ScrollItemViewContent)
public:
    // The list has to hold Elements alone, as the cast does not check.
    void SetData(Counted* data) override { number = static_cast<Element*>(data)->number; }
    int number = -1;
};
COMPONENT_FIELDS(ElementView);
} // namespace

TEST_F(GameControlsTest, ALongListHasAsManyViewsAsAreSeen) {
    ScrollRect* scroll = List(0, 100, 400, true);
    auto* list = scroll->Owner()->Add<ScrollViewAdvanced>();
    list->SetTemplates(Box("Place", canvas, {400, 100}), Box("View", canvas, {400, 100})->Add<ElementView>());
    int made = 0;
    list->OnCreate.Add(list, [&](ScrollItemViewContent*) { ++made; });
    ScrollViewAdvanced::List data;
    for (int i = 0; i < 1000; ++i) {
        data.push_back(::Make<Element>());
        static_cast<Element*>(data.back().Get())->number = i;
    }
    list->Init(data);
    // Four rows of 100 fill the window of 400. After the scroll up to five can be in view, and the
    // thousand elements share these few views.
    EXPECT_EQ(made, 4);
    list->ScrollToItem(500);
    Engine::RunFrames(2);
    EXPECT_LE(made, 5);
    std::vector<int> numbers;
    // ViewOf gives null for an element out of view, so this gathers the numbers of those in view,
    // in order.
    for (std::size_t i = 0; i < list->Count(); ++i)
        if (auto* view = static_cast<ElementView*>(list->ViewOf(i))) numbers.push_back(view->number);
    ASSERT_FALSE(numbers.empty());
    EXPECT_LE(numbers.size(), 5u);
    EXPECT_EQ(numbers.back() - numbers.front(), static_cast<int>(numbers.size()) - 1);
    EXPECT_GE(numbers.front(), 497);
    list->Init({});
    EXPECT_EQ(list->Count(), 0u);
}

TEST_F(GameControlsTest, ElementsCanBePagesToSnapTo) {
    ScrollRect* scroll = List(0, 100, 300, false);
    // Group and fitter are switched off, so they do not lay out the places that the snap treats as
    // panels.
    scroll->Content()->Get<HorizontalGroup>()->SetEnabled(false);
    scroll->Content()->Get<SizeFitter>()->Set(Fit::Unchanged, Fit::Unchanged);
    auto* snap = scroll->Owner()->Add<ScrollSnap>();
    auto* list = scroll->Owner()->Add<ScrollViewAdvanced>();
    // As wide as the window, so the first element has a view and the fourth has none until its
    // panel is shown.
    list->SetTemplates(Box("Place", canvas, {300, 300}), Box("View", canvas, {300, 300})->Add<ElementView>());
    ScrollViewAdvanced::List data;
    for (int i = 0; i < 5; ++i) data.push_back(::Make<Element>());
    list->Init(data);
    Engine::Frame();
    EXPECT_EQ(snap->PanelCount(), 5);
    EXPECT_TRUE(list->ViewOf(0));
    EXPECT_FALSE(list->ViewOf(3));
    snap->ShowPanelNow(3);
    Engine::RunFrames(2);
    EXPECT_FALSE(list->ViewOf(0));
    EXPECT_TRUE(list->ViewOf(3));
}

namespace {
// Tells its current state through IsVisible and counts the calls, so a repeated one would show in
// changes.
class Watched : public Component, public VisibilityControlTarget {
    COMPONENT(Watched, Component)
public:
    bool IsVisible() const override { return seen; }
    void OnVisible() override { seen = true, ++changes; }
    void OnInvisible() override { seen = false, ++changes; }
    Object* Transform() const override { return Owner(); }
    bool seen = false;
    int changes = 0;
};
COMPONENT_FIELDS(Watched);
} // namespace

TEST_F(GameControlsTest, KnowsWhenItComesIntoView) {
    ScrollRect* scroll = List(20, 100, 400, true);
    Engine::Frame();
    Object* row = scroll->Content()->Child(4);
    auto* watched = row->Add<Watched>();
    row->Add<VisibilityController>()->Init(watched, scroll);
    EXPECT_FALSE(watched->seen) << "only touches the edge";
    // Row 4 spans 400 to 500 and the window shows 400. Scrolled by 10 a strip of it is in view, by
    // 60 more of it, and by 600 it has gone past the top. That makes two changes, as going from 10
    // to 60 is none.
    for (const float scrolled : {10.f, 60.f, 600.f}) {
        scroll->Content()->SetAnchoredPosition({0, scrolled});
        Engine::RunSeconds(0.1);
        EXPECT_EQ(watched->seen, scrolled < 500) << scrolled;
    }
    EXPECT_EQ(watched->changes, 2);
}

TEST_F(GameControlsTest, AStickyRowStaysAtTheEdge) {
    ScrollRect* scroll = List(20, 100, 400, true);
    Object* row = scroll->Content()->Child(10);
    row->Add<StickyScrollElement>();
    auto* sticky = scroll->Owner()->Add<StickyScrollController>();
    const auto seen = [&](const Object* object) { return object->Get<CanvasGroup>()->alpha; };
    // Row 10 spans 1000 to 1100. Scrolled by 800 the window shows 800 to 1200 and the row itself
    // is in it. By 1050 its upper half is cut off and the copy sits at the upper edge, its middle
    // at 200 - 50 = 150; by 650 its lower half is cut off and the copy sits at -150.
    const struct {
        float scrolled;
        float pinnedAt; ///< the copy's middle in the window; 0 for none
    } cases[] = {{0, -150}, {800, 0}, {1050, 150}, {750, 0}, {650, -150}};
    for (const auto& [scrolled, pinnedAt] : cases) {
        scroll->Content()->SetAnchoredPosition({0, scrolled});
        Engine::RunFrames(2);
        const Object* copy = sticky->Clone()->Owner();
        EXPECT_EQ(seen(row), pinnedAt == 0) << scrolled;
        EXPECT_EQ(seen(copy), pinnedAt != 0) << scrolled;
        if (pinnedAt != 0) {
            const Vector3 middle = scroll->Owner()->ToLocal(copy->ToWorld(copy->OwnRect().Center()));
            EXPECT_NEAR(middle.y, pinnedAt, 0.1) << scrolled;
            EXPECT_NEAR(middle.x, 0, 0.1);
        }
    }
}

// --- Texts and effects ---

TEST_F(GameControlsTest, FloatingTextsStayOnTheScreen) {
    Object* layer = Box("Layer", canvas, {10, 10});
    // The canvas reaches from -360 to 360. A text centred on 350 would stick out, so it is shifted
    // within its layer; at 0 it stays.
    const struct {
        float place;
        bool moved;
    } cases[] = {{0, false}, {350, true}, {-350, true}};
    for (const auto& [place, moved] : cases) {
        layer->SetAnchoredPosition({place, 0});
        const Ref<FloatingText> text = FloatingText::SpawnIn(layer, "Tap once more to continue");
        Engine::Frame();
        Vector3 corners[4];
        text->Owner()->FirstBelow<Image>()->Owner()->Corners(corners); // it is larger than the letters
        EXPECT_GE(canvas->ToLocal(corners[0]).x, -360);
        EXPECT_LE(canvas->ToLocal(corners[2]).x, 360);
        EXPECT_EQ(text->Owner()->LocalPosition().x != 0, moved);
        Engine::RunSeconds(3.5);
        EXPECT_FALSE(text);
    }
    // An explicit size is kept even though it is wider than the canvas of 720.
    FloatingText* wide = FloatingText::SpawnIn(layer, "Tap")->SetTextSize(900, 100);
    Engine::RunFrames(2);
    EXPECT_EQ(wide->Owner()->FirstBelow<Text>()->Owner()->Size(), Vector2(900, 100));
}

TEST_F(GameControlsTest, FloatingTextsCanBeRead) {
    // A text must still be readable at readAfter and gone by goneAfter, in seconds. The longer
    // texts get more time, and equally so in scripts with quite different numbers of characters
    // and bytes.
    const struct {
        const char* text;
        double readAfter;
        double goneAfter;
    } cases[] = {{"Great!", 1, 2.1},
                 {"Not confirmed yet. It's checked again at the next start!", 3.5, 7},
                 {"まだ確認できていません。次の起動時にもう一度確認します！", 3.5, 7},
                 {"अभी पुष्टि नहीं हुई। अगली बार खेल खुलने पर फिर जाँच होगी!", 3.5, 7}};
    for (const auto& [words, readAfter, goneAfter] : cases) {
        const Ref<FloatingText> text = FloatingText::SpawnIn(canvas, words);
        Engine::RunSeconds(readAfter);
        ASSERT_TRUE(text) << words;
        EXPECT_GT(text->Get<CanvasGroup>()->alpha, 0.5) << words;
        Engine::RunSeconds(goneAfter - readAfter);
        EXPECT_FALSE(text) << words;
    }
}

TEST_F(GameControlsTest, LettersLieOnTheCurve) {
    Object* object = Box("Title", canvas, {400, 60});
    auto* text = object->Add<Text>();
    text->Set("ooooooooo");
    const auto heights = [&] {
        std::vector<float> places;
        for (const TextLetter& letter : text->Letters().Letters())
            places.push_back((letter.corners[0].y + letter.corners[2].y) / 2);
        return places;
    };
    const std::vector<float> flat = heights();
    auto* warp = object->Add<WarpTextUpdate>();
    // Rises from 0 to 1 in the middle and falls again, times 10: the fifth of nine letters goes up
    // by 10, the first hardly, and the second as much as the eighth.
    warp->VertexCurve = Curve{{0, 0}, {0.5f, 1}, {1, 0}};
    warp->CurveScale = 10;
    Engine::Frame();
    const std::vector<float> bent = heights();
    EXPECT_NEAR(bent[4] - flat[4], 10, 0.5);
    EXPECT_LT(bent[0] - flat[0], 2);
    EXPECT_NEAR(bent[1], bent[7], 0.5);
    // The letters come back to flat, so bending starts from the flat text each time and does not
    // add up.
    warp->CurveScale = 0;
    Engine::Frame();
    EXPECT_NEAR(heights()[4], flat[4], 0.01);
}

TEST_F(GameControlsTest, ATitleTimerEndsOnce) {
    auto* panel = Box("Panel", canvas, {10, 10})->Add<TimerTitlePanel>();
    int left = 2, ended = 0, refreshed = 0;
    panel->OnTimerEvent.Add(panel, [&] { ++refreshed; });
    // The check counts down as it is asked: 2 and 1 say no, 0 says yes. That makes three
    // refreshes, and in the rest of the five seconds nothing more runs.
    panel->Init("Title", [&] { return std::to_string(left); }, [&] { return left-- <= 0; }, [&] { ++ended; });
    Engine::RunSeconds(5);
    EXPECT_EQ(refreshed, 3);
    EXPECT_EQ(ended, 1);
}

TEST_F(GameControlsTest, ASlideInThatStartsAgainEndsAtItsPlace) {
    Object* object = Box("Sliding", canvas, {10, 10}, {50, 0});
    auto* roll = object->Add<MoveRollEffect>();
    // An offset from the object's own place: 50 - 300 = -250.
    roll->SetStart({-300, 0});
    // The first slide is cut off after 0.2 seconds. The second must start from -250 again and end
    // at 50, not at wherever the first had got to.
    for (const float seconds : {0.2f, 1.f}) {
        object->SetActive(false);
        object->SetActive(true);
        EXPECT_EQ(object->AnchoredPosition().x, -250);
        EXPECT_FALSE(roll->IsEnded());
        Engine::RunSeconds(seconds);
    }
    EXPECT_TRUE(roll->IsEnded());
    EXPECT_EQ(object->AnchoredPosition().x, 50);
}

TEST_F(GameControlsTest, PicturesFitTheirFrames) {
    // The smaller ratio wins. 200 by 100 in 300 by 300 gives 1.5 and 3, so 300 by 150; in 100 by
    // 300 it gives 0.5 and 3, so 100 by 50. A picture without width keeps its size, as there is no
    // ratio to take.
    const struct {
        Vector2 frame, picture, fitted;
    } cases[] = {{{300, 300}, {200, 100}, {300, 150}},
                 {{100, 300}, {200, 100}, {100, 50}},
                 {{100, 100}, {0, 10}, {0, 10}}};
    for (const auto& [frame, picture, fitted] : cases) {
        Object* object = Box("Frame", canvas, frame);
        Object* inside = Box("Picture", object, picture);
        object->Add<ContentSizeScaler>()->Validate(inside);
        EXPECT_EQ(inside->Size(), fitted);
    }
}

TEST_F(GameControlsTest, WhatWasPlacedByHandStretchesWithItsParent) {
    Object* page = Box("Page", canvas, {200, 100});
    page->SetPivot({0, 1});
    Object* row = Box("Row", page, {100, 40}, {30, -20});
    Object* icon = Box("Icon", row, {20, 20}, {-30, 5});
    icon->SetPivot({1, 0});
    const Rect rowBefore = RendererExtensions::WorldRect(row);
    const Rect iconBefore = RendererExtensions::WorldRect(icon);
    // Turns sizes and offsets into anchors, down to the grandchild, without moving anything,
    // whatever the pivots.
    page->Add<ImageAnchorsScaler>()->SetupAnchors();
    const auto expectNear = [](const Rect& is, const Rect& was) {
        for (float Rect::* side : {&Rect::x, &Rect::y, &Rect::width, &Rect::height})
            EXPECT_NEAR(is.*side, was.*side, 1e-4);
    };
    expectNear(RendererExtensions::WorldRect(row), rowBefore);
    expectNear(RendererExtensions::WorldRect(icon), iconBefore);
    // Twice as wide and three times as high: the row's width of 100 becomes 200, the icon's height
    // of 20 becomes 60.
    page->SetSize({400, 300});
    EXPECT_NEAR(row->Size().x, 200, 1e-3);
    EXPECT_NEAR(icon->Size().y, 60, 1e-3);
}

TEST_F(GameControlsTest, BackgroundsCoverTheViewOrLieInIt) {
    Screen::SetSize(1080, 1920);
    Camera::Main().SetOrthographicSize(5); // so the view is 5.625 by 10
    // A background of 20 by 10 in a view of 5.625 by 10 has the ratios 0.28125 and 1. To cover the
    // view both axes take the larger, to lie in it the smaller; without a kept aspect each axis
    // takes its own.
    const struct {
        bool keep, expand;
        Vector2 scale;
    } cases[] = {{true, true, {1, 1}}, {true, false, {0.28125f, 0.28125f}}, {false, false, {0.28125f, 1}}};
    Object* object = Object::New("Background");
    object->Add<BoxCollider2D>()->size = {20, 10};
    auto* scaler = object->Add<ScaleToFitScreen>();
    for (const auto& [keep, expand, scale] : cases) {
        scaler->KeepAspectRatio = keep;
        scaler->ExpandWithAspect = expand;
        scaler->Resize();
        EXPECT_NEAR(object->Scale().x, scale.x, 1e-4);
        EXPECT_NEAR(object->Scale().y, scale.y, 1e-4);
    }
}
