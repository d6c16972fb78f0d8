/*
 * Puts made-up pop-ups into a queue and follows which window stands on the screen after each step.
 * The fixture gives the queue a Sources object; Init builds entries from it, and Check starts the
 * run and returns a promise for its end. A pop-up opens its window when its icon is clicked, and
 * the window takes its class name from the pop-up's type, so tests compare plain strings. What
 * Init is to find must be in the sources before it, and Check needs a loaded game.
 */
#include "UnheardErrors.h"
#include "WindowsTest.h"

#include "engine/data/Files.h"
#include "engine/data/OtherAssets.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/time/DelayedCall.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/framework/windows/WindowsQueueController.h"

namespace {
// The offer is set by the callback given when the window is opened; without one ClassName answers
// "new".
class PopupTestWindow : public AbstractWindow, public IOfferWindow {
    COMPONENT(PopupTestWindow, AbstractWindow)
public:
    PopupData* Offer() const override { return offer; }
    std::string ClassName() const override { return offer ? offer->Type() : "new"; }
    Ref<PopupData> offer;
};
COMPONENT_FIELDS(PopupTestWindow);

class Popup : public PopupData {
public:
    explicit Popup(std::string code)
        : type(std::move(code)) {}
    std::string Type() const override { return type; }
    bool NeedShowIcon() const override { return true; }
    // Turns false once OnWindowShow has run, so a pop-up comes due a single time.
    bool NeedWindowShow() const override { return !wasShown; }
    bool IsOver() const override { return isOver; }
    void OnWindowShow() override { wasShown = true; }
    // Zero opens the window within the click, a positive value holds the "request" lock for that
    // many seconds first, and a negative one opens nothing. The second check also ends the zero
    // case, which has opened its window by then.
    void OnIconClick(const LogParams&) override {
        if (opensAfter == 0) Open();
        if (opensAfter <= 0) return;
        Game::Locker->Lock("request");
        DelayedCall::Tied(this, opensAfter, [this] {
            Game::Locker->Unlock("request");
            Open();
        });
    }
    AbstractWindow* Open() {
        return Game::Windows->ScreenChange<PopupTestWindow>(OtherWindows::Minimize,
                                                            [this](PopupTestWindow* w) { w->offer = this; });
    }

    std::string type;
    bool wasShown = false;
    bool isOver = false;
    float opensAfter = 0; ///< negative: never
};

struct Sources : PopupSources {
    PopupData* TeamBattle() const override { return battle; }
    PopupData* TeamChest() const override { return chest; }
    std::vector<PopupData*> Offers(std::string_view type) const override {
        std::vector<PopupData*> found;
        for (const auto& offer : offers)
            if (offer->type == type) found.push_back(offer);
        return found;
    }
    Race CurrentRace() const override { return race; }

    Keep<Popup> battle, chest;
    std::vector<Keep<Popup>> offers;
    Race race;
};

class WindowsQueueTest : public WindowsTest {
protected:
    WindowsQueueTest() {
        Files::MakeFolder(_folder / "templates");
        Files::WriteBytes(_folder / "templates/Popup.xml", "<PopupTestWindow also='CanvasGroup'/>");
        // The table of windows is shared and handed out as const, so the entry is written through
        // a cast and removed in the destructor; otherwise it would outlast the fixture. "Popup" is
        // the template file written just above.
        const_cast<OrderedMap<std::string, std::string>&>(WindowsHolder::Windows())["PopupTestWindow"] =
            "Popup";
        queue->Sources = sources;
        Game::IsLoaded = true;
    }
    ~WindowsQueueTest() override {
        const_cast<OrderedMap<std::string, std::string>&>(WindowsHolder::Windows()).Remove("PopupTestWindow");
    }
    Keep<Popup> Offer(const char* type) {
        sources->offers.push_back(::Make<Popup>(type));
        return sources->offers.back();
    }
    std::string Shown() const { return TitleOf(windows->CurrentScreen.Get()); }
    void CloseTop() {
        Engine::RunFrames(2);
        windows->CurrentScreen.Get()->Close();
        Engine::RunFrames(2);
    }

    const Keep<Sources> sources = ::Make<Sources>();
    const Keep<WindowsQueueController> queue = ::Make<WindowsQueueController>();

private:
    // Declared before _assets because members are built in this order and _assets takes the
    // folder's path.
    const TemporaryFolder _folder;
    const OtherAssets _assets{_folder.path};
};
} // namespace

TEST_F(WindowsQueueTest, ShowsWhatIsDueOneAfterAnother) {
    Offer("to");
    Offer("sp")->wasShown = true;
    Offer("sp");
    sources->battle = ::Make<Popup>("battle");
    queue->Init();
    const Promise<> done = queue->Check();
    // The order is the queue's own: "to" was added first and comes last. Of the two "sp" offers
    // one counts as shown, so "sp" comes once.
    for (const char* expected : {"battle", "sp", "to"}) {
        EXPECT_EQ(Shown(), expected);
        EXPECT_TRUE(done.IsPending());
        CloseTop();
    }
    EXPECT_EQ(Shown(), "-");
    EXPECT_TRUE(done.IsResolved());
}

TEST_F(WindowsQueueTest, AFinishedChestComesBeforeTheBattle) {
    sources->chest = ::Make<Popup>("chest");
    for (const bool over : {false, true}) {
        sources->chest->isOver = over;
        queue->ClearQueue("test");
        queue->Init();
        const std::vector<std::string> expected{over ? "chest" : "battle", over ? "battle" : "chest", "king"};
        // Names belong to entries, not to pop-ups that exist: no battle is set here, yet "battle"
        // is listed.
        const std::vector<std::string> names = queue->Names();
        EXPECT_EQ(std::vector<std::string>(names.begin(), names.begin() + 3), expected);
    }
}

TEST_F(WindowsQueueTest, TheNextOneWaitsForAllOtherWindows) {
    Offer("sp");
    Offer("to");
    queue->Init();
    queue->Check();
    Engine::RunFrames(2);
    AbstractWindow* first = windows->CurrentScreen.Get();
    auto* other =
        windows->OpenScreen<PopupTestWindow>([this](PopupTestWindow* w) { w->offer = sources->offers[0]; });
    first->Close();
    Engine::RunFrames(3);
    // Compared by pointer, because both windows carry the offer "sp" and so have the same title.
    EXPECT_EQ(windows->CurrentScreen.Get().Get(), other);
    CloseTop();
    EXPECT_EQ(Shown(), "to");
}

TEST_F(WindowsQueueTest, TwoWhoStartTheQueueStillGetOneWindowAtATime) {
    for (const char* type : {"sp", "to", "ladder"}) Offer(type);
    queue->Init();
    // Both calls join one run, and both promises resolve when its last window is closed.
    const Promise<> first = queue->Check(), second = queue->Check();
    for (const char* expected : {"sp", "to", "ladder"}) {
        EXPECT_EQ(Shown(), expected);
        EXPECT_EQ(windows->OpenedWindowsCount(), 1);
        CloseTop();
    }
    EXPECT_TRUE(first.IsResolved() && second.IsResolved());
}

TEST_F(WindowsQueueTest, ActingInAWindowDropsTheRest) {
    Offer("sp");
    Offer("to");
    queue->Init();
    const Promise<> done = queue->Check();
    // An action ends the run while the window is still open, and "to" does not follow after
    // closing.
    windows->DispatchSomeWindowAction(windows->CurrentScreen.Get());
    EXPECT_TRUE(done.IsResolved());
    CloseTop();
    EXPECT_EQ(Shown(), "-");
}

/// Windows may be refused, or come only when the server has answered.
TEST_F(WindowsQueueTest, ATapThatOpensNothingEndsItsTurn) {
    // Neither of the first two clicks opens a window at once. They differ in the lock that "to"
    // holds for 0.5 seconds, so at 0.6 "sp" has been passed over, "to" is up and "ladder" still
    // waits.
    Offer("sp")->opensAfter = -1;
    Offer("to")->opensAfter = 0.5f;
    Offer("ladder");
    queue->Init();
    const Promise<> done = queue->Check();
    Engine::RunSeconds(0.6);
    EXPECT_EQ(Shown(), "to");
    CloseTop();
    EXPECT_EQ(Shown(), "ladder");
    CloseTop();
    EXPECT_TRUE(done.IsResolved());
}

TEST_F(WindowsQueueTest, AnEntryThatFailsDoesNotHoldUpTheOthers) {
    using Entry = WindowsQueueController::Entry;
    UnheardErrors::Expect("broken");
    // The return type is spelled out because a lambda that just throws would be deduced to return
    // void.
    queue->AddToQueue(Entry([]() -> Promise<> { throw std::runtime_error("broken"); }), "throws");
    queue->AddToQueue(Entry([] { return Promise<>::Rejected(); }), "refuses");
    queue->AddToQueue({windows, [this] { return Offer("Last")->Open(); }}, "last");
    const Promise<> done = queue->Check();
    EXPECT_EQ(Shown(), "Last");
    CloseTop();
    EXPECT_TRUE(done.IsResolved());
}

TEST_F(WindowsQueueTest, AMessageIsReadBeforeAnOfferIsBoughtAndDropsTheRest) {
    Offer("sp");
    queue->Init();
    // Joins after Init and is still shown before "sp", which follows when the message is closed.
    queue->AddToQueue({windows, [this] { return Offer("message")->Open(); }}, "message");
    queue->Check();
    EXPECT_EQ(Shown(), "message");
    CloseTop();
    EXPECT_EQ(Shown(), "sp");
}

TEST_F(WindowsQueueTest, WhatWasOpenedInAnotherWayDoesNotOpenByItself) {
    const Keep<Popup> seen = Offer("sp");
    Offer("to");
    queue->Init();
    // Opened past the queue while its entry already stands there; the queue then goes on to "to"
    // without showing "sp" again.
    seen->Open();
    queue->Check();
    CloseTop();
    EXPECT_EQ(Shown(), "to");
}

TEST_F(WindowsQueueTest, RunsOnlyInTheIdleMenu) {
    const Keep<Popup> added = ::Make<Popup>("new");
    sources->IconAdded.Raise(added);
    queue->Init();
    sources->IconAdded.Raise(added);
    // A rejected Check leaves the entries standing. The next one finds nothing due, resolves and
    // empties the queue, so the later list holds just "new", and once although it was raised
    // twice.
    const std::size_t standing = queue->Names().size();
    Game::IsLoaded = false;
    EXPECT_TRUE(queue->Check().IsRejected());
    EXPECT_EQ(queue->Names().size(), standing) << "icons of before the first run don't count";
    Game::IsLoaded = true;
    EXPECT_TRUE(queue->Check().IsResolved());
    sources->IconAdded.Raise(added);
    sources->IconAdded.Raise(added);
    EXPECT_EQ(queue->Names(), std::vector<std::string>{"new"});
    queue->Check();
    EXPECT_EQ(Shown(), "new");
}

TEST_F(WindowsQueueTest, RacesComeUpWhenThereIsSomethingToDo) {
    const struct {
        bool available, inited, completed, coolingDown, shown;
    } cases[] = {
        {true, false, false, false, true},  // join
        {true, true, false, false, false},  // running
        {true, true, true, false, true},    // done
        {false, true, false, false, true},  // over
        {false, true, false, true, false},  // over, and the next one must wait
        {false, false, false, false, false} // missed
    };
    for (const auto& one : cases) {
        // A fresh pop-up for each case, since wasShown would keep a used one from coming up again.
        const Keep<Popup> race = ::Make<Popup>("midnight");
        sources->race = {race, one.available, one.inited, one.completed, one.coolingDown};
        queue->Init();
        queue->Check();
        EXPECT_EQ(Shown() == "midnight", one.shown) << (&one - cases);
        if (Shown() != "-") CloseTop();
    }
}
