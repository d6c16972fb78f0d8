#include "UserTest.h"
#include "engine/data/Files.h"
#include "engine/time/Clock.h"
#include "net/query/SignedRequest.h"
#include "net/records/BaseApiResponse.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/events/EventCalendar.h"
#include "standin/events/EventRooms.h"
#include "standin/people/InventedWords.h"
#include "standin/teams/TeamChanges.h"

#include <regex>

namespace {
/// Ann plays among the stand-in's own people, and nobody else does.
class InventedPeopleTest : public UserTest {
protected:
    // MondayMorning is 08:00 UTC: the value leaves 28800 seconds after whole days, and that day is
    // a Monday. Tests that name an hour or a weekday's event count from here.
    static constexpr std::int64_t Hour = CalendarRow::Hour, Day = CalendarRow::Day,
                                  MondayMorning = 1'799'049'600;

    // The clock is held before the server is made, so its first start falls on MondayMorning. Only
    // Ann's uid is kept, because Restart destroys the server and the account object with it.
    InventedPeopleTest() {
        LoadPackaged();
        Clock::HoldUtc(MondayMorning);
        Restart();
        StandInAccount& account = server->Accounts.Create();
        account.Level = 30;
        account.Rename("Ann");
        ann = account.Uid;
    }
    ~InventedPeopleTest() override { Clock::HoldUtc(-1); }

    /// From what the last request has left.
    void Restart() {
        // Cleared first, so the old server is gone before the new one opens the same folder. A
        // plain assignment would build the new one while the old one still lived.
        server = nullptr;
        server = Make<StandInServer>(home);
    }
    // Goes through Handle with a signature in front of the JSON, as a request from the game would,
    // and parses the answer. Ann's key is looked up each time, since the server may have been
    // replaced.
    BaseApiResponse Look() {
        const Json request = Json::Map{
            {"action", "info_server"}, {"uid", ann}, {"auth_key", server->Accounts.Find(ann)->AuthKey}};
        const std::string json = request.Print();
        const std::string answer = server->Handle("/api.php", SignedRequest::Signature(json) + json).bytes;
        return ReadJson<BaseApiResponse>(answer);
    }
    // The time is taken when the object is made, so call this again after moving the clock. Its
    // Team refers to the server's own record and can be read after the temporary is gone, but not
    // across a Restart.
    TeamChanges Team(int id) { return {*server, StandInTeams(*server).Require(id), Clock::Utc()}; }
    // Enters the room directly, without a request. An event of this type must be running at the
    // held time, as the result of Running is used unchecked.
    BaseApiResponse Join(const char* type) {
        StandInCall call{*server, *server->Accounts.Find(ann), Clock::Utc()};
        BaseApiResponse answer;
        EventRooms::Join(call, type, EventCalendar::Running(type, call.Now)->Id, answer);
        return answer;
    }
    /// By what they are called: levels, points, and everything that was said.
    std::map<std::string, int> Figures() {
        const BaseApiResponse answer = Look();
        std::map<std::string, int> figures;
        for (const InventedPlayer& player : InventedPlayer::All())
            figures["level of " + player.Uid] = StandInTeams(*server).LevelOf(player.Uid);
        for (const auto& [uid, points] : answer.Global->Contests->Weekly->Room->UsersScores)
            if (uid != ann) figures["points of " + uid] = points;
        return figures;
    }

    const std::string home = StandInServer::UsualFolder();
    std::string ann;
    Keep<StandInServer> server;
};
} // namespace

TEST_F(InventedPeopleTest, WhoSpeaksIsAwakeAndHasSomethingNewToSay) {
    Team(1).Enter(ann);
    std::int64_t last = 0;
    ServerChatMessage before;
    std::map<std::string, int> said;
    for (std::int64_t time = MondayMorning; time < MondayMorning + 14 * Day; time += 5 * Hour) {
        Clock::HoldUtc(time);
        Look();
        // The hours since 1970 start at a multiple of 4 and grow by 5, so Ann speaks on every
        // fourth look, 20 hours apart.
        if (time / Hour % 4 == 0) Team(1).Say(ann, "Hello everybody");
        for (const ServerChatMessage& line : Team(1).Team.Chat) {
            if (line.Time <= last) continue;
            // Ann's lines are remembered too, although they are not judged: a mate may speak twice
            // running if she spoke in between.
            const ServerChatMessage previous = std::exchange(before, line);
            const InventedPlayer* speaker = InventedPlayer::Find(line.SenderId);
            if (!speaker) continue;
            // Asks for the speaker's next time at play from two seconds before the line; if that
            // comes after the line, the speaker was away when it was said.
            EXPECT_LE(speaker->NextAtPlay(line.Time - 2), line.Time) << "asleep: " << line.Text;
            EXPECT_NE(line.Text, previous.Text);
            EXPECT_NE(line.SenderId, previous.SenderId);
            EXPECT_LE(++said[line.SenderId + line.Text], 1) << line.Text;
        }
        last = Team(1).Team.Chat.back().Time;
    }
    // Over 14 days this allows 26 to 99 lines, or roughly two to seven a day.
    EXPECT_GT(said.size(), 25u);
    EXPECT_LT(said.size(), 100u);
}

TEST_F(InventedPeopleTest, AMonthHasNoLongSilence) {
    Team(1).Enter(ann);
    std::int64_t last = MondayMorning;
    for (int look = 0; look < 60; ++look) {
        Clock::HoldUtc(Clock::Utc() + 12 * Hour);
        Look();
        for (const ServerChatMessage& line : Team(1).Team.Chat) {
            if (line.Time <= last) continue;
            EXPECT_LT(line.Time - last, 60 * Hour) << "before: " << line.Text;
            last = line.Time;
            // Local hour of the day: minutes since 1970 plus the zone offset, turned into hours.
            // At 08:00 UTC with an offset of 120 minutes this gives 10. Bedtime wraps past
            // midnight, hence the "or" in its check.
            const auto hour = (last / 60 + Clock::ZoneOffsetMinutes(last)) / 60 % 24;
            if (line.Text.starts_with("Good morning")) EXPECT_TRUE(hour >= 5 && hour < 11) << hour;
            if (line.Text.starts_with("Bedtime")) EXPECT_TRUE(hour >= 20 || hour < 3) << hour;
        }
    }
}

TEST_F(InventedPeopleTest, WhatAMateTreatsTheTeamToLastsAsLongAsThatOfTheSamePackBoughtByThePlayer) {
    Team(1).Enter(ann);
    std::map<int, int> minutes; // of endless lives, by pack
    for (int day = 0; day < 200; ++day) {
        Clock::HoldUtc(Clock::Utc() + Day);
        Look();
        for (const ServerChatMessageNotification& treat : Team(1).Team.Treats)
            minutes[treat.Index.value()] =
                StaticData::Find(&StaticData::Items, treat.Item.value())->Value / 60;
    }
    // Comparing whole maps fails on a wrong length, on a pack that never turned up in the 200 days
    // and on an unexpected one. Item values are divided from seconds, so 900 becomes 15.
    EXPECT_EQ(minutes, (std::map<int, int>{{1, 15}, {2, 30}, {3, 60}}));
}

TEST_F(InventedPeopleTest, WhoNamesALevelIsUnderstood) {
    Team(1).Enter(ann);
    const InventedWords& words = InventedWords::Now();
    std::vector<const char*> tips{words.Talk[2], words.Talk[8], words.Talk[28]};
    tips.insert(tips.end(), words.Talk + 100, words.Talk + 107);
    // Ann stands at level 30, and the answer depends on the level she names: her own brings a tip,
    // the one just behind her a cheer, and a far one such as 300 no more than a hello.
    const std::pair<const char*, std::vector<const char*>> talks[] = {
        {"How do I beat level 30?", tips},
        {"Finally! 29 was hard", {std::begin(words.Cheers), std::end(words.Cheers)}},
        {"Level 300 must be something", {std::begin(words.Hellos), std::end(words.Hellos)}},
    };
    for (const auto& [said, answers] : talks) {
        SCOPED_TRACE(said);
        std::string answer;
        // Each try moves the clock nine and a half hours in all, so a question asked while the
        // mates are away is repeated at another time of day. The first line later than Ann's is
        // taken as the answer.
        for (int tries = 0; tries < 12 && answer.empty(); ++tries) {
            Clock::HoldUtc(Clock::Utc() + 9 * Hour);
            Look();
            Team(1).Say(ann, said);
            const std::int64_t when = Team(1).Team.Chat.back().Time;
            Clock::HoldUtc(Clock::Utc() + Hour / 2);
            Look();
            const std::vector<ServerChatMessage>& chat = Team(1).Team.Chat;
            const auto next = std::ranges::find_if(chat, [&](const auto& line) { return line.Time > when; });
            if (next != chat.end()) answer = next->Text;
        }
        EXPECT_TRUE(std::ranges::any_of(answers, [&](const char* each) {
            return InventedWords::FillingIn(answer, each).has_value();
        })) << answer;
    }
}

TEST_F(InventedPeopleTest, WhoScrollsUpReadsNoSentenceTwice) {
    for (const char* language : {"en", "ja"}) {
        SCOPED_TRACE(language);
        InventedWords::Spoken = language;
        const int team = *language == 'e' ? 1 : 2;
        Team(team).Enter(ann);
        // These are sentences 85 to 99. They are fetched after the language is set, because Now
        // depends on it.
        const std::span<const char* const> ofFamily(InventedWords::Now().Talk + 85, 15);
        std::map<std::string, std::string> speakers;
        for (int day = 1; day <= 90; ++day) {
            Clock::HoldUtc(Clock::Utc() + Day);
            Look();
            if (day % 15 > 0) continue;
            // Begun anew at each check, every 15 days: a sentence may return over the months, but
            // not within the chat that can be read at one time.
            std::set<std::string> read;
            const std::vector<const char*> sentences = InventedWords::Now().Sentences();
            for (const ServerChatMessage& line : Team(team).Team.Chat) {
                const auto said = std::ranges::find_if(sentences, [&](const char* sentence) {
                    return InventedWords::FillingIn(line.Text, sentence).has_value();
                });
                if (said == sentences.end()) continue;
                EXPECT_TRUE(read.insert(*said).second) << line.Text;
                // Speakers are remembered across the checks. A family sentence may pass to
                // somebody else only once its former speaker has left the team. At its first use
                // the former speaker is an empty uid.
                const std::string former = std::exchange(speakers[*said], line.SenderId);
                if (std::ranges::find(ofFamily, *said) != ofFamily.end() && former != line.SenderId)
                    EXPECT_FALSE(Team(team).Team.Members.Has(former)) << line.Text;
            }
            if (day >= 45) EXPECT_GT(read.size(), 80u) << day;
        }
        Team(team).Leave(ann);
    }
    // Spoken is global, and the fixture does not set it, so later tests would go on in Japanese.
    InventedWords::Spoken = "en";
}

TEST_F(InventedPeopleTest, AfterALongAbsenceTheyHaveGoneOnTalking) {
    Team(1).Enter(ann);
    for (const int days : {12, 365}) {
        // The whole absence is caught up in a single look, once for 12 days and then for a year.
        Clock::HoldUtc(Clock::Utc() + days * Day);
        Look();
        int recent = 0;
        for (const ServerChatMessage& line : Team(1).Team.Chat) recent += line.Time > Clock::Utc() - 7 * Day;
        EXPECT_GT(recent, 4) << days;
        EXPECT_GT(Team(1).Team.Chat.back().Time, Clock::Utc() - 3 * Day) << days;
    }
}

TEST_F(InventedPeopleTest, WhatHasBeenSeenStaysSo) {
    Team(1).Enter(ann);
    Join("weekly");
    auto seen = Figures();
    std::vector<ServerChatMessage> chat = Team(1).Team.Chat;
    // Some steps go backwards, and even then no level or score may drop below what was seen.
    for (const std::int64_t later :
         {3 * Hour, 9 * Hour, -Hour / 2, 2 * Hour, -20 * Hour, 5 * Hour, 2 * Day}) {
        Clock::HoldUtc(Clock::Utc() + later);
        // What is only in memory is lost, and happens again just so.
        Engine::RunSeconds(1.1);
        // A copy, since Restart destroys the server whose chat this is. It holds what the running
        // server has added so far, and the new server must arrive at the same lines.
        const std::vector<ServerChatMessage> live = Team(1).Team.Chat;
        Restart();
        const auto now = Figures();
        for (const auto& [what, figure] : seen) EXPECT_GE(now.at(what), figure) << what << " after " << later;
        const std::vector<ServerChatMessage>& kept = Team(1).Team.Chat;
        // Stops the test here, because the loop below indexes kept by the length of live.
        ASSERT_GE(kept.size(), live.size());
        for (std::size_t i = 0; i < live.size(); ++i) EXPECT_EQ(kept[i].Text, live[i].Text);
        for (std::size_t i = 0; i < chat.size(); ++i) EXPECT_EQ(kept[i].Text, chat[i].Text);
        seen = now;
        chat = kept;
    }
    EXPECT_GT(chat.size(), 8u);
}

TEST_F(InventedPeopleTest, AClockThatWasAYearAheadLeavesNobodyAhead) {
    const auto levels = [this] {
        Look();
        std::vector<int> levels;
        for (const InventedPlayer& player : InventedPlayer::All()) levels.push_back(server->LevelOf(player));
        return levels;
    };
    Clock::HoldUtc(MondayMorning + 30 * Day);
    const std::vector<int> before = levels();
    Clock::HoldUtc(MondayMorning + 395 * Day);
    EXPECT_GT(levels()[0], before[0]);
    Clock::HoldUtc(MondayMorning + 30 * Day);
    // Going back must give exactly the earlier levels, so nothing gained in the year ahead may
    // stick.
    EXPECT_EQ(levels(), before);

    const std::string file = home + "/common.json", saved = Files::ReadText(file);
    // 31536000 seconds are the 365 days that the clock was ahead. The check that the text changed
    // makes sure the pattern was found; otherwise the restart would prove nothing.
    const std::string former =
        std::regex_replace(saved, std::regex(R"("set_back":0)"), R"("set_back":31536000)");
    ASSERT_NE(former, saved);
    Files::WriteText(file, former);
    Restart();
    EXPECT_EQ(levels(), before) << "A former version has counted the year";
}

TEST_F(InventedPeopleTest, AClockThatWasAheadAtTheFirstStartHoldsNobodyUp) {
    Look();
    Clock::HoldUtc(MondayMorning - 365 * Day);
    Look();
    const int first = server->LevelOf(InventedPlayer::All()[0]);
    // This is still 335 days before the first start, yet levels must already grow.
    Clock::HoldUtc(Clock::Utc() + 30 * Day);
    Look();
    EXPECT_GT(server->LevelOf(InventedPlayer::All()[0]), first);
}

TEST_F(InventedPeopleTest, AGameOfAFormerVersionGoesOnFromWhatWasSeenThere) {
    Join("weekly");
    Look();
    for (const std::string& file : {home + "/common.json", home + "/players/" + ann + ".json"}) {
        // Matches a field together with the comma before it, so the JSON stays valid once it is
        // removed: ,"hour":12 goes as a whole, and so does a flat array up to its first closing
        // bracket.
        const std::regex added(
            R"x(,"(former_people|hour|set_back|run_start|told|rivals)":(\[[^\]]*\]|-?\d+))x");
        Files::WriteText(file, std::regex_replace(Files::ReadText(file), added, ""));
    }
    Clock::HoldUtc(MondayMorning + 4 * Hour);
    Restart();
    auto seen = Figures();
    // Exact figures at 12:00 UTC on that Monday for a save without the added fields. Changing how
    // levels or points are worked out would break them; the days that follow only require that
    // nothing falls.
    const std::pair<const char*, int> told[] = {
        {"level of 9002", 29}, {"level of 9004", 23}, {"level of 9016", 154},
        {"level of 9045", 15}, {"points of 9045", 6}, {"points of 9028", 5},
        {"points of 9016", 3}, {"points of 9004", 1}, {"points of 9032", 0},
    };
    for (const auto& [what, figure] : told) EXPECT_EQ(seen[what], figure) << what;
    for (int day = 0; day < 3; ++day) {
        Clock::HoldUtc(Clock::Utc() + Day);
        Restart();
        const auto now = Figures();
        for (const auto& [what, figure] : seen) EXPECT_GE(now.at(what), figure) << what;
        seen = now;
    }
}

TEST_F(InventedPeopleTest, StandWhereTheirLevelAllowsAndBeginWithTheRun) {
    for (const SavedTeam& team : StandInTeams(*server).All())
        for (const auto& [uid, member] : team.Members)
            EXPECT_GE(StandInTeams(*server).LevelOf(uid), team.MinLevel) << team.Name << " has " << uid;

    const struct {
        const char* type;
        int level, rivals;
        const EventRoomData& (*room)(const ServerGlobalData&);
    } events[] = {
        {"delivery", 24, 4,
         [](const auto& all) -> const EventRoomData& { return *all.Races->Delivery->Room; }},
        {"midnight", 24, 4,
         [](const auto& all) -> const EventRoomData& { return *all.Races->Midnight->Room; }},
        {"king", 28, 19, [](const auto& all) -> const EventRoomData& { return *all.Cups->RoyalCup->Room; }},
        {"royal", 91, 29,
         [](const auto& all) -> const EventRoomData& { return *all.Leagues->LeagueData->Room; }},
        {"weekly", 21, 14,
         [](const auto& all) -> const EventRoomData& { return *all.Contests->Weekly->Room; }},
    };
    for (const auto& event : events) {
        SCOPED_TRACE(event.type);
        // Just 71 seconds into the run, so a rival with points would have brought them from before
        // it began.
        Clock::HoldUtc(EventCalendar::Upcoming(event.type, MondayMorning + 7 * Day).TimeStart + 71);
        const BaseApiResponse answer = Join(event.type);
        // Refers into answer, which therefore has to stay alive for the loop. The count includes
        // Ann, so delivery has 4 rivals and 5 scores.
        const EventRoomData& room = event.room(*answer.Global);
        EXPECT_EQ(room.UsersScores.Count(), event.rivals + 1);
        for (const auto& [uid, score] : room.UsersScores) {
            if (uid == ann) continue;
            EXPECT_LE(score, 0) << uid;
            EXPECT_GE(StandInTeams(*server).LevelOf(uid), event.level) << uid;
        }
    }
}

TEST_F(InventedPeopleTest, ARivalGetsOnePointForALevel) {
    for (int times = 0; times < 20; ++times) {
        // The clock stands near the end of the previous run, so searching from three days later
        // leads on to another one.
        const ServerScheduleItem run = EventCalendar::Upcoming("tip", Clock::Utc() + 3 * Day);
        std::map<std::string, int> before;
        for (std::int64_t time = run.TimeStart + 60; time < run.TimeEnd; time += 2 * Hour) {
            Clock::HoldUtc(time);
            const BaseApiResponse answer = Join("tip");
            for (const auto& [uid, score] : answer.Global->Races->Tip->Room->UsersScores) {
                // The first look compares with 0, the value of a new entry. After that the gain
                // covers the two hours since the last look, the same span in which the wins are
                // counted, with one point of leeway.
                const int gained = score - std::exchange(before[uid], score);
                if (const InventedPlayer* rival = InventedPlayer::Find(uid))
                    EXPECT_LE(gained, 1 + rival->WinsBetween(time - 2 * Hour, time)) << uid;
            }
        }
    }
}

TEST_F(InventedPeopleTest, WhoIsRemovedStaysAwayAndAnotherComes) {
    SavedTeam& crumbs = StandInTeams(*server).Found({"Crumbs", "", 1, 15, 3, "en"});
    const int id = crumbs.Id;
    Team(id).BeFoundedBy(ann);
    std::set<std::string> removed;
    for (int day = 0; day < 20; ++day) {
        // Together the two steps make a day, with a look at two different hours.
        for (const std::int64_t step : {8 * Hour, 16 * Hour}) {
            Clock::HoldUtc(Clock::Utc() + step);
            Look();
        }
        SavedTeam& team = Team(id).Team;
        EXPECT_LE(team.Members.Count(), 6);
        if (day >= 2) EXPECT_GE(team.Members.Count(), 5);
        for (const std::string& uid : removed) EXPECT_FALSE(team.Members.Has(uid)) << uid << " is back";
        if (day % 5 != 4) continue;
        // Copied, because the member's entry may go with the removal. The first removal is on day
        // 4, when the team has had time to fill and a second member can be expected.
        const std::string uid = team.Members.At(1).first;
        Team(id).SetRole(ann, uid, TeamChanges::Roles::REMOVED);
        removed.insert(uid);
    }
}

TEST_F(InventedPeopleTest, NowAndThenOneLeavesAndAnotherComes) {
    const int id = StandInTeams(*server).Found({"Crumbs", "", 1, 15, 3, "en"}).Id;
    Team(id).BeFoundedBy(ann);
    // The same line stays in the chat over many looks, so departures are gathered by their time
    // and each counts once.
    std::set<std::int64_t> left;
    for (int day = 0; day < 90; ++day) {
        Clock::HoldUtc(Clock::Utc() + Day);
        Look();
        for (const ServerChatMessage& line : Team(id).Team.Chat)
            if (line.Type == SystemChatMessage::ComeOut) left.insert(line.Time);
        if (day >= 2) EXPECT_GE(Team(id).Team.Members.Count(), 5) << day;
    }
    EXPECT_GE(left.size(), 1u);
    EXPECT_LE(left.size(), 8u);
}

TEST_F(InventedPeopleTest, WhoAsksForLivesIsHelpedAtAnyHour) {
    Team(1).Enter(ann);
    for (int times = 0; times < 8; ++times) {
        // With the hour added below, rounds are 10 hours apart and the checks fall at 18, 4, 14,
        // 0, 10, 20, 6 and 16 UTC, which covers night as well as day.
        Clock::HoldUtc(Clock::Utc() + 9 * Hour);
        Look();
        // The earlier round's request is collected before a new one is asked; in the first round
        // there is none.
        if (times > 0) Team(1).Collect(ann, 0);
        const int request = Team(1).Ask(ann, 3);
        Clock::HoldUtc(Clock::Utc() + Hour);
        Look();
        EXPECT_GE(Team(1).Team.Requests.Get(ann).Get(request).Data.Count(), 3)
            << "at " << Clock::Utc() / Hour % 24;
    }
}
