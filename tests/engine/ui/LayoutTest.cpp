/*
 * Checks where groups, grids, flows and size fitters put boxes inside a parent. Each test fills
 * the shared panel of 300 by 100, lets a frame or a call to Layouts do the work, and compares
 * places written as text, such as "60,0 40x20". Later steps of a test often start from the sizes
 * that earlier ones left behind, so their order matters.
 */
#include "EngineTest.h"
#include "engine/scene/Object.h"
#include "engine/ui/AutoFlowLayout.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ListGroup.h"
#include "engine/ui/SizeFitter.h"

namespace {
Object* Box(Object* parent, float width, float height) {
    Object* box = Object::NewRect("box", parent);
    box->SetSize({width, height});
    return box;
}
/// Left, top, width and height as seen from the parent's upper left corner.
std::string PlaceOf(const Object* object) {
    const Rect own = object->OwnRect(), parent = object->Parent()->OwnRect();
    const Vector3 place = object->LocalPosition();
    const auto text = [](float value) { return std::to_string(static_cast<int>(std::lround(value))); };
    // Each rect is relative to its own object, so the child's position is added to its edges.
    // Heights are subtracted from the parent's top because the text counts downwards.
    return text(own.x + place.x - parent.x) + "," + text(parent.Top() - own.Top() - place.y) + " " +
           text(own.width) + "x" + text(own.height);
}
std::string PlacesIn(const Object* parent) {
    std::string all;
    for (const auto& child : parent->Children())
        if (child->Active()) all += (all.empty() ? "" : " | ") + PlaceOf(child);
    return all;
}

struct LayoutTest : EngineTest {
    Object* panel = Box(nullptr, 300, 100);
};
} // namespace

// With gaps of 10 the third box starts at 50 + 10 + 40 + 10 = 110, although the second has scale
// 0; without the first it starts at 40 + 10 = 50.
TEST_F(LayoutTest, InactiveChildrenTakeNoRoomUnseenOnesDo) {
    auto* group = panel->Add<HorizontalGroup>();
    group->SetSpacing(10);
    Object* first = Box(panel, 50, 20);
    Object* second = Box(panel, 40, 20);
    Box(panel, 30, 20);
    second->SetScale(0);
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "0,0 50x20 | 60,0 40x20 | 110,0 30x20");
    first->SetActive(false);
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "0,0 40x20 | 50,0 30x20");
    // Has to come before the second box is moved: an enabled group would put it back in line in
    // the next frame.
    group->SetEnabled(false);
    first->SetActive(true);
    second->SetAnchoredPosition({200, 0});
    Engine::Frame();
    EXPECT_EQ(second->AnchoredPosition(), Vector2(200, 0))
        << "a disabled group leaves children where they are";
}

TEST_F(LayoutTest, GroupsPlaceAsTheirSettingsSay) {
    struct Case {
        const char* what;
        void (*set)(ListGroup&);
        const char* places;
    };
    // The boxes take 150 of 300, so centring starts at 75. Expanding alone adds half of the spare
    // 150 to each box's room, not to its size. With controlled sizes the first wants 20 and the
    // second, without a LayoutElement, nothing, so each gets 140 of the spare 280.
    const Case cases[] = {
        {"centred", [](ListGroup& g) { g.SetAlignment(Align::Center); }, "75,40 100x20 | 175,30 50x40"},
        {"at the end", [](ListGroup& g) { g.SetAlignment(Align::BottomRight); },
         "150,80 100x20 | 250,60 50x40"},
        {"backwards", [](ListGroup& g) { g.SetReversed(true); }, "50,0 100x20 | 0,0 50x40"},
        {"padded", [](ListGroup& g) { g.SetMargin({5, 0, 7, 0}); }, "5,7 100x20 | 105,7 50x40"},
        {"in equal parts of the rest", [](ListGroup& g) { g.SetExpands(true, false); },
         "0,0 100x20 | 175,0 50x40"},
        {"with sizes of the group",
         [](ListGroup& g) {
             g.SetControls(true, true);
             g.SetExpands(true, true);
         },
         "0,0 160x100 | 160,0 140x100"},
    };
    Object* first = Box(panel, 100, 20);
    first->Add<LayoutElement>()->SetPreferred({20, 20});
    Box(panel, 50, 40);
    for (const Case& one : cases) {
        auto* group = panel->Add<HorizontalGroup>();
        one.set(*group);
        Engine::Frame();
        EXPECT_EQ(PlacesIn(panel), one.places) << one.what;
        // The next case needs a panel without a group, and boxes with their first sizes, which a
        // controlling group overwrites.
        group->Remove();
        Engine::Frame();
        panel->Child(0)->SetSize({100, 20});
        panel->Child(1)->SetSize({50, 40});
    }
}

TEST_F(LayoutTest, SizesFollowWhatIsInsideAndAreFinalAtOnce) {
    panel->Add<VerticalGroup>()->SetSpacing(5);
    panel->Add<SizeFitter>()->Set(Fit::Preferred, Fit::Preferred);
    Object* row = Box(panel, 0, 0);
    row->Add<HorizontalGroup>()->SetMargin({3, 3, 3, 3});
    row->Add<SizeFitter>()->Set(Fit::Preferred, Fit::Preferred);
    Object* below = Box(panel, 10, 10);
    Object* deep = Box(row, 80, 30);
    // Starting at the innermost box has to reach the panel too: margins of 3 make the row 86x36,
    // and 36 + 5 + 10 = 51.
    Layouts::RebuildNow(deep);
    EXPECT_EQ(panel->Size(), Vector2(86, 51));
    EXPECT_EQ(PlaceOf(below), "0,41 10x10");
    deep->SetHeight(50);
    Layouts::RebuildNow(panel);
    EXPECT_EQ(PlaceOf(below), "0,61 10x10");
    Engine::Frame();
    below->ClearMoved();
    Engine::RunFrames(3);
    EXPECT_FALSE(below->Moved());
}

TEST_F(LayoutTest, IgnoredChildrenStayAndGrowingOnesShareTheRest) {
    panel->Add<HorizontalGroup>()->SetControls(true, false);
    const float least[] = {50, 20, 0}, flexible[] = {0, 1, 3};
    for (int i = 0; i < 3; ++i) {
        auto* element = Box(panel, 1, 10)->Add<LayoutElement>();
        element->SetLeast({least[i], -1});
        element->SetPreferred({60, -1});
        element->SetFlexible({flexible[i], -1});
    }
    Object* free = Box(panel, 7, 7);
    free->Add<LayoutElement>()->SetIgnoresLayout(true);
    // The wanted widths add up to 180; the other 120 is shared as 0:1:3, which gives 0, 30 and 90.
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "0,0 60x10 | 60,0 90x10 | 150,0 150x10 | 147,47 7x7");
    // The least widths add up to 70 and the wanted ones to 180, so 125 is halfway: 55, 40 and 30.
    panel->SetWidth(125);
    Layouts::RebuildAllNow();
    EXPECT_EQ(PlaceOf(panel->Child(2)), "95,0 30x10") << "halfway between what it wants and its least";
}

TEST_F(LayoutTest, GridsAndFlows) {
    for (int i = 0; i < 5; ++i) Box(panel, 80, 30);
    auto* grid = panel->Add<GridGroup>();
    grid->SetCellSize({90, 20});
    grid->SetSpacing({10, 5});
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "0,0 90x20 | 100,0 90x20 | 200,0 90x20 | 0,25 90x20 | 100,25 90x20");
    // Five cells in two rows need three columns, 290 wide, so centring leaves 5 at the left.
    grid->SetConstraint(GridGroup::Constraint::FixedRows, 2);
    grid->SetByColumns(true);
    grid->SetAlignment(Align::Top);
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "5,0 90x20 | 5,25 90x20 | 105,0 90x20 | 105,25 90x20 | 205,0 90x20");

    grid->Remove();
    Engine::Frame();
    auto* flow = panel->Add<AutoFlowLayout>();
    flow->SetSpacing({20, 10});
    flow->SetAlignment(Align::Top);
    // The boxes still have the grid's 90x20. Two with a gap take 200 and a third would need 310,
    // so each row holds two, and the last box is centred alone at 105.
    Engine::Frame();
    EXPECT_EQ(PlacesIn(panel), "50,0 90x20 | 160,0 90x20 | 50,30 90x20 | 160,30 90x20 | 105,60 90x20");
    // All five now share one row of 530, which starts at (300 - 530) / 2 = -115; the last box is
    // at -115 + 4 * 110 = 325.
    flow->SetFixedRows(true);
    Engine::Frame();
    EXPECT_EQ(PlaceOf(panel->Child(4)), "325,0 90x20");
}

TEST_F(LayoutTest, AFlowInAFlowIsAsHighAsItsNewWidthNeeds) {
    panel->Add<AutoFlowLayout>();
    Object* inner = Box(panel, 100, 10);
    for (int i = 0; i < 2; ++i) Box(inner, 60, 20);
    inner->Add<AutoFlowLayout>();
    inner->Add<SizeFitter>()->Set(Fit::Preferred, Fit::Preferred);
    // At its old width of 100 the inner flow would need two rows, 40 high; at the 120 it wants,
    // one row of 20 is enough.
    Layouts::RebuildNow(panel);
    EXPECT_EQ(PlaceOf(inner), "0,0 120x20");
}
