/*
 * Plays the hunger event through its life: invitation, round, win or loss, pause and next run.
 * Announce sends a timetable, StartEvent joins, and EndLevel reports a level through the profile's
 * record, as Kitchen needs to be told of it. Three spans of time meet here and must be kept apart:
 * the run of 5000 seconds, the round of 1000 unless a test sets another, and the pause of 600
 * after a loss. Many tests end one and watch the others.
 */
#include "events/hunger/UserFireHunger.h"

#include "PlayerTest.h"
#include "config/items/StaticProfileItem.h"
#include "core/GameLocalization.h"
#include "engine/time/Engine.h"
#include "profile/UserRegisterData.h"
#include "ui/windows/events/hunger/HungerCrowdNumbers.h"

class HotKitchen : public PlayerTest {
protected:
    // The run began a second ago and ends 5000 seconds from the present time, so announcing after
    // a long Pass still gives an open run. Two steps win it, and 1500 coins are to be shared.
    static void Announce(int id, const std::string& settings = R"("round_time":1000)") {
        Receive(R"({"global":{"hunger":{"schedule":[{"id":)" + std::to_string(id) +
                R"(,"type":"fire","stime":)" + In(-1) + R"(,"etime":)" + In(5000) +
                R"(,"players":30,"pause":600,"steps":2,"reward":[{"id":1,"cnt":1500}],"settings":{)" +
                settings + "}}]}}}");
    }
    static UserFireHunger& Kitchen() { return *UserFireHunger::Current(); }
    // The record is changed first and then handed to the event, which does not see the change by
    // itself. StartEvent must have come before, as the record is followed without a check.
    static void EndLevel(bool isWon) {
        ServerFireEventData& record = *Profile().GetHunger().Fire;
        isWon ? record.AddWinScore(0) : record.SetLose(0);
        Kitchen().Update(record);
    }
};

TEST_F(HotKitchen, AWinnerIsPaidOnceAndIsThrough) {
    Announce(5);
    EXPECT_TRUE(Kitchen().NeedWindowShow() && Kitchen().NeedShowAlarm());
    Kitchen().StartEvent();
    EXPECT_TRUE(Kitchen().CanPlay());
    EXPECT_FALSE(Kitchen().NeedWindowShow() || Kitchen().NeedShowAlarm());
    EndLevel(true);
    // The second win completes the two steps, so the prize is due.
    EndLevel(true);
    EXPECT_TRUE(Kitchen().CanTakeReward());
    EXPECT_EQ(Kitchen().GetWinners().size(), 2u);
    Game::Localization->Load({{"achieved", "Done"}, {"completed", "Over"}});
    EXPECT_EQ(Kitchen().TimeLeftString(), "Done");

    const int before = Count(Coins);
    // Ending twice must pay once. The 500 coins are a third of the 1500, and the second and the
    // two frames give a late payment the time to show.
    Kitchen().EndEvent(true);
    Kitchen().EndEvent(true);
    Pass(1);
    Engine::Frame();
    Engine::Frame();
    EXPECT_EQ(Count(Coins), before + 500);
    EXPECT_FALSE(Kitchen().NeedShowIcon() || Kitchen().CanTakeReward());
}

TEST_F(HotKitchen, LosingTheLastLevelIsNoWin) {
    Announce(5);
    Kitchen().StartEvent();
    // One win and then a loss at the last step: the event is over for the player, and ending it
    // succeeds with an empty reward. The icon stays on for the pause.
    EndLevel(true);
    EndLevel(false);
    EXPECT_FALSE(Kitchen().CanTakeReward() || Kitchen().CanPlay());
    Game::Localization->Load({{"achieved", "Done"}, {"completed", "Over"}});
    EXPECT_EQ(Kitchen().TimeLeftString(), "Over");
    EXPECT_TRUE(Kitchen().EndEvent(true).Get().empty());
    EXPECT_TRUE(Kitchen().OnLoseState() && Kitchen().NeedShowIcon());

    // One second more than the pause of 600. The run still has over 4000 seconds, so the player
    // may start again.
    Pass(601);
    EXPECT_FALSE(Kitchen().OnLoseState());
    Kitchen().StartEvent();
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchen, WhoIsOutReadsWhetherAndWhenTheyMayComeBack) {
    // Without hurry there is time for the pause, and the text names its 10 minutes. After 4500
    // seconds about 500 are left, less than the pause, so no return is promised and no pause
    // follows.
    for (const int hurry : {0, 4500}) { // the run lasts for 5000 seconds, and the pause for ten minutes
        Announce(5);
        Kitchen().StartEvent();
        EndLevel(false);
        Pass(hurry);
        const bool isPromised = Kitchen().DescFail().find("10m") != std::string::npos;
        EXPECT_EQ(isPromised, hurry == 0);
        Kitchen().EndEvent(false);
        EXPECT_EQ(Kitchen().OnLoseState(), isPromised);
        // Lets a pause run out, so that the next case can start.
        Pass(600);
    }
}

TEST_F(HotKitchen, TheInvitationTellsHowLongOneMayPlayAndNotHowLongOneMayJoin) {
    // 86400 seconds are 24 hours and stay so, although the run itself is over much sooner. 1000
    // seconds are 16 minutes and 40 seconds.
    const std::pair<const char*, const char*> cases[] = {
        {R"("round_time":86400)", "you have 24h to"},
        {R"("round_time":1000)", "you have 16m 40s to"},
        {"", "you have 1h to"}, // as long as the run
    };
    for (const auto& [settings, words] : cases) {
        Announce(5, settings);
        EXPECT_THAT(Kitchen().StartDesc(), testing::HasSubstr(words));
    }
}

TEST_F(HotKitchen, TheNextRunInvitesAPlayerWhoLeftTheLastOneUnfinished) {
    for (const bool isStartedAnew : {true, false}) {
        SCOPED_TRACE(isStartedAnew);
        // The two cases use runs 7 and 8, then 5 and 6, so neither meets a run that the other has
        // joined.
        Announce(5 + 2 * isStartedAnew);
        Kitchen().StartEvent();
        EXPECT_EQ(Kitchen().TimeLeft(), 1000);
        Pass(1500);
        // The round of 1000 is over, and the time left is now that of the run: 5000 less 1500.
        EXPECT_EQ(Kitchen().TimeLeft(), 3500);
        EXPECT_FALSE(Kitchen().CanPlay());

        // Takes the clock well past the old run, whose round was neither won nor lost, before the
        // new one is announced.
        Pass(9000);
        Announce(6 + 2 * isStartedAnew);
        Give(Coins, 1); // saves the timetable too
        if (isStartedAnew) Restart();
        Pass(1);
        EXPECT_FALSE(Kitchen().IsInited());
        EXPECT_TRUE(Kitchen().NeedWindowShow() && Kitchen().NeedShowIcon());
        Pass(5000);
        EXPECT_FALSE(Kitchen().NeedShowIcon()); // that run is over, too
    }
}

TEST_F(HotKitchen, AWrongClockEndsNoRoundThatLastsLongerThanItsRun) {
    // The round outlasts its run by 4000 seconds, so at 6000 the player is still in it, even with
    // run 6 on the timetable.
    Announce(5, R"("round_time":9000)");
    Kitchen().StartEvent();
    Pass(6000);
    Announce(6);
    // At 9500 the round of 9000 seems to be over. Turning the clock back to 6000 must bring it
    // back, so passing the end may not erase anything.
    Pass(3500);
    EXPECT_FALSE(Kitchen().IsInited());
    Pass(-3500);
    EXPECT_TRUE(Kitchen().CanPlay());
}

TEST_F(HotKitchen, WhoHasLostIsInvitedToTheNextRunAtOnce) {
    int run = 5;
    for (const bool hasReadIt : {false, true}) {
        SCOPED_TRACE(hasReadIt);
        Announce(run);
        Kitchen().StartEvent();
        EndLevel(true);
        EndLevel(false);
        if (hasReadIt) Kitchen().EndEvent(false);
        // A player who has not closed the loss is freed when the round of 1000 runs out; one who
        // has needs no wait, not even for the pause.
        Pass(hasReadIt ? 0 : 1500); // or the round goes on
        Announce(++run);
        for (const char* when : {"at once", "after a restart"}) {
            SCOPED_TRACE(when);
            EXPECT_FALSE(Kitchen().IsInited() || Kitchen().OnLoseState());
            // 5000 seconds are 1 hour, 23 minutes and some seconds, the whole new run. A leftover
            // of the old round or pause would show another time.
            EXPECT_EQ(Kitchen().TimeLeftString(), "1h 23m");
            Give(Coins, 1); // saves the timetable too
            Restart();
        }
        ++run;
    }
}

TEST_F(HotKitchen, ARivalsNameAndPictureAreNeverThePlayers) {
    const auto wear = [](int id) { User().SetAvatar(static_cast<StaticProfileItem*>(ItemOf(id)), nullptr); };
    // The event may have been joined under the default uid or after the change to "7". In both
    // orders the player must not turn up among their own rivals.
    for (const bool isAlreadyIn : {false, true}) { // when the player gets an account
        User().RegisterData->ChangeUid(UserData::DEFAULT_UID, "");
        Restart();
        Announce(5);
        wear(101);
        if (isAlreadyIn) Kitchen().StartEvent();
        User().RegisterData->ChangeUid("7", "secret");
        // The picture changes after the uid, so one taken from the player's earlier state would be
        // 101 and not 102.
        wear(102);
        if (!isAlreadyIn) Kitchen().StartEvent();
        EndLevel(true);
        EXPECT_EQ(User().Avatar.Get(), ItemOf(102)) << isAlreadyIn;
        EXPECT_NE(User().FirstName(), "Robin");
        EXPECT_FALSE(std::ranges::count(Kitchen().Others(), &User(), &Keep<UserData>::Get));
    }
}

TEST_F(HotKitchen, TheCrowdNeverShowsMorePlayersThanThereAre) {
    Announce(5);
    Kitchen().StartEvent();
    UserFireHunger& hunger = Kitchen();
    // From 5 players to 1, four stand and all four fall; from 5 to 4, one falls. From 30 to 20,
    // ten are gone, but only two to four are shown falling. After a loss nobody falls although one
    // has left, and at a score of 200 nobody stands.
    const struct {
        int seenScore, seenPlayers, players;
        bool isLost;
        int leastStanding, mostStanding, leastFalling, mostFalling;
    } rooms[] = {
        {0, 30, 20, false, 10, 12, 2, 4}, {0, 30, 30, false, 10, 12, 0, 0}, {0, 30, 29, true, 10, 12, 0, 0},
        {0, 5, 1, false, 4, 4, 4, 4},     {0, 5, 4, false, 4, 4, 1, 1},     {0, 0, 0, false, 0, 0, 0, 0},
        {200, 30, 3, false, 0, 0, 0, 0},
    };
    for (const auto& room : rooms) {
        hunger.LastSeenScore = room.seenScore;
        hunger.LastSeenPlayersCount = room.seenPlayers;
        hunger.PlayersCount = room.players;
        hunger.IsLose = room.isLost;
        // The numbers may lie anywhere in a range, so each room is drawn thirty times.
        for (int draw = 0; draw < 30; ++draw) {
            const int standing = HungerCrowdNumbers::Standing(hunger),
                      falling = HungerCrowdNumbers::Falling(hunger, standing);
            // Clamping leaves a number within the limits unchanged, so one comparison checks both
            // ends and prints the number that was outside.
            EXPECT_EQ(standing, std::clamp(standing, room.leastStanding, room.mostStanding)) << &room - rooms;
            EXPECT_EQ(falling, std::clamp(falling, room.leastFalling, room.mostFalling)) << &room - rooms;
        }
    }
}
