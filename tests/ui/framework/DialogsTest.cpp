/*
 * Opens the game's dialogs and checks how they close, what they answer and which window may open
 * next. Tests press buttons found by their label or use the back key, give windows time with
 * Settle, and count callbacks in calls. A dialog that cannot open or is destroyed still has to
 * answer, so the tests follow flows that wait on a callback or promise to their end.
 */
#include "WindowsTest.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/operations/ChatOperations.h"
#include "net/query/QueryManager.h"
#include "ui/framework/SortingOrders.h"
#include "ui/framework/controls/buttons/ButtonText.h"
#include "ui/framework/windows/ConfirmScreen.h"
#include "ui/framework/windows/Loader.h"
#include "ui/framework/windows/NoConnectionWindow.h"

namespace {
class DialogsTest : public WindowsTest {
protected:
    // Needs the exact label and gives null if no button below the window has it.
    static Object* ButtonWith(const AbstractWindow* window, const std::string& label) {
        for (ButtonText* button : window->Owner()->AllBelow<ButtonText>())
            if (button->GetText() == label) return button->Owner();
        return nullptr;
    }
    static std::vector<std::string> Texts(const AbstractWindow* window) {
        std::vector<std::string> texts;
        for (const Text* text : window->Owner()->AllBelow<Text>())
            if (!text->Get().empty()) texts.push_back(text->Get());
        return texts;
    }
    void Settle() { Engine::RunSeconds(0.5); }

    int calls = 0;
};
} // namespace

TEST_F(DialogsTest, InfoHasAButtonThatClosesAndActs) {
    InfoWindow* window = InfoWindow::Of("Title", "Text");
    // The last argument, false, adds the second button locked, so tapping it leaves the window
    // open.
    window
        ->AddButton(ButtonTemplate::GreenSquareButtonWithText, "Go", nullptr, {windows, [this] { ++calls; }})
        ->AddButton(ButtonTemplate::RedSquareButtonWithText, "Not now", nullptr, {}, false)
        ->FinishAddingButtons();
    Settle();
    TapOn(ButtonWith(window, "Not now"));
    EXPECT_FALSE(window->IsClosing()) << "a locked button";
    TapOn(ButtonWith(window, "Go"));
    EXPECT_TRUE(window->IsClosing());
    EXPECT_EQ(calls, 1);
}

TEST_F(DialogsTest, InfoWithoutItsCrossStillHearsTheBackKey) {
    InfoWindow* window = InfoWindow::Of("Title", "Text", false);
    Settle();
    EXPECT_FALSE(window->Owner()->FindBelow("Close")->Active());
    Back();
    EXPECT_TRUE(window->IsClosing());
    window = InfoWindow::Of("Title", "Text");
    Settle();
    TapOn(window->Owner()->FindBelow("Close"));
    EXPECT_TRUE(window->IsClosing());
}

TEST_F(DialogsTest, AnErrorWaitsForItsButton) {
    Open("Other");
    // The callback opens a window itself: new windows are refused while the error is up, and that
    // must be over before it runs.
    InfoWindow::OfError("server_not_available", "broken",
                        {windows, [this] {
                             ++calls;
                             EXPECT_TRUE(Open("After")) << "the lock is gone before the callback runs";
                         }});
    auto* window = windows->GetOpenWindow<InfoWindow>();
    EXPECT_EQ(Texts(window), (std::vector<std::string>{"Error", "broken", "Ok"}));
    Settle();
    Back();
    EXPECT_FALSE(window->IsClosing());
    EXPECT_FALSE(window->Owner()->FindBelow("Close")->Active());
    EXPECT_FALSE(Open("Another"));
    TapOn(ButtonWith(window, "Ok"));
    EXPECT_EQ(calls, 1);
}

/// A window that may not close until a request answers must not keep the dialog about that request away.
TEST_F(DialogsTest, AnErrorOpensOverAWindowThatMayNotClose) {
    AbstractWindow* waiting = Open("Waiting");
    waiting->CanClose = false;
    InfoWindow::OfError("game_logic_error", "", {});
    EXPECT_NE(windows->CurrentScreen.Get().Get(), waiting);
    Settle();
    TapOn(ButtonWith(windows->CurrentScreen.Get(), "Ok"));
    Settle();
    EXPECT_EQ(windows->CurrentScreen.Get().Get(), waiting);
    // The waiting window was covered, not closed, and is in sight again once the error goes.
    EXPECT_FALSE(waiting->IsMinimized);
}

TEST_F(DialogsTest, WhoeverIsRefusedGoesOnAfterTheOneInTheWay) {
    // The first dialog opens and the other two find it in their way. The callbacks add 1, 10 and
    // 100, so 111 shows that one back key let each run exactly once.
    NoConnectionWindow::Of({windows, [this] { ++calls; }});
    InfoWindow::OfError("server_not_available", "", {windows, [this] { calls += 10; }});
    NoConnectionWindow::Of({windows, [this] { calls += 100; }});
    Settle();
    EXPECT_EQ(calls, 0);
    Back(); // runs the callback just as the button does
    Settle();
    EXPECT_EQ(calls, 111);
    EXPECT_TRUE(Open("Next"));
}

TEST_F(DialogsTest, ARequestThatHoldsTheInputLetsItsFailureBeClosed) {
    const auto queries = Make<QueryManager>();
    queries->Server = "https://host/";
    // A second, unrelated hold: the input must be free under the dialog even while this one is not
    // released.
    LockHold other = Locker::Hold("other");
    for (int attempt = 0; attempt < 2; ++attempt) {
        queries->RequestPromise(ChatSendMessageOperation(1, "Hello"));
        Settle();
        ASSERT_TRUE(windows->GetOpenWindow<NoConnectionWindow>());
        EXPECT_FALSE(Game::Locker->IsLocked);
        EXPECT_GT(windows->HOLDER()->Get<Canvas>()->order, SortingOrders::Preloader);
        other.Release();
        // The second round drops the requests while the dialog is still open; closing it
        // afterwards must leave no window, no lock and the usual canvas order.
        if (attempt == 1) queries->ResetManager();
        Back();
    }
    Settle();
    EXPECT_EQ(windows->OpenedWindowsCount(), 0);
    EXPECT_FALSE(Game::Locker->IsLocked);
    EXPECT_EQ(windows->HOLDER()->Get<Canvas>()->order, SortingOrders::Windows);
}

TEST_F(DialogsTest, WithoutAnyWindowsFlowsGoOn) {
    // The fixture's own pointer stays and serves as the callbacks' owner. The question answers no
    // at once, and the errors run their callbacks within two frames.
    Game::Windows = nullptr;
    EXPECT_FALSE(ConfirmScreen::Of("Title", "Text").Get());
    EXPECT_FALSE(InfoWindow::Of("Title", "Text"));
    NoConnectionWindow::Of({windows, [this] { ++calls; }});
    InfoWindow::OfError("server_not_available", "", {windows, [this] { ++calls; }});
    Engine::RunFrames(2);
    EXPECT_EQ(calls, 2);
}

TEST_F(DialogsTest, AnErrorWhoseButtonIsMissingCanBeClosed) {
    // Leaves the error without its Ok button. The back key, refused by an error that has its
    // button, then closes it and runs the callback.
    ButtonsDictionary::Shared() = ButtonsDictionary(ButtonsDictionary::Templates());
    InfoWindow::OfError("server_not_available", "", {windows, [this] { ++calls; }});
    Settle();
    Back();
    EXPECT_EQ(calls, 1);
}

TEST_F(DialogsTest, AQuestionIsAnsweredByItsButtonsOnly) {
    // Null means the back key, which answers no like the second button.
    const struct {
        const char* press;
        bool answer;
    } cases[] = {{"yes", true}, {"Leave", false}, {nullptr, false}};
    for (const auto& [press, answer] : cases) {
        const Promise<bool> result = ConfirmScreen::Of("Title", "Text", "", "yes", "Leave");
        Engine::RunSeconds(1); // it can be read by then
        if (press)
            TapOn(ButtonWith(windows->CurrentScreen.Get(), press));
        else
            Back();
        ASSERT_TRUE(result.IsResolved());
        EXPECT_EQ(result.Get(), answer);
        Settle();
    }
    // While new windows are locked the question is not shown and is answered no at once.
    windows->AddNewWindowsCreationAvailableLockOnce("key");
    EXPECT_FALSE(ConfirmScreen::Of("Title", "Text").Get());
}

TEST_F(DialogsTest, TheSpinnerThatIsAskedForWhileItGoesComesBack) {
    Object* object = Object::NewRect("Loader", canvas);
    Object* back = Object::NewRect("Back", object);
    back->Add<Image>()->color.a = 0;
    auto* loader = object->Add<Loader>();
    loader->SetBack(back->Get<Image>());
    object->SetActive(false);
    EXPECT_FALSE(loader->IsShowing());

    loader->Show();
    Engine::RunSeconds(1);
    EXPECT_EQ(back->Get<Image>()->color.a, loader->AlphaBack);
    loader->Hide();
    // Asks again 0.2 seconds into the hiding; the old fade must not switch off a spinner that is
    // wanted again.
    Engine::RunSeconds(0.2);
    loader->Show({windows, [this] { ++calls; }});
    Engine::RunSeconds(1);
    EXPECT_TRUE(loader->IsShowing());
    EXPECT_EQ(back->Get<Image>()->color.a, loader->AlphaBack);
    TapOn(back);
    EXPECT_EQ(calls, 1);
    Engine::RunSeconds(1);
    EXPECT_FALSE(loader->IsShowing());
}

TEST_F(DialogsTest, TheSpinnerNeitherFlashesForAQuickAnswerNorLiesOverWhatALateOneHasBrought) {
    auto* loader = Template("Kit/Spinner").Make<Loader>(canvas);
    const Image* picture = loader->Owner()->Find("Image")->Get<Image>();
    loader->Show();
    Engine::RunSeconds(0.05);
    EXPECT_LT(picture->color.a, 0.2f);
    Engine::RunSeconds(1);
    EXPECT_EQ(picture->color.a, 1);
    loader->Hide();
    // No frame runs between Hide and this check, so the picture has to be gone within the call.
    EXPECT_EQ(picture->color.a, 0);
}

TEST_F(DialogsTest, TheFadingSpinnerTakesNoTapsButTheSecondOneOfWhatWasAnswered) {
    Object* sells = Object::NewRect("Sells", canvas);
    Object* leadsOn = Object::NewRect("Leads on", canvas);
    for (Object* object : {sells, leadsOn}) {
        object->Add<Image>();
        object->Add<Button>()->OnClick(windows, [this] { ++calls; });
    }
    // Away from the first button, so a tap on one does not hit the other.
    leadsOn->SetAnchoredPosition({0, 300});
    auto* loader = Template("Kit/Spinner").Make<Loader>(canvas);
    TapOn(sells);
    EXPECT_EQ(calls, 1);
    loader->Show();
    TapOn(leadsOn);
    EXPECT_EQ(calls, 1);
    TapOn(sells);
    loader->Hide();
    // The hiding spinner lets a tap through to the other button, but swallows one on the button
    // that was pressed before it came.
    TapOn(sells);
    EXPECT_EQ(calls, 1);
    TapOn(leadsOn);
    EXPECT_TRUE(loader->IsShowing());
    EXPECT_EQ(calls, 2);
}

TEST_F(DialogsTest, AWindowThatIsDestroyedCountsAsClosed) {
    const Promise<bool> answer = ConfirmScreen::Of("Title", "Text");
    const Promise<> allClosed = windows->WhenAllClosed();
    // Destroyed without being closed: the question counts as answered no and the wait for closed
    // windows ends, given two frames.
    windows->CurrentScreen.Get()->Owner()->Destroy();
    Engine::RunFrames(2);
    EXPECT_TRUE(answer.IsResolved() && !answer.Get());
    EXPECT_TRUE(allClosed.IsResolved());
}

TEST_F(DialogsTest, OneThatVanishesAtOnceDoesNotHideTheOneBelowFromWhoeverWaits) {
    Open("Below");
    InfoWindow* top = Open("Top");
    top->Close();
    // Cuts the closing short. The window below is still open, so the wait must not end.
    top->Owner()->DestroyNow();
    EXPECT_TRUE(windows->WhenAllClosed().IsPending());
}

TEST_F(DialogsTest, OfTwoClosedTogetherTheLowerOneStaysOutOfSight) {
    InfoWindow* below = Open("Below");
    Settle();
    InfoWindow* top = Open("Top");
    Settle();
    top->Close();
    // Closing the top window brings back the one below, but this one is closing as well and must
    // not appear for a moment.
    below->Close();
    Engine::RunFrames(3);
    EXPECT_TRUE(below->IsMinimized.Get());
}
