/*
 * Drives the window stack through opening, covering, closing and the back key, and checks both the
 * windows themselves and the order of the events they cause. Story() gives the events since it was
 * last called, so some tests call it just to drop what came before. Closing is settled at once,
 * but fading and removal take further frames, which is why many checks stand before or after a run
 * of time.
 */
#include "WindowsTest.h"

#include "engine/core/LogRecorder.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/framework/windows/ButtonHint.h"
#include "ui/framework/windows/ConfirmScreen.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/WindowsHolder.h"
#include "ui/hud/HUDController.h"

TEST_F(WindowsTest, LieOnAStack) {
    // A Ref turns false once the window is destroyed, which lets the end of the test tell a window
    // fading out from one that is gone.
    const Ref<AbstractWindow> a = Open("A");
    Engine::RunSeconds(0.5);
    AbstractWindow* b = Open("B");
    Engine::RunSeconds(0.5);
    EXPECT_EQ(Story(), "current InfoWindow, open A, current InfoWindow, open B");
    EXPECT_TRUE(a->IsMinimized);
    EXPECT_EQ(a->Get<CanvasGroup>()->alpha, 0);
    EXPECT_FALSE(CanvasGroup::BlocksTouches(a->Owner()));

    b->Close();
    EXPECT_TRUE(b->ClosePromise.IsResolved());
    EXPECT_EQ(windows->CurrentScreen.Get(), b); // for one more frame
    Engine::RunSeconds(0.5);
    EXPECT_FALSE(a->IsMinimized);
    EXPECT_EQ(a->Get<CanvasGroup>()->alpha, 1);
    a->Close();
    EXPECT_TRUE(a); // fading out
    Engine::RunSeconds(0.5);
    EXPECT_EQ(Story(), "close B, current A, close A, current -, all closed A");
    EXPECT_FALSE(a);
}

/// Its own way up must not bring it back over the one that covers it.
TEST_F(WindowsTest, OneCoveredWhileItComesUpStaysOutOfSight) {
    // Covers the window before its first frame, after one, and in the middle of its way up.
    for (const int frames : {0, 1, 5}) {
        AbstractWindow* covered = Open("Covered");
        Engine::RunFrames(frames);
        Open("Top");
        if (frames == 0) EXPECT_EQ(covered->Get<CanvasGroup>()->alpha, 0) << "nor does it flash";
        Engine::RunSeconds(0.6);
        EXPECT_EQ(covered->Get<CanvasGroup>()->alpha, 0) << frames;
    }
}

TEST_F(WindowsTest, TheScreenStaysDarkWhileOneFollowsAnother) {
    for (const bool isClosed : {false, true}) {
        const Ref<AbstractWindow> before = Open("Before");
        Engine::RunSeconds(0.5);
        if (isClosed) before->Close();
        const AbstractWindow* after = Open("After");
        for (int frame = 0; frame < 30; ++frame) {
            Engine::Frame();
            // Each window darkens the screen by 0.8 of its alpha, and the shades multiply. One
            // full window leaves 0.2, but two at half strength would leave 0.6 x 0.6 = 0.36, which
            // is too bright. A window already destroyed takes no light.
            const float light = before ? 1 - 0.8f * before->Get<CanvasGroup>()->alpha : 1;
            EXPECT_LT(light * (1 - 0.8f * after->Get<CanvasGroup>()->alpha), 0.3f) << isClosed << frame;
        }
    }
}

TEST_F(WindowsTest, TwoQuickTapsOnACrossCloseTwoWindows) {
    for (const bool isFollowed : {false, true}) { // by a window that opens once it is closed
        Open("A");
        Engine::RunSeconds(0.5);
        const auto openB = [this] { Open("B"); };
        // Either B opens only when the first tap closes A, or it already lies on top of A. In both
        // cases the second tap must meet the other window.
        isFollowed ? void(windows->CurrentScreen.Get()->ClosePromise.Then(windows, openB)) : openB();
        Engine::RunSeconds(0.5);
        const Object* cross = windows->CurrentScreen.Get()->Owner()->FindBelow("Close");
        const Vector2 place = Camera::Main().WorldToScreen(cross->ToWorld(cross->OwnRect().Center()));
        for (int tap = 0; tap < 2; ++tap) { // both have it at this place
            Pointer::Press(place);
            Engine::RunFrames(3);
            Pointer::Release();
            Engine::RunSeconds(0.4);
        }
        EXPECT_EQ(windows->OpenedWindowsCount(), 0) << isFollowed;
        Engine::RunSeconds(1);
    }
}

TEST_F(WindowsTest, ClosingBelowTheTopChangesNothingAbove) {
    AbstractWindow* a = Open("A");
    Open("B");
    // Drops the events of opening. As B stays on top, closing A may add no change of the current
    // window.
    Story();
    a->Close();
    Engine::RunFrames(3);
    EXPECT_EQ(Story(), "close A");
}

TEST_F(WindowsTest, OneThatFollowsAnotherIsNeverTakenForTheEndOfAll) {
    Open("A")->Close();
    Open("B");
    // Asked for while B is open. It must stay pending when C takes the place of B, although for a
    // moment there is no current window.
    Promise<> closed = windows->WhenAllClosed();
    Engine::RunFrames(3);
    EXPECT_EQ(Story(), "current InfoWindow, open A, close A, current InfoWindow, open B");
    InfoWindow::Of("C", "", true, OtherWindows::Close); // in place of all others
    Engine::RunFrames(3);
    EXPECT_EQ(Story(), "close B, current -, current InfoWindow, open C");
    EXPECT_TRUE(closed.IsPending());
    windows->CloseAllScreens();
    EXPECT_EQ(Story(), "close C, current -, all closed -");
    EXPECT_TRUE(closed.IsResolved());
}

TEST_F(WindowsTest, NobodyWaitsForTheirEndOnceTheyAreGone) {
    // The waiting adds to this number, so coming back to it proves that destroying the controller
    // also ended the wait.
    const int before = PromiseState::livingCoroutines;
    Open("A");
    const Promise<> rest = WindowsController::WhenAtRest();
    EXPECT_TRUE(rest.IsPending());
    windows->Owner()->DestroyNow();
    Engine::Frame();
    EXPECT_EQ(PromiseState::livingCoroutines, before);
}

TEST_F(WindowsTest, ThoseThatMayNotCloseStayWhereTheyAre) {
    AbstractWindow* kept = Open("Kept");
    kept->CanClose = false;
    Open("Free");
    Engine::RunFrames(2);
    Story();
    windows->CloseAllScreens();
    EXPECT_EQ(Story(), "close Free, current Kept");
    windows->CloseTopScreen();
    EXPECT_EQ(windows->CurrentScreen.Get(), kept);
    // To replace all others they must be able to close. One that refuses means that the new window
    // is not opened at all.
    EXPECT_FALSE(InfoWindow::Of("C", "", true, OtherWindows::Close));
    EXPECT_EQ(windows->OpenedWindowsCount(), 1);

    const Promise<> waiting = windows->CloseAllScreensPromise("test");
    EXPECT_TRUE(waiting.IsPending());
    // Setting this is enough to carry out the closing that waits: no frame runs before the checks.
    kept->CanClose = true;
    EXPECT_TRUE(waiting.IsResolved());
    EXPECT_EQ(Story(), "close Kept, current -, all closed -");
}

TEST_F(WindowsTest, ForcedClosingClosesEverythingInSpiteOfLocks) {
    Open("A")->CanClose = false;
    // The same key is added twice, yet the forced closing below is enough to let windows open
    // again.
    windows->AddNewWindowsCreationAvailableLockOnce("key");
    windows->AddNewWindowsCreationAvailableLockOnce("key");
    EXPECT_FALSE(Open("B"));
    // Under the lock a plain request resolves at once and leaves A open. The forced one closes A
    // even though its CanClose is false.
    EXPECT_TRUE(windows->CloseAllScreensPromise("test").IsResolved());
    EXPECT_EQ(windows->OpenedWindowsCount(), 1);
    EXPECT_TRUE(windows->CloseAllScreensPromise("test", true).IsResolved());
    EXPECT_EQ(windows->OpenedWindowsCount(), 0);
    EXPECT_TRUE(Open("C"));
}

TEST_F(WindowsTest, BackKeyClosesTheTopOrAsks) {
    const auto log = ::Make<LogRecorder>();
    // Presses back and tells whether that asked for the given window. It counts if the window has
    // opened, or if a log line names it in quotes. An opened one is destroyed, so that the next
    // call starts with none.
    const auto asksFor = [&](const std::string& window) {
        log->lines.clear();
        Back();
        if (AbstractWindow* opened = windows->CurrentScreen.Get()) {
            const bool isIt = opened->ClassName() == window;
            opened->Owner()->DestroyNow();
            return isIt;
        }
        for (const LogLine& line : log->lines)
            if (line.text.find('"' + window + '"') != std::string::npos) return true;
        return false;
    };
    // The hindrances come one at a time, and each is lifted before the next: the way up, the lock,
    // then the window's own setting. So each check has a single cause.
    AbstractWindow* window = Open("A");
    Engine::RunFrames(2);
    Back();
    EXPECT_FALSE(window->IsClosing()) << "still coming up";
    Engine::RunSeconds(0.5);
    Game::Locker->Lock("test");
    Back();
    EXPECT_FALSE(window->IsClosing());
    Game::Locker->Unlock("test");
    window->CanCloseByBackButton = false;
    Back();
    EXPECT_FALSE(window->IsClosing());
    window->CanCloseByBackButton = true;
    Back();
    EXPECT_TRUE(window->IsClosing());
    Engine::RunSeconds(0.5);

    EXPECT_TRUE(asksFor("ExitWindow"));
    // While the loader is there, the back key asks nothing. It is hidden again so that the last
    // case depends on the HUD state alone.
    Game::Loader = Object::NewRect("Loader", canvas)->Add<Loader>();
    EXPECT_FALSE(asksFor("ExitWindow"));
    Game::Loader->Hide(true);

    Game::HUD = Object::New("HUD")->Add<HUDController>();
    Game::HUD->CurrentState = HudState::Game;
    EXPECT_TRUE(asksFor("LeaveLevelWindow"));
}

TEST_F(WindowsTest, OpensWhatWasKeptForTheNextStartOneByOne) {
    windows->OpenWindowOnRestart({windows, [this] { return Open("A"); }});
    // An opener that gives no window must not hold up the queue: B follows as soon as A closes,
    // and the promise waits for B as well.
    windows->OpenWindowOnRestart([]() -> AbstractWindow* { return nullptr; });
    windows->OpenWindowOnRestart({windows, [this] { return Open("B"); }});
    const Promise<> done = windows->CheckRestartWindowQueue();
    EXPECT_EQ(Story(), "current InfoWindow, open A");
    windows->GetOpenWindow<InfoWindow>()->Close();
    EXPECT_EQ(Story(), "close A, current InfoWindow, open B");
    EXPECT_TRUE(done.IsPending());
    windows->GetOpenWindow<InfoWindow>()->Close();
    EXPECT_TRUE(done.IsResolved());
}

TEST_F(WindowsTest, KnowsWhereTemplatesLieAndSaysWhichWindowIsMissing) {
    EXPECT_EQ(WindowsHolder::Windows().Get("ExitWindow"), "Windows/ExitWindow");
    // The name of a window and the last part of its path may differ, so the path can't be built
    // from the name.
    EXPECT_EQ(WindowsHolder::Windows().Get("CommunityConfirmWindow"), "Windows/CommunityConfirmScreen");
    const auto log = ::Make<LogRecorder>();
    EXPECT_FALSE(WindowsHolder::Open("NoSuchWindow"));
    ASSERT_EQ(log->lines.size(), 1u);
    EXPECT_EQ(log->lines[0].kind, LogKind::Error);
}

TEST_F(WindowsTest, AWindowWhoseSettingUpFailsStillOpens) {
    // The exception must not leave the controller: the window opens regardless and can still be
    // closed with the back key.
    auto* window = windows->ScreenChange<ConfirmScreen>(
        OtherWindows::Minimize, [](ConfirmScreen*) { throw std::runtime_error("no such text"); });
    ASSERT_TRUE(window);
    Engine::RunSeconds(0.5);
    Back();
    EXPECT_TRUE(window->IsClosing());
}

TEST_F(WindowsTest, AHintGoesWithTheWindowThatItPointsInto) {
    auto* hint = HintFactory::Create<ButtonHint>(canvas);
    const AbstractWindow* window = Open("A");
    Engine::RunSeconds(0.5);
    hint->Show(window->Content(), "Go", Callback<>());
    Back();
    Engine::Frame();
    EXPECT_FALSE(hint->IsShown());
    // Now the target is the canvas itself, which stays. Opening B over it hides the hint without a
    // frame in between.
    hint->Show(canvas, "Go", Callback<>());
    Open("B");
    EXPECT_FALSE(hint->IsShown()) << "what it points at is covered";
}
