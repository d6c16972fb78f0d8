/*
 * Runs the team chat against a server inside the same process and checks that lines, gifts and
 * coins arrive once, whatever happens on the way. Two sides act in turn: the hand plays the user
 * in the game, while Life() lets the mates speak, ask and give on the server. The tests arm a
 * disturbance of the connection first and then trigger the request that it is meant for, because a
 * disturbance set with Once is used up by one request. Afterwards they compare what the client
 * holds with what the server has. Many tests empty the plans of the mates, so that nobody adds
 * lines or gifts that the counts do not expect.
 */
#include "stories/TeamStory.h"

#include "config/Settings.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/Screen.h"
#include "engine/device/SimulatedServices.h"
#include "engine/device/Simulation.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "events/GlobalData.h"
#include "foundation/Format.h"
#include "net/IServiceProvider.h"
#include "net/operations/FriendOperations.h"
#include "net/operations/UserOperations.h"
#include "net/rules/SaveHistory.h"
#include "offers/UserOffers.h"
#include "profile/UserLivesInfo.h"
#include "service/SaveChoice.h"
#include "social/teams/GlobalCommunities.h"
#include "standin/InProcessTransport.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/windows/menu/profile/UserProfileWindow.h"
#include "ui/windows/teams/chat/ChatBaseMessageView.h"
#include "ui/windows/teams/chat/ChatView.h"

namespace {
// Adds to the team story what several chat tests share: a complete act of help under a chosen
// disturbance, the badge as a short string that can be compared, and access to the chat view.
class ChatStory : public TeamStory {
protected:
    /// Gives a mate what was asked for, while the answer meets this. Back come the coins to end with.
    int HelpDuring(Mischief mischief) {
        Join();
        // With no plans left, no mate answers the request before the player does.
        Life().Team.Plans.clear();
        const int coins = Count("Money1");
        Life().Ask(Mate(0), 3);
        // This has to be set before the tap, since the tap sends the request that it applies to.
        hand.Connection().Once(mischief, "cmmnt_items_request_add");
        hand.Tap("BtnHelp");
        // The helper earns two coins. The sum comes from the count before the tap, so a caller can
        // compare it after a restart or a reload too.
        return coins + 2;
    }
    /// As the badge of the teams' tab looks: "", "red 2".
    std::string Badge() {
        // The badge follows changes with a delay, so it is read only after a pause.
        hand.Wait(1.5);
        if (!Hand::Sees("TeamsButton/Waiting")) return std::string();
        const auto hasDisk = [](const char* disk) {
            // A disk may be present but faded out, so it counts as shown only above half opacity.
            // A text without such a disk gives "bare ", which no test expects.
            return std::ranges::any_of(
                Hand::FindAll(disk), [](const Object* shown) { return shown->Get<Image>()->color.a > 0.5f; });
        };
        return (hasDisk("TeamsButton/BgRed")     ? "red "
                : hasDisk("TeamsButton/BgGreen") ? "green "
                                                 : "bare ") +
               Hand::TextOf("TeamsButton/Waiting");
    }
    // With no chat view on the screen, at(0) throws and ends the test instead of reading past the
    // end of the list.
    static ChatView& View() { return *Hand::FindAll("ChatView").at(0)->Get<ChatView>(); }
};
} // namespace

TEST_F(ChatStory, AfterABrokenChannelTheChatMissesAndDoublesNothing) {
    Join();
    Life().Say(Mate(0), "before");
    Life().Treat(Mate(1), 1, 33);
    hand.WaitUntil("its time", [] { return Hand::Sees("TxtTimer") && !Hand::TextOf("TxtTimer").empty(); });
    hand.Tap("BtnTake");
    hand.SetOnline(false);
    hand.Wait(1);
    Life().Say(Mate(0), "meanwhile");
    EXPECT_TRUE(hand.Sees("NoConnection"));

    // The first question after the return gets its answer late. That leaves room for a line to
    // arrive on the new channel before the answer to the older question does.
    hand.Connection().Once(Mischief::Late, "info_server");
    hand.SetOnline(true);
    hand.Wait(7);
    Life().Say(Mate(0), "overtaking");
    hand.Wait(12);
    // The three lines take different ways: one was known before the break, one has to be fetched
    // and one comes in while the fetched answer is still due. A count of 0 means a line was
    // missed, and 2 that it was added from both sources.
    for (const char* words : {"before", "meanwhile", "overtaking"})
        EXPECT_EQ(std::ranges::count(Chat().AllMessages, words, &UserChatMessage::Text), 1) << words;
    EXPECT_EQ(Chat().AllMessages.size(), Life().Team.Chat.size());
    EXPECT_EQ(View().ShownCount(), std::ssize(Chat().AllMessages) + 1);
    EXPECT_EQ(Chat().OtherOfferTeamRewardCount(), 0);
}

TEST_F(ChatStory, TheLinesAreThereAsSoonAsASwipeBringsTheChatIntoSight) {
    const auto reach = [](float share) {
        return Vector2{static_cast<float>(Screen::Width()) * share, static_cast<float>(Screen::Height()) / 2};
    };
    // The finger goes from 90 to 10 percent of the width and stays down, so callers can look at
    // the chat while it is being pulled in. The frame between press and move makes them two
    // separate events. Whoever calls this has to release the pointer.
    const auto beginSwipe = [&] {
        hand.ReachMenu();
        Pointer::Press(reach(0.9f));
        Engine::Frame();
        Pointer::Move(reach(0.1f));
        Engine::Frame();
    };
    Join();
    Life().Team.Plans.clear();
    Chat().SendMessage("Who has any milk?");
    hand.Wait(1);
    // Starting anew gives a chat that has not been opened yet, which is the case where its lines
    // have to be made during the swipe.
    hand.Quit();
    hand.Start();
    beginSwipe();
    EXPECT_TRUE(hand.SeesText("any milk")) << "for the first time after a start";

    // The finger still holds the chat here. The new line has to wait for the release, as a shift
    // of the rows under a finger would be noticed.
    Life().Say(Mate(1), "I do!");
    hand.Wait(1);
    EXPECT_FALSE(hand.SeesText("I do!")) << "nothing moves under the finger";
    Pointer::Release();
    WaitForText("I do!");

    hand.Tap("MainButton");
    hand.Wait(1);
    Life().Say(Mate(1), "Two bottles.");
    hand.Wait(1);
    beginSwipe();
    EXPECT_TRUE(hand.SeesText("Two bottles")) << "what was said while the player was away";
    Pointer::Release();
    hand.Wait(1);

    hand.Tap("MainButton");
    hand.Wait(1);
    hand.SetOnline(false);
    // The client learns of the broken connection through a request that fails. The empty handler
    // takes the failure, which is wanted here.
    Game::ServiceProvider->RequestPromise(ServerUserInfoOperation(false), false).Catch([](const Failure&) {});
    hand.Wait(1);
    beginSwipe();
    EXPECT_TRUE(hand.Sees("NoConnection"));
    hand.SetOnline(true);
    WaitForText("Two bottles");
    Pointer::Release();
    hand.Wait(1);

    hand.Tap("MainButton");
    hand.Wait(1);
    // The second team loses its plans before the player enters it, so that the welcome is the line
    // to look for.
    StandInTeams(hand.Server()).Require(2).Plans.clear();
    Game::Global->Communities->ExitCommunity(*UserCommunity::OwnTeam());
    hand.Wait(1);
    CommunityInfoWindow::Of(2); // as from an invitation
    hand.Tap("CommunityInfoWindow/BtnEnter");
    hand.WaitUntil("the team", [] { return UserCommunity::OwnTeam(); });
    Life().Say(Mate(0), "Welcome!");
    hand.Wait(1);
    beginSwipe();
    EXPECT_TRUE(hand.SeesText("Welcome!")) << "in another team";
    EXPECT_FALSE(hand.SeesText("Two bottles"));
    Pointer::Release();
}

TEST_F(ChatStory, WhoReadsFurtherUpKeepsTheirPlace) {
    Join();
    Life().Team.Plans.clear();
    const auto say = [&](const char* what, int lines) {
        for (int line = 0; line < lines; ++line) {
            if (line % 20 == 0) hand.Pass(60); // nobody may write that fast
            Life().Say(Mate(line % 3), Format("{} {}.", what, line));
        }
    };
    say("line", 40);
    hand.Wait(2);
    hand.Swipe({0.5f, 0.7f}, {0.5f, 0.4f});
    hand.Wait(4);
    // A text that is not found gives the zero vector. The assertion below rules this out for the
    // first reading, as otherwise two failed searches would look like a place that was kept.
    const auto place = [](std::string_view words) {
        const auto texts = Hand::Texts();
        const auto read = std::ranges::find(texts, words, &Text::Get);
        return read == texts.end() ? Vector3() : (*read)->Owner()->Position();
    };
    const std::string read = "line 25.";
    const Vector3 before = place(read);
    ASSERT_NE(before, Vector3());
    // The events build on each other and run in this order on the same chat. After each of them
    // the line has to stand at the height it had before the first.
    const std::pair<const char*, std::function<void()>> events[] = {
        {"a line", [&] { say("hm", 1); }},
        {"an absence", [&] { hand.LeaveFor(10); }},
        {"many lines in an absence",
         [&] {
             Scene::ApplicationPause(true);
             say("news", 30);
             Scene::ApplicationPause(false);
         }},
        {"lines that the server has dropped",
         [&] {
             auto& chat = Life().Team.Chat;
             chat.erase(chat.begin(), chat.begin() + 10);
             std::erase_if(chat, [](const ServerChatMessage& line) { return line.Text == "line 35."; });
             hand.LeaveFor(10);
         }},
    };
    for (const auto& [what, happens] : events) {
        happens();
        hand.Wait(3);
        EXPECT_NEAR(place(read).y, before.y, 0.01) << what;
        EXPECT_EQ(Chat().AllMessages.size(), Life().Team.Chat.size()) << what;
    }
    // At the bottom the opposite rule holds: the view follows the newest line, also after an
    // absence.
    View().ScrollToBottom();
    hand.LeaveFor(10);
    hand.Wait(3);
    Life().Say(Mate(1), "at the end");
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("at the end"));
}

TEST_F(ChatStory, APressOnHelpHoldsWhileTheChatIsReadAnew) {
    Join();
    Life().Team.Plans.clear();
    Life().Ask(Mate(0), 3);
    hand.WaitUntil("the request", [] { return Hand::Sees("BtnHelp"); });
    const int coins = Count("Money1");
    bool isAsked = false;
    // The flag is only ever switched on, so requests that follow the question do not clear it.
    hand.Server().Heard.Add(
        log, [&](const std::string& what, std::string_view) { isAsked |= what == "info_server"; });
    hand.LeaveFor(10);
    Life().Say(Mate(1), "news");
    // The button is pressed before the answer arrives and released after it. If reading the chat
    // anew replaced the button in between, the release would find nothing that was pressed and no
    // reward would come.
    Pointer::Press(*Hand::PointOn(*Hand::FindAll("BtnHelp").front()));
    hand.WaitUntil("the question", [&] { return isAsked; });
    // This waits for the data. The half second after it lets the view catch up while the finger is
    // still down.
    hand.WaitUntil("the answer", [] { return Chat().AllMessages.back()->Text() == "news"; });
    hand.Wait(0.5);
    Pointer::Release();
    hand.WaitUntil("the reward", [&] { return Count("Money1") == coins + 2; });
    EXPECT_TRUE(hand.SeesText("news"));
}

TEST_F(ChatStory, ALineOfTheChatOrSomeTimeShowsThatTheConnectionIsBack) {
    Join();
    Life().Team.Plans.clear();
    // A line from a mate proves the connection at once, so one second is enough. Without one the
    // client has to find out by itself and gets ten.
    for (const bool hearsALine : {true, false}) {
        hand.Connection().FromNowOn(Mischief::LosingAnswer);
        Game::ServiceProvider->RequestPromise(ServerUserInfoOperation(false), false)
            .Catch([](const Failure&) {});
        hand.Wait(1);
        ASSERT_TRUE(hand.Sees("NoConnection"));
        hand.Connection().FromNowOn(Mischief::None);
        if (hearsALine) Life().Say(Mate(0), "still here");
        hand.Wait(hearsALine ? 1 : 10);
        EXPECT_FALSE(hand.Sees("NoConnection"));
    }
}

TEST_F(ChatStory, ALineWrittenOnADeviceThatAnotherHasReplacedTellsSo) {
    Expect("Err seq");
    Join();
    // The server now holds another session key than this client, as it would after a start on a
    // second device. The next message is the first request to meet the difference.
    ++hand.Server().Accounts.Find(CurrentUid())->SessionKey;
    Chat().SendMessage("anybody?");
    hand.WaitFor<InfoWindow>();
    EXPECT_TRUE(hand.SeesText(Game::Localize("second_game_copy")));
}

TEST_F(ChatStory, TheWriterHearsOfALineThatDidNotGetThrough) {
    Expect("Refused");
    Join();
    // One case is a server that says no, the other a request that fails. Both have to leave the
    // text in the field, so that the second tap on the pen brings it back and sending it again
    // succeeds.
    for (const Mischief mischief : {Mischief::Refusing, Mischief::Failing}) {
        hand.Connection().Once(mischief, "cmmntchat");
        hand.Tap("BtnMessage");
        hand.Type("MessageInput", "anybody?");
        hand.Tap("MessageSubmit");
        WaitForText("Try again");
        hand.WaitUntil("the note's end", [] { return !Hand::SeesText("Try again"); });
        hand.Tap("BtnMessage");
        EXPECT_EQ(hand.TextOf("MessageInput"), "anybody?");
        hand.Tap("MessageSubmit");
        hand.WaitUntil("the line", [] { return Chat().AllMessages.back()->Text() == "anybody?"; });
    }
}

TEST_F(ChatStory, ADoubledTapBeginsALineOrEndsItThoughTheOtherButtonComesUpThere) {
    Join();
    hand.Tap("BtnMessage");
    // The point is taken while the field is open and used for all later taps. Pen and arrow share
    // this spot, so the second tap of a pair lands on the button that has just replaced the first.
    const Vector2 arrow = *Hand::PointOn(*Hand::FindAll("MessageSubmit").front());
    hand.Tap("MessageSubmit");
    // The first pair of taps has to open the field and the second pair has to close it. If both
    // taps of a pair counted, the field would be back in its old state after each pair.
    for (const bool isWriting : {true, false}) {
        hand.Wait(1);
        for (int tap = 0; tap < 2; ++tap) {
            Pointer::Press(arrow);
            hand.Wait(0.05);
            Pointer::Release();
            hand.Wait(0.1);
        }
        EXPECT_EQ(hand.CanTap("MessageInput"), isWriting);
    }
}

TEST_F(ChatStory, WhatWasMissedComesAlsoWhenTheFirstAskingFailsOrIsOutOfDate) {
    Join();
    const auto missing = [this](const char* words) {
        hand.SetOnline(false);
        hand.Wait(1);
        Life().Say(Mate(0), words);
        hand.SetOnline(true);
    };
    const auto count = [](const char* words) {
        return std::ranges::count(Chat().AllMessages, words, &UserChatMessage::Text);
    };
    Expect("can't be read");
    Expect("Query Error");
    // In these three cases the first question after the return brings nothing usable: it fails,
    // its answer is garbled or its answer is lost. The line can then come only through a further
    // question, and still it may appear just once.
    for (const auto& [mischief, words] : {std::pair{Mischief::Failing, "first"},
                                          {Mischief::Garbling, "next"},
                                          {Mischief::LosingAnswer, "last"}}) {
        hand.Connection().Once(mischief, "info_server");
        missing(words);
        hand.Wait(20);
        EXPECT_EQ(count(words), 1) << words;
    }

    hand.Connection().Once(Mischief::Late, "info_server");
    missing("second");
    hand.Wait(5);
    // This line is younger than the state that the late answer describes. Taking that answer as
    // the whole chat would drop it.
    missing("third"); // while the answer without it is on its way
    hand.Wait(15);
    EXPECT_EQ(std::pair(count("second"), count("third")), std::pair(1L, 1L));
}

TEST_F(ChatStory, WhatIsSaidWhileTheGameIsAwayForAMomentIsThere) {
    Join();
    // Pause and return follow each other without any time in between, so a rule that waits for a
    // long absence would miss the line.
    Scene::ApplicationPause(true);
    Life().Say(Mate(0), "meanwhile");
    Scene::ApplicationPause(false);
    WaitForText("meanwhile");
}

TEST_F(ChatStory, PushLinksThatOpenTogetherAskOnceForWhatWasMissed) {
    Join();
    int questions = 0;
    // The comparison adds 1 for this request and 0 for the others.
    hand.Server().Heard.Add(
        log, [&](const std::string& what, std::string_view) { questions += what == "info_server"; });
    const auto expect = [&](int most, const std::string& missed) {
        hand.Wait(0.2);
        Life().Say(Mate(0), missed); // while the links open
        // The chat is looked at only once the game is loaded, since a reload may be under way when
        // the wait begins.
        hand.WaitUntil(missed, [&] {
            return Game::IsLoaded && std::ranges::count(Chat().AllMessages, missed, &UserChatMessage::Text);
        });
        hand.Wait(5);
        // The count has to match exactly, and the exchange sets it back to 0 for the next case.
        EXPECT_EQ(std::exchange(questions, 0), most) << missed;
    };
    // The line is said 0.2 seconds after the return, before the delay of 0.3 is over, so it falls
    // into the time when the links are opening.
    hand.Connection().Delay = 0.3f;
    hand.LeaveFor(10);
    expect(1, "during the return");
    Game::Reload(false, true);
    // One question is already counted when the line is said, so the total of two allows for one
    // more after it.
    hand.WaitUntil("the first question", [&] { return questions > 0; });
    expect(2, "during the start");
    hand.Connection().Delay = 2;
    hand.LeaveFor(10);
    expect(2, "on a slow line");
}

TEST_F(ChatStory, WhatIsSaidWhileTheStartWaitsForTheServerIsInTheChat) {
    Join();
    bool isAsked = false;
    hand.Server().Heard.Add(
        log, [&](const std::string& what, std::string_view) { isAsked |= what == "info_server"; });
    hand.Connection().Once(Mischief::Late, "info_server");
    Game::Reload(false, true);
    // The line is said after the question has reached the server and before its late answer is
    // back. It has to survive the rest of the loading.
    hand.WaitUntil("the question", [&] { return isAsked; });
    Life().Say(Mate(0), "meanwhile");
    hand.WaitUntil("the line", [] {
        return Game::IsLoaded && std::ranges::count(Chat().AllMessages, "meanwhile", &UserChatMessage::Text);
    });
}

TEST_F(ChatStory, WhatComesDuringALevelStaysWhenTheWholeChatHasWaitedForTheLevelsEnd) {
    Join();
    Life().Team.Plans.clear();
    Life().Say(Mate(0), "before");
    hand.Tap("MainButton");
    hand.EnterLevel();
    // Somebody has looked at the game on a tablet. The answer that tells so waits for the level's end.
    ServerUser& saved = *hand.Server().Accounts.Find(CurrentUid())->Profile;
    // An entry that this device does not know makes the saved game differ from the one being
    // played, so the return from the absence opens the choice between them.
    SaveHistory history = SaveHistory::Of(saved);
    history.Add("the daily present");
    history.WriteTo(saved);
    hand.LeaveFor(10);
    hand.Wait(2);
    ASSERT_TRUE(SaveChoice::IsOpen());

    hand.Pass(Hand::Minutes(5));
    // A line, a treat and a pass arrive while the answer is held back until the level ends. That
    // answer is older than they are and must not replace them.
    Life().Say(Mate(0), "meanwhile");
    Life().Treat(Mate(1), 1, 33);
    Life().GivePass(Mate(1), "cafe");
    hand.WinLevel();
    hand.ReachMenu();
    ASSERT_FALSE(SaveChoice::IsOpen());
    for (const char* words : {"before", "meanwhile"})
        EXPECT_EQ(std::ranges::count(Chat().AllMessages, words, &UserChatMessage::Text), 1) << words;
    // One treat and one pass make two. They are counted together because either of them could be
    // lost to the older answer.
    EXPECT_EQ(Chat().OtherOfferTeamRewardCount() + Chat().GetCommunityGiftsCount(), 2);
}

TEST_F(ChatStory, WhatIsSentAgainBecauseItsAnswerWasLostCountsOnce) {
    Join();
    // The server carries the request out and only the answer disappears, so the client has to send
    // it again without knowing that it worked.
    hand.Connection().Once(Mischief::LosingAnswer, "cmmnt_items_request_send");
    const Promise<> asked = Chat().SendItemRequest(3, 5);
    Chat().SendMessage("ok"); // the queue holds both until the player has heard of the connection
    hand.Tap("NoConnectionWindow/Btn");
    hand.WaitUntil("the answer", [&] { return asked.IsResolved(); });
    hand.Wait(2);
    Chat().SendMessage("ok"); // but this is said twice
    hand.Wait(2);
    // There were two calls with the same text. One line would mean that the second was mistaken
    // for a repetition, and three that the repetition was taken for a new line.
    EXPECT_EQ(std::ranges::count(Chat().AllMessages, "ok", &UserChatMessage::Text), 2);
}

TEST_F(ChatStory, RecipesAndTheHelpersCoinsComeOnceAlsoWhenAnswersAreLost) {
    const int coins = HelpDuring(Mischief::LosingAnswer);
    hand.Wait(2);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins);

    const int recipes = Count("virtual_col_tnt");
    // Only the first of the following fetches loses its answer, so the total mixes a repeated
    // fetch with ordinary ones.
    hand.Connection().Once(Mischief::LosingAnswer, "cmmnt_items_request_get");
    const int request = Life().Ask(CurrentUid(), 50);
    Life().Team.Plans.clear();
    // The gifts come two seconds apart and are fetched in turn. Three mates give one each, hence
    // the three recipes in the count below.
    for (const std::size_t mate : {0, 1, 2}) {
        hand.Wait(2);
        Life().Give(Mate(mate), CurrentUid(), request);
    }
    hand.WaitUntil("all gifts", [] {
        // There may be no collection yet, so its existence is tested before it is asked.
        return Chat().LastUserRequestCollection() && Chat().LastUserRequestCollection()->IsTaken();
    });
    hand.ReachMenu();
    EXPECT_EQ(Saved("virtual_col_tnt"), recipes + 3);
    EXPECT_TRUE(IsAtRest());

    hand.Tap("CollectionsButton");
    hand.Tap("RequestTabButton");
    hand.Wait(1);
    EXPECT_EQ(hand.FindAll("BtnTake").size(), 3u);
}

TEST_F(ChatStory, TheLevelsAndNamesOfTheMatesAreKeptUpWith) {
    Join();
    StandInAccount& mo = hand.Server().Accounts.Create();
    mo.Level = 20;
    Life().Enter(mo.Uid);
    hand.Wait(2);
    // The new name is set after the mate has joined, so the client has already stored the old one
    // and has to learn of the change by itself.
    mo.Rename("Mo");
    hand.Pass(Hand::Hours(9));
    hand.Wait(2);
    // The client keeps a mate's level in two parts, the score and the league scores. Their sum has
    // to equal the single number of the server.
    for (const CommunityParticipant& mate : UserCommunity::OwnTeam()->Participants)
        EXPECT_EQ(mate.Score() + mate.User->LeagueScores(), Life().Teams.LevelOf(mate.User->Uid()))
            << mate.User->Name();
    EXPECT_EQ(UserChatMessage::GetNameByUid(mo.Uid), "Mo");
}

TEST_F(ChatStory, WhoLeavesTakesTheirRequestAlong) {
    Join();
    Life().Team.Plans.clear();
    const std::string mate = Mate(0);
    Life().Ask(mate, 3);
    hand.WaitUntil("the request", [] { return Hand::Sees("BtnHelp"); });
    // The request is not withdrawn by itself. It has to go from the chat together with the mate
    // who made it.
    Life().Leave(mate);
    hand.WaitUntil("its end", [] { return !Hand::Sees("BtnHelp"); });
}

TEST_F(ChatStory, TheHelpersCoinsComeAlsoWhenTheGameIsKilledBeforeTheAnswer) {
    const int coins = HelpDuring(Mischief::Late);
    hand.Wait(1);
    // The server has heard the request but the game has not heard the answer, so after the next
    // start the coins cannot depend on anything kept in memory.
    hand.Kill();
    hand.Start();
    hand.ReachMenu();
    hand.Wait(3);
    EXPECT_EQ(Saved("Money1"), coins);
}

TEST_F(ChatStory, TheHelpersCoinsComeAlsoWhileTheGameLoadsAnew) {
    const int coins = HelpDuring(Mischief::Late);
    // The wait ends a quarter of a second before the late answer is due, so the answer arrives in
    // the middle of the reload.
    hand.Wait(InProcessTransport::LateSeconds - 0.25);
    Game::Reload(false, true);
    hand.ReachMenu();
    hand.Wait(10);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins);
    EXPECT_TRUE(IsAtRest());
}

TEST_F(ChatStory, WhatBelongsTogetherReachesTheServerTogether) {
    const int coins = HelpDuring(Mischief::None);
    hand.Wait(2);
    // The profile is read straight from the server. The coins and the record of the gifts taken
    // have to be there together, as a game that found one without the other could not tell whether
    // the help was already paid.
    const ServerUser& kept = *hand.Server().Accounts.Find(CurrentUid())->Profile;
    EXPECT_EQ(kept.Items->GetCount(1), coins);
    EXPECT_EQ(kept.Settings.Get("team_gifts_taken"),
              Game::ServiceProvider->Data()->Setting("team_gifts_taken"));
}

TEST_F(ChatStory, TheHelpersCoinsComeOnceWhenTheGameHasLoadedAnewBeforeTheAnswer) {
    const int coins = HelpDuring(Mischief::Late);
    Game::Reload(true, true);
    hand.ReachMenu();
    // Here the game has loaded completely before the answer to the old request is due. The wait
    // covers its arrival, so a second payment would show up in the count.
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Saved("Money1"), coins);
}

TEST_F(ChatStory, RecipesComeOnceWhenTheGameHasLoadedAnewBeforeTheAnswer) {
    Join();
    const int recipes = Saved("virtual_col_tnt");
    bool isAsked = false;
    hand.Server().Heard.Add(log, [&](const std::string& what, std::string_view) {
        isAsked |= what == "cmmnt_items_request_get";
    });
    hand.Connection().Once(Mischief::Late, "cmmnt_items_request_get");
    Life().Ask(CurrentUid(), 50);
    // The plans stay in place up to here, because a mate has to give of their own accord before
    // there is anything to fetch. That can take a while, hence the longer limit.
    hand.WaitUntil("the request", [&] { return isAsked; }, 90);
    Life().Team.Plans.clear(); // nobody else gives
    Game::Reload(true, true);
    hand.ReachMenu();
    hand.Wait(InProcessTransport::LateSeconds);
    EXPECT_EQ(Saved("virtual_col_tnt"), recipes + 1);
}

TEST_F(ChatStory, GiftsThatCouldNotBeFetchedWhileTheClockWasAheadComeWhenItIsRight) {
    Join();
    Life().Team.Plans.clear();
    const int recipes = Count("virtual_col_tnt"), request = Life().Ask(CurrentUid(), 50);
    Life().Team.Plans.clear();
    // The first fetch fails, so the gift stays on the server as something still to be fetched.
    hand.Connection().Once(Mischief::Failing, "cmmnt_items_request_get");
    Life().Give(Mate(0), CurrentUid(), request);
    hand.Wait(2);
    hand.SetOnline(false);
    // The clock jumps two hours ahead while the game is offline and later goes back by the same
    // amount. A next attempt that was planned by the wrong clock would lie two hours away, but the
    // gift has to come within the ordinary wait.
    hand.Pass(Hand::Hours(2));
    hand.Wait(12);
    hand.Pass(-Hand::Hours(2));
    hand.SetOnline(true);
    hand.WaitUntil("the gift", [&] { return Saved("virtual_col_tnt") == recipes + 1; });
}

TEST_F(ChatStory, WhatWasBegunForOneTeamIsNotSaidToTheNext) {
    Join();
    hand.Tap("BtnMessage");
    hand.Type("MessageInput", "between us");
    // The draft is still in the field when the player is removed. It must be gone when the field
    // opens again in the second team.
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    WaitForText("no longer in this team");
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    hand.Tap("Team2/BtnJoin");
    hand.WaitFor<CommunityInfoWindow>();
    hand.Back();
    hand.Tap("BtnMessage");
    EXPECT_EQ(hand.TextOf("MessageInput"), "");
}

TEST_F(ChatStory, WhoIsRemovedKeepsWhatTheOthersHaveGivenMeanwhile) {
    Join();
    Life().Team.Plans.clear();
    // Four lives are taken away first, so that the two given ones have room and can be seen in the
    // count.
    Game::User->Lives->Remove(4);
    const int recipes = Count("virtual_col_tnt"), lives = Count("Live");
    const auto beGiven = [&](int item) {
        const int request = Life().Ask(CurrentUid(), item);
        for (std::size_t mate : {0, 1}) Life().Give(Mate(mate), CurrentUid(), request);
    };
    // Gifts and removal both happen while the player is offline. On the return the game learns of
    // them together and has to collect the gifts although the team is gone.
    hand.SetOnline(false);
    beGiven(3);
    beGiven(50);
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    hand.SetOnline(true);
    hand.WaitUntil("the news", [] { return !UserCommunity::OwnTeam(); });
    hand.Wait(20);
    hand.ReachMenu();
    // Two mates gave one of each item, so both counts grow by two.
    EXPECT_EQ(std::pair(Saved("virtual_col_tnt"), Saved("Live")), std::pair(recipes + 2, lives + 2));
}

TEST_F(ChatStory, NothingCanBeAskedForWithoutAWait) {
    Join();
    // With no waiting time known for an item, the request has to be refused rather than treated as
    // one that needs no wait.
    hand.Server().Rules.Settings->COMMUNITY_REQUEST_ITEM_TIMERS.clear();
    EXPECT_THROW(Life().Ask(Mate(0), 3), StandInRefusal);
}

TEST_F(ChatStory, AGarbledAnswerToHelpIsNoRefusal) {
    Expect("can't be read");
    Expect("Query Error");
    // The help has been given and only its answer cannot be read. Taking that for a refusal would
    // cost the player the two coins.
    const int coins = HelpDuring(Mischief::Garbling);
    hand.Wait(2);
    hand.ReachMenu();
    EXPECT_EQ(Saved("Money1"), coins);
}

TEST_F(ChatStory, TheBadgeCountsWhatMayBeAskedForAndThenWhatWaits) {
    EXPECT_EQ(Badge(), "green !");
    hand.Give("virtual_col_tnt", 3);
    Join();
    Life().Ask(Mate(0), 3);
    Life().Treat(Mate(1), 1, 33);
    EXPECT_EQ(Badge(), "green 1"); // lives: of recipes the player has enough
    hand.SetOnline(false);
    EXPECT_EQ(Badge(), "");
    Life().Ask(CurrentUid(), 3);
    Life().Team.Plans.clear();
    hand.SetOnline(true);
    hand.Wait(12);
    // Once the player's own request is under way, the badge turns to what waits: the mate's
    // request and the treat make two. Taking the treat leaves one.
    EXPECT_EQ(Badge(), "red 2");
    hand.Tap("BtnTake");
    EXPECT_EQ(Badge(), "red 1");
    hand.SetOnline(false);
    EXPECT_EQ(Badge(), "");
}

TEST_F(ChatStory, TheBadgeHasItsDiskAlsoWhenItChangedDuringALevel) {
    hand.Give("virtual_col_tnt", 3);
    Join();
    Life().Team.Plans.clear();
    hand.Tap("MainButton");
    EXPECT_EQ(Badge(), "green 1");
    hand.EnterLevel();
    // Both requests change the badge while the level covers the menu. What it shows afterwards has
    // to include the coloured disk and not just the number.
    Life().Ask(CurrentUid(), 3);
    Life().Ask(Mate(0), 3);
    hand.WinLevel();
    hand.ReachMenu();
    EXPECT_EQ(Badge(), "red 1");
}

TEST_F(ChatStory, ALeaderSeesWhoWantsToJoinUntilTheChatWasOpenedNotJustPassed) {
    Join();
    Life().Team.Plans.clear();
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::COLEADER);
    Life().Team.Type = GlobalCommunity::COMMUNITY_TYPE_REQUEST;
    hand.Tap("MainButton");
    hand.Wait(2);
    Life().Apply("9040");
    // The count is read two seconds after the tap, when the change of tabs is over.
    const auto after = [this](const char* tab) {
        hand.Tap(tab);
        hand.Wait(2);
        return Chat().PlayerRequestsCount();
    };
    // The order of these steps matters. Visiting other tabs keeps the count at 1, opening the chat
    // still shows it, and leaving the chat sets it to 0.
    EXPECT_EQ(after("CardCollectionsButton"), 1);
    EXPECT_EQ(after("MainButton"), 1);
    EXPECT_EQ(after("TeamsButton"), 1);
    EXPECT_EQ(after("MainButton"), 0);
}

TEST_F(ChatStory, ABoughtTeamPackIsAnnouncedOnceAndIsForTheOthers) {
    Join();
    Life().Team.Plans.clear();
    hand.Tap("MainButton");
    hand.Offer("to");
    hand.ReachMenu();
    hand.Tap("OfferTeamHUDIcon/Button");
    // The announcement reaches the server but its answer is lost, so it is sent again. One treat
    // and one notification show that the repetition was recognised.
    hand.Connection().Once(Mischief::LosingAnswer, "fllogs2");
    hand.Tap("Pack2/BtnBuy");
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    WaitForText(Game::Localize("chat_offer_team_desc_2"), 120);
    hand.Wait(60);
    EXPECT_EQ(Life().Team.Treats.size(), 1u);
    EXPECT_EQ(Chat().AllNotification.size(), 1u);
    // The treat is for the mates, so the buyer gets no button to take it.
    EXPECT_FALSE(hand.Sees("BtnTake"));

    Game::Global->Communities->ExitCommunity(*UserCommunity::OwnTeam());
    hand.Tap("MainButton");
    hand.Wait(3);
    EXPECT_FALSE(hand.Sees("OfferTeamHUDIcon")) << "nobody would get the team's share";
}

TEST_F(ChatStory, TheTeamGetsItsShareOfAPackThatIsPaidForAsItsOfferEnds) {
    Join();
    Life().Team.Plans.clear();
    hand.Tap("MainButton");
    hand.Offer("to");
    hand.ReachMenu();
    hand.Tap("OfferTeamHUDIcon/Button");
    // The shop answers after five seconds. In the meantime the clock is moved on by just the time
    // the offer has left, so the payment is confirmed after the offer has ended.
    Simulation::Answer("buy", {.delay = 5});
    hand.Tap("Pack2/BtnBuy");
    hand.Pass(Game::User->Offers->GetByType("to")->TimeLeft());
    hand.WaitUntil("the team's share", [&] { return Life().Team.Treats.size() == 1; });
    hand.ReachMenu();
    EXPECT_FALSE(hand.Sees("OfferTeamHUDIcon"));
}

TEST_F(ChatStory, AfterALongAbsenceTheTeamIsThereAndAPhonesKeyboardWritesToIt) {
    Join();
    hand.LeaveFor(Hand::Hours(5));
    hand.WaitUntilEntered();
    hand.ReachMenu();
    hand.Tap("TeamsButton");
    const auto keyboard = Make<SimulatedKeyboard>();
    OutsideServices::All().keyboard = keyboard;
    using enum ScreenKeyboard::State;
    for (const auto& [words, ending] :
         {std::pair("never mind", Cancelled), {"I am", Closed}, {" back", Done}}) {
        hand.Tap("BtnMessage");
        keyboard->text += words;
        hand.Wait(0.1);
        keyboard->state = ending;
        hand.Wait(0.5);
    }
    EXPECT_EQ(Chat().AllMessages.back()->Text(), "I am back");
    EXPECT_EQ(Chat().AllMessages.size(), Life().Team.Chat.size());
}

TEST_F(ChatStory, WhoTapsThePenTwiceOnAPhoneSaysItOnce) {
    Join();
    const auto keyboard = Make<SimulatedKeyboard>();
    OutsideServices::All().keyboard = keyboard;
    const std::size_t lines = Chat().AllMessages.size();
    hand.Tap("BtnMessage");
    keyboard->text = "Hel";
    // The second tap comes in the middle of the word. It must neither send "Hel" nor clear it, so
    // that the one line in the end is "Hello".
    hand.Tap("BtnMessage");
    keyboard->text += "lo";
    hand.Wait(0.1);
    keyboard->state = ScreenKeyboard::State::Done;
    hand.Wait(1);
    EXPECT_EQ(Chat().AllMessages.size(), lines + 1);
    EXPECT_EQ(Chat().AllMessages.back()->Text(), "Hello");
}

TEST_F(ChatStory, APhonesKeyboardGoesWithTheChatOfWhoIsRemoved) {
    Join();
    const auto keyboard = Make<SimulatedKeyboard>();
    OutsideServices::All().keyboard = keyboard;
    hand.Tap("BtnMessage");
    hand.Wait(1);
    // Without an open keyboard the wait for its closing would prove nothing.
    ASSERT_EQ(keyboard->state, ScreenKeyboard::State::Open);
    Life().SetRole(Mate(0), CurrentUid(), TeamChanges::Roles::REMOVED);
    hand.WaitUntil("the keyboard to go", [&] { return keyboard->state == ScreenKeyboard::State::Closed; }, 5);
}

TEST_F(ChatStory, OlderLinesComePageByPageAndOnlyThoseInSightAreActive) {
    Join();
    Life().Team.Plans.clear();
    // The 41 lines come in one push, more than two pages of 20, so the view has to hold some back
    // at first.
    ServerCommunity news;
    for (int i = 0; i < 41; ++i)
        news.Chat.push_back({.Time = 1000 + i, .SenderId = Mate(0), .Text = Format("line {}.", i)});
    Life().Teams.Push(Life().Team, news);
    hand.Wait(2);
    EXPECT_EQ(View().ShownCount(), 20);
    // Its time lies before that of the other new lines, so it belongs at the far end although it
    // arrives last.
    Life().Teams.Push(Life().Team,
                      {.NewMessage = ServerChatMessage{.Time = 5, .SenderId = Mate(0), .Text = "oldest"}});
    // Each jump to the top asks for one more page. It goes from 20 to 40, then to 43 with what is
    // left, and the third jump finds nothing older and changes nothing.
    for (const int shown : {40, 43, 43}) {
        View().Get<ScrollRect>()->SetPosition({0, 1});
        hand.Wait(0.5);
        EXPECT_EQ(View().ShownCount(), shown);
        hand.Wait(1);
    }
    EXPECT_TRUE(hand.SeesText("oldest"));
    // The view counts 43 rows, but fewer than 12 entries may exist as objects, as those out of
    // sight need none.
    EXPECT_LT(View().Owner()->AllBelow<UserChatEntryView>().size(), 12);
}

/// A view for each would hold the frame for seconds.
TEST_F(ChatStory, OfAThousandLinesAtOnceOnlyTheNewestAreMade) {
    Join();
    Life().Team.Plans.clear();
    const std::int64_t now = Clock::Utc();
    for (int i = 0; i < 1000; ++i)
        Life().Teams.Push(Life().Team,
                          {.NewMessage = ServerChatMessage{
                               .Time = now + i, .SenderId = Mate(0), .Text = Format("line {}.", i)}});
    hand.Wait(1);
    EXPECT_GE(Chat().AllMessages.size(), 1000u);
    // The data holds all the lines while the view starts with one page. A line that comes later
    // adds one row and makes no further page appear.
    EXPECT_EQ(View().ShownCount(), ChatView::PAGE_SIZE);
    EXPECT_TRUE(hand.SeesText("line 999."));
    Life().Teams.Push(Life().Team, {.NewMessage = ServerChatMessage{
                                        .Time = now + 1000, .SenderId = Mate(0), .Text = "the last one"}});
    hand.Wait(1);
    EXPECT_TRUE(hand.SeesText("the last one"));
    EXPECT_EQ(View().ShownCount(), ChatView::PAGE_SIZE + 1);
}

TEST_F(ChatStory, WhatOthersWroteStaysPlainAndInsideItsRow) {
    Join();
    // The samples are markup, one very long word, many line breaks with broken UTF-8 at the end,
    // and signs from several scripts. The byte ff is not valid anywhere in UTF-8, and c3 begins a
    // pair whose second byte is missing.
    const std::string writings[] = {"<size=900%><color=red>@1</color><br>", std::string(10'000, 'W'),
                                    "a\n\n\n\n\n\n\nb\xff\xc3", "𓂀 ابج 字"};
    // The drawn letters may exceed their box by 8 in width and 16 in height. A letter with a
    // colour of its own would mean that the markup was obeyed instead of shown as text.
    const auto checkAll = [](const Object* root) {
        for (Text* text : root->AllBelow<Text>()) {
            const Rect box = text->Owner()->OwnRect(), letters = text->Letters().Bounds();
            EXPECT_LE(letters.width, box.width + 8)
                << text->Owner()->Name() << ": " << text->Get().substr(0, 60);
            EXPECT_LE(letters.height, box.height + 16)
                << text->Owner()->Name() << ": " << text->Get().substr(0, 60);
            for (const TextLetter& letter : text->Letters().Letters()) EXPECT_FALSE(letter.hasColor);
        }
    };
    Life().Ask(Mate(0), 3);
    for (const std::string& writing : writings) {
        // The same writing becomes the name and description of the team, the first name of its
        // members and a chat line, so one push tests the chat, the team window and the profile.
        ServerCommunity news = Life().Teams.Roster(Life().Team);
        news.Data->Name = news.Data->Description.emplace(writing);
        for (auto& [uid, user] : news.ServerUsers) user.Info->FirstName = writing;
        news.Chat = {{.Time = Clock::Utc(), .Type = 1, .Uid1 = Mate(0)}};
        news.NewMessage = ServerChatMessage{.Time = Clock::Utc(), .SenderId = Mate(0), .Text = writing};
        Life().Teams.Push(Life().Team, news);
        hand.Wait(0.2);
        checkAll(hand.FindAll("ChatPanel").at(0));
        hand.Tap("BtnInfo");
        checkAll(hand.WaitFor<CommunityInfoWindow>()->Owner());
        hand.Back();
        hand.Wait(1);
        UserProfileWindow::Of(Game::User->Community->GetUserData(Mate(0)));
        checkAll(hand.WaitFor<UserProfileWindow>()->Owner());
        EXPECT_TRUE(hand.Sees("UserProfileWindow/Community"));
        hand.Back();
        hand.Wait(1);
    }

    GetRatingOperation::Response answer;
    ServerUserRatingData& page = answer.GetGlobal().Rating.Make().ServerUsersWorld.Make();
    // Places count from 1, so the first user gets the id 501. The increment stands in the last use
    // of the number, as the lines before it need the same value.
    for (int place = 1; const std::string& writing : writings) {
        const std::string uid = std::to_string(500 + place);
        page.Communities[place] = {.Id = place, .Name = writing};
        page.Data[uid].Info = ServerUserInfo{.Uid = uid, .FirstName = writing};
        page.Data[uid].Community.Make().Id = place;
        page.Data[uid].Place = place++;
    }
    // The answer has to be in place before the tap on the button, which makes the game ask for the
    // ratings.
    hand.Connection().AnswerOnce(WriteJson(answer), "getrating");
    hand.Tap("RatingsButton");
    hand.Tap("PlayersTab");
    // These letters come from the second writing, so the page is checked only after the prepared
    // answer is on it.
    WaitForText("WWW");
    checkAll(hand.FindAll("PlayersPage").at(0));
}

TEST_F(ChatStory, TheAgeOfALineHasTwoPartsWhereOneWouldSayTooLittle) {
    // The values lie around the borders. 60 seconds are still "just now" and 61 are a minute.
    // 10'900 seconds are 3 hours and 1 minute, but from three hours on the minutes are dropped.
    // 90'000 seconds are exactly 25 hours and still give "1d", one second more gives "1d 1h", and
    // at 50 hours the hours are dropped too.
    const std::pair<int, const char*> cases[] = {{60, "just now"}, {61, "1m"},     {10'799, "2h 59m"},
                                                 {10'900, "3h"},   {90'000, "1d"}, {90'001, "1d 1h"},
                                                 {180'000, "2d"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(ChatBaseMessageView::GetElapsedTimeLocalized(seconds), text);
}
