/*
 * Follows the icons of timed events in the right-hand panel of the menu, from being added to
 * running out. UpdateIcon takes a Happening, which writes down in its story what is done to it,
 * and tests compare that string after frames or game time have passed. Events marked as grouped
 * fold into one shared icon, and a tap on them leads to a carousel of their windows. The last test
 * covers how the side panels make way at the top.
 */
#include "engine/core/LogRecorder.h"
#include "engine/ui/CanvasGroup.h"
#include "events/IconData.h"
#include "ui/MenuTest.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/hud/icons/ActionsGroupScreen.h"
#include "ui/hud/icons/IconsGroupBase.h"
#include "ui/hud/icons/OfferIconBase.h"
#include "ui/hud/icons/OfferTopPanelMover.h"
#include "ui/hud/icons/OffersController.h"
#include "ui/hud/icons/OffersPanel.h"

namespace {
// In the story "+" is added, "-" removed, "T" a click that carries "user", as from the icon
// itself, and "t" one without it, as from the carousel.
struct Happening final : IconData {
    std::string Type() const override { return type; }
    std::string IconTemplateName() const override { return icon; }
    OffersPanelType MainPanelType() const override { return OffersPanelType::Right; }
    bool NeedShowIcon() const override { return true; }
    int SortIndex() const override { return sort; }
    // One flag drives both answers: a grouped event leaves the panel and joins the group.
    bool HideFromPanel() const override { return grouped; }
    bool IsGroup() const override { return grouped; }
    bool NeedWindowShow() const override { return false; }
    void OnAdd() override { story += "+"; }
    void OnRemove() override { story += "-"; }
    void OnIconClick(const LogParams& params) override {
        story += params.Has("user") ? "T" : "t";
        // As an offer does that first asks the store.
        Utils::NextFrame(5).Then([] { InfoWindow::Of("Offer", ""); });
    }

    std::string type = "test";
    std::string icon = "Events/EventBaseIcon";
    std::string story;
    int sort = 1;
    bool grouped = false;
};

class OfferIconsTest : public MenuTest {
protected:
    // The two frames let the icon come up, so that IconOf can be used on the result.
    Keep<Happening> Add(int seconds, int sort = 1, bool grouped = false) {
        const auto data = Make<Happening>();
        data->EndTime = GameTime::Now() + seconds;
        data->sort = sort;
        data->grouped = grouped;
        icons->UpdateIcon(panel, data);
        Engine::RunFrames(2);
        return data;
    }
    static Object* IconOf(const IOfferData* data) { return OffersController::GetOfferIcon(data)->Owner(); }

    OffersController* icons = OffersController::Current();
    OffersPanel* panel = icons->GetPanelByType(OffersPanelType::Right);
};
} // namespace

TEST_F(OfferIconsTest, AnIconComesOnceAndGoesForGoodWithItsTime) {
    const auto late = Add(500, 9), early = Add(60, 2);
    // A repeated update of the same data must not add a second icon; the story would then hold
    // another "+".
    icons->UpdateIcon(panel, early);
    EXPECT_LT(IconOf(early)->Index(), IconOf(late)->Index());
    OffersController::GetOfferIcon(early)->OnClick();

    Pass(60);
    // The 60 seconds are just over, and an update now must not bring the icon back.
    icons->UpdateIcon(panel, early);
    Engine::RunSeconds(2);
    EXPECT_EQ(early->story, "+T-");
    const Ref<OffersController> partOfMenu = icons;
    Game::HUD->Free();
    EXPECT_EQ(late->story, "+-");
    EXPECT_FALSE(partOfMenu) << "an answer in this frame would find it without the rest of the menu";
}

TEST_F(OfferIconsTest, TwoWithTheSameIndexStandInOneOrderWhicheverComesFirst) {
    for (const std::vector<std::string>& types : {std::vector<std::string>{"a", "b"}, {"b", "a"}}) {
        std::map<std::string, std::size_t> places;
        std::vector<Keep<Happening>> both;
        for (const std::string& type : types) {
            both.push_back(Make<Happening>());
            both.back()->type = type;
            both.back()->EndTime = GameTime::Now() + 60;
            icons->UpdateIcon(panel, both.back());
            Engine::RunFrames(2);
        }
        // Read when both icons are in place, since the second can move the first.
        for (const auto& each : both) places[each->type] = IconOf(each)->Index();
        EXPECT_LT(places["a"], places["b"]) << types[0] << " came first";
        // Outlasts the 60 seconds of both, so the next order starts without them.
        Pass(61);
    }
}

TEST_F(OfferIconsTest, ATapOnWhatHasJustEndedLeadsNowhere) {
    const auto data = Add(60);
    // The data is over but no update has run, so the icon still stands; the click must check the
    // time itself and leaves no "T".
    data->EndTime = GameTime::Now();
    OffersController::GetOfferIcon(data)->OnClick();
    EXPECT_EQ(data->story, "+");
}

TEST_F(OfferIconsTest, AMissingTemplateIsAskedForOnce) {
    const auto log = Make<LogRecorder>();
    const auto data = Make<Happening>();
    data->EndTime = GameTime::Now() + 60;
    data->icon = "Events/Nothing";
    for (int i = 0; i < 3; ++i) {
        // Three updates ask for the same template, and one error in the log shows that the failure
        // is remembered.
        icons->UpdateIcon(panel, data);
        Engine::RunFrames(3);
    }
    EXPECT_TRUE(log->Has("Cant load offer icon Events/Nothing"));
    EXPECT_EQ(log->Count(LogKind::Error), 1);
}

TEST_F(OfferIconsTest, AnIconThatComesDuringALevelTakesNoTouches) {
    Game::HUD->SetOffersPanelsVisibility(false);
    // The icon is added after the panels were hidden, so it has to take over their state and then
    // change with them.
    Engine::RunSeconds(1);
    const auto data = Add(60);
    EXPECT_FALSE(CanvasGroup::BlocksTouches(IconOf(data)));
    Game::HUD->SetOffersPanelsVisibility(true);
    EXPECT_TRUE(CanvasGroup::BlocksTouches(IconOf(data)));
}

TEST_F(OfferIconsTest, TwoFoldIntoTheGroupAndTheLastComesBack) {
    // The group holds two icons while the panel counts one, the group's own. When the first ends
    // after 30 seconds, a single event is left, so the group is hidden and that event's icon
    // returns.
    const auto first = Add(30, 1, true), second = Add(600, 2, true);
    EXPECT_EQ(panel->Group()->Icons().size(), 2u);
    EXPECT_EQ(panel->GetIconsCount(), 1);
    Pass(30);
    EXPECT_FALSE(panel->Group()->Owner()->Active());
    EXPECT_TRUE(IconOf(second)->Active());
}

TEST_F(OfferIconsTest, TheCarouselGoesRoundAndLeavesWithItsWindow) {
    const auto first = Add(600, 1, true), second = Add(600, 2, true);
    // The carousel opens at the second event, and Next goes round past the end to the first, so
    // each story gets one "t".
    OffersController::GetOfferIcon(second)->OnClick();
    Engine::RunSeconds(1);
    const Ref<ActionsGroupScreen> carousel = Scene::First<ActionsGroupScreen>();
    carousel->Next();
    Engine::RunSeconds(1);
    EXPECT_EQ(first->story + second->story, "+t+t");

    AbstractWindow* window = Game::Windows->CurrentScreen.Get();
    // The open window hangs below the carousel in the object tree, yet closing the window takes
    // the carousel with it.
    EXPECT_TRUE(window->Owner()->IsBelow(carousel->Owner()));
    window->Close();
    Engine::RunSeconds(1);
    EXPECT_FALSE(carousel);
    EXPECT_EQ(Game::Windows->OpenedWindowsCount(), 0);
}

TEST_F(OfferIconsTest, TheCarouselPassesOverWhatHasEnded) {
    const auto first = Add(600, 1, true), ended = Add(60, 2, true), last = Add(600, 3, true);
    OffersController::GetOfferIcon(first)->OnClick();
    Engine::RunSeconds(1);
    ended->EndTime = GameTime::Now();
    // The first turn skips the ended event and reaches the last, the second goes round to the
    // first again. That gives "+tt", "+-" and "+t".
    for (int turn = 0; turn < 2; ++turn) {
        Scene::First<ActionsGroupScreen>()->Next();
        Engine::RunSeconds(1);
    }
    EXPECT_EQ(first->story + ended->story + last->story, "+tt+-+t");
}

TEST_F(OfferIconsTest, AnIconIsSeenAgainAfterItsDropsHoweverTheyEnd) {
    const auto data = Add(600);
    // Both rounds use the same icon. While copies fly on the top layer the real icon is
    // transparent, and it must come back whether they land or are removed.
    for (const bool cutOff : {false, true}) {
        const Promise<> dropped = OffersController::GetOfferIcon(data)->ShowDrop(3);
        Engine::RunSeconds(0.5);
        EXPECT_EQ(IconOf(data)->Get<CanvasGroup>()->alpha, 0);
        for (const OfferIconBase* copy : Game::HUD->HudTopLayer()->AllBelow<OfferIconBase>()) {
            EXPECT_EQ(copy->Get<CanvasGroup>()->alpha, 1);
            EXPECT_EQ(copy->Owner()->Scale().x, 1) << "also of an icon that has just come";
        }
        if (cutOff) Utils::RemoveAllChilds(Game::HUD->HudTopLayer());
        Engine::RunSeconds(1.5);
        EXPECT_TRUE(dropped.IsResolved());
        EXPECT_EQ(IconOf(data)->Get<CanvasGroup>()->alpha, 1);
        EXPECT_EQ(Game::HUD->HudTopLayer()->ChildCount(), 0u);
    }
}

TEST(SidePanels, StepDownForWhatStandsAtTheTop) {
    using enum OfferTopPanelMover::TopState;
    // One bar moves both sides, but only the right one if there is a box; two bars move both even
    // with a box. A wheel alone moves the right side.
    for (const auto& [bars, box, wheel, state] : {std::tuple{0, false, false, None},
                                                  {0, false, true, Right},
                                                  {1, true, false, Right},
                                                  {1, false, false, Both},
                                                  {2, true, false, Both}})
        EXPECT_EQ(OfferTopPanelMover::StateFor(bars, box, wheel), state) << bars << box << wheel;
}
