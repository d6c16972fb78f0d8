/*
 * Times how long an info window takes to open, and how long a frame takes while a list of 10,000
 * rows scrolls. Both run SetUp before their loop, so opening the game itself isn't counted. The
 * first benchmark removes its window after each iteration with the timer stopped; the second
 * builds its list once and then only moves it.
 */
#include "Budget.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/data/Template.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/SizeFitter.h"
#include "flow/GameRoot.h"
#include "ui/framework/controls/scrolling/ScrollViewAdvanced.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"

// Windows must open within a frame, of which there are 60 a second.

static void SetUp() {
    Engine::Reset();
    GameRoot::OpenLoaded();
    Engine::Frame();
}

/// A window of some 60 objects, from the call to its first frame.
static void OpenWindow(benchmark::State& state) {
    Budget::Milliseconds(state, 16);
    SetUp();
    const auto open = [] {
        auto* window = InfoWindow::Of("A title", "A text that goes over more than one line of the window");
        for (int i = 0; i < 12; ++i) window->AddButton(ButtonTemplate::GreenSquareButtonWithText, "Yes");
        window->FinishAddingButtons();
        // The window counts as open only after a frame has run with it, so this frame belongs to
        // the measured time.
        Engine::Frame();
        return window;
    };
    std::size_t objects = 0;
    for (auto _ : state) {
        InfoWindow* window = open();
        // Counting, destroying and the frame after it aren't timed; each iteration starts without
        // the window of the last.
        state.PauseTiming();
        objects = Utils::GetAllObjectsInTransformList(window->Owner()).size();
        window->Owner()->DestroyNow();
        Engine::Frame();
        state.ResumeTiming();
    }
    state.counters["objects"] = static_cast<double>(objects);
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMillisecond);

namespace {
// Carries no data, as the list only needs something to hold for each row.
struct Row : Counted {};
} // namespace

/// Ten thousand rows under a moving finger, with place holders of their own size.
static void ScrollLongList(benchmark::State& state) {
    Budget::Milliseconds(state, 16);
    SetUp();
    Object* view = Object::NewRect("View", Game::Instance->Owner());
    view->SetSize({600, 900});
    Object* content = Object::NewRect("Content", view);
    content->Add<VerticalGroup>();
    // The width stays as it is, while the height follows what the group asks for its children.
    content->Add<SizeFitter>()->Set(Fit::Unchanged, Fit::Preferred);
    auto* scroll = view->Add<ScrollRect>();
    scroll->SetContent(content);
    auto* list = view->Add<ScrollViewAdvanced>();
    Object* place = Object::NewRect("Place", view);
    Object* row = Template("Kit/ListRow").Make(view);
    // The place holder and the row are handed over before Init gets the items.
    list->SetTemplates(place, row->Add<ScrollItemViewContent>());
    ScrollViewAdvanced::List rows;
    for (int i = 0; i < 10000; ++i) rows.push_back(Make<Row>());
    list->Init(rows);
    float share = 0;
    for (auto _ : state) {
        // Steps of 0.0001 over 10,000 rows are about one row a frame; after reaching 1 it starts
        // again at 0.
        share = share < 1 ? share + 0.0001f : 0;
        scroll->SetPosition({0, share});
        Engine::Frame();
        // Draws in every iteration, so the time covers the picture as well as the logic.
        benchmark::DoNotOptimize(Renderer::DrawNow());
    }
}
BENCHMARK(ScrollLongList)->Unit(benchmark::kMillisecond);
