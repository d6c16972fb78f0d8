#include "standin/teams/TeamChanges.h"

#include "UserTest.h"
#include "config/Settings.h"
#include "core/GameLocalization.h"
#include "profile/UserData.h"
#include "standin/InventedPlayers.h"
#include "standin/people/InventedWords.h"
#include "standin/teams/InventedTeams.h"

#include <functional>

namespace {
using Roles = TeamChanges::Roles;

/// Of the invented team that takes members on request, a new one for each deed.
class TeamRights : public UserTest {
protected:
    TeamRights() { LoadPackaged(); }

    static bool Allows(const std::function<void(TeamChanges&)>& deed) {
        const auto server = Make<StandInServer>();
        TeamChanges life(*server, StandInTeams(*server).Require(3), server->FirstStart);
        life.Team.MinLevel = 0;
        life.Apply(Applicant);
        const std::string before = WriteJson(life.Team);
        try {
            deed(life);
            return true;
        } catch (const StandInRefusal&) {
            EXPECT_EQ(WriteJson(life.Team), before) << "A refusal has changed the team";
            return false;
        }
    }

    static inline const std::string Leader = "9015", Coleader = "9011", Elder = "9012", Pawn = "9013",
                                    OtherPawn = "9016", Applicant = "9039", Stranger = "9040";
};
} // namespace

TEST_F(TeamRights, EachRoleMayDoWhatIsItsOwn) {
    using Uid = const std::string&;
    const struct {
        const char* deed;
        std::function<void(TeamChanges&, Uid)> as;
        const char* allowed; ///< to the leader, the co-leader, the senior, a cook, the applicant
    } cases[] = {
        {"write", [](TeamChanges& life, Uid uid) { life.Say(uid, "hi"); }, "++++-"},
        {"ask", [](TeamChanges& life, Uid uid) { life.Ask(uid, 3); }, "++++-"},
        {"ask for coins", [](TeamChanges& life, Uid uid) { life.Ask(uid, 1); }, "-----"},
        {"invite", [](TeamChanges& life, Uid uid) { life.Invite(uid, Stranger); }, "++++-"},
        {"accept", [](TeamChanges& life, Uid uid) { life.AnswerApplicant(uid, Applicant, true); }, "+++--"},
        {"decline", [](TeamChanges& life, Uid uid) { life.AnswerApplicant(uid, Applicant, false); }, "+++--"},
        {"edit", [](TeamChanges& life, Uid uid) { life.Edit(uid, {"New", "", 1, 15, 3, "en"}); }, "++---"},
        {"take the name away", [](TeamChanges& life, Uid uid) { life.Edit(uid, {"  ", "", 1, 15, 3, "en"}); },
         "-----"},
        {"remove a cook", [](TeamChanges& life, Uid uid) { life.SetRole(uid, OtherPawn, Roles::REMOVED); },
         "++---"},
        {"remove the co-leader",
         [](TeamChanges& life, Uid uid) { life.SetRole(uid, Coleader, Roles::REMOVED); }, "+----"},
        {"remove the leader", [](TeamChanges& life, Uid uid) { life.SetRole(uid, Leader, Roles::REMOVED); },
         "-----"},
        {"promote", [](TeamChanges& life, Uid uid) { life.SetRole(uid, OtherPawn, Roles::COLEADER); },
         "+----"},
        {"crown", [](TeamChanges& life, Uid uid) { life.SetRole(uid, OtherPawn, Roles::LEADER); }, "-----"},
        {"walk in", [](TeamChanges& life, Uid uid) { life.Enter(uid); }, "++++-"},
    };
    for (const auto& each : cases) {
        std::string allowed;
        for (Uid uid : {Leader, Coleader, Elder, Pawn, Applicant})
            allowed += Allows([&](TeamChanges& life) { each.as(life, uid); }) ? '+' : '-';
        EXPECT_EQ(allowed, each.allowed) << each.deed;
    }
}

TEST_F(TeamRights, NoTwoLinesAreTheSame) {
    EXPECT_TRUE(Allows([](TeamChanges& life) {
        life.Say(Pawn, "hi");
        life.Say(Pawn, "hi");
        const ServerChatMessage second = life.Team.Chat.back();
        life.Team.Chat.pop_back();
        EXPECT_FALSE(UserChatMessage(life.Team.Chat.back()).IsSameAs(second)) << "a device would drop it";
    }));
}

TEST_F(TeamRights, NobodySaysMoreThanAPersonCanType) {
    EXPECT_TRUE(Allows([](TeamChanges& life) {
        const auto linesOf = [&](TeamChanges::Uid uid) {
            int lines = 0;
            try {
                while (lines < 1000) life.Say(uid, "hi"), ++lines;
            } catch (const StandInRefusal&) {
            }
            return lines;
        };
        EXPECT_EQ(linesOf(Pawn), 10);
        EXPECT_EQ(linesOf(Elder), 10);
        TeamChanges(life.Server, life.Team, life.Now + 20).Say(Pawn, "hi");

        for (ServerChatMessage& line : life.Team.Chat) line.Time += 1000;
        life.Say(Pawn, "The clock was ahead");
    }));
}

TEST_F(TeamRights, AskingGivingAndCollectingCountOnce) {
    EXPECT_TRUE(Allows([](TeamChanges& life) {
        const int request = life.Ask(Pawn, 3);
        EXPECT_THROW(life.Ask(Pawn, 3), StandInRefusal);
        life.Give(Elder, Pawn, request);
        EXPECT_THROW(life.Give(Elder, Pawn, request), StandInRefusal);
        EXPECT_THROW(life.Give(Pawn, Pawn, request), StandInRefusal);
        EXPECT_EQ(life.Collect(Pawn, request).Count, 1);
        EXPECT_EQ(life.Collect(Pawn, request).Count, 0);
    }));
}

TEST_F(TeamRights, TheHighestMemberFollowsALeaderWhoLeavesAndAFullTeamTakesNobody) {
    EXPECT_TRUE(Allows([](TeamChanges& life) {
        life.Leave(Leader);
        EXPECT_EQ(life.Team.Members.Get(Coleader).Role, Roles::LEADER);
        life.Server.Rules.Settings->COMMUNITY_MAX_USERS = 5;
        EXPECT_THROW(life.AnswerApplicant(Elder, Applicant, true), StandInRefusal);
    }));
}

TEST_F(TeamRights, InventedTeamsSpeakThePlayersLanguageAndRealOnesTheirOwn) {
    const auto server = Make<StandInServer>();
    const auto team = [&](int id) -> SavedTeam& { return StandInTeams(*server).Require(id); };
    team(2).Name = "Mo's";
    InventedWords::Spoken = "en"; // an earlier test may have played in another language
    const std::string line = "Thanks for having me, Hugo";
    TeamChanges(*server, team(1), server->FirstStart).Say("9004", line);
    std::set<std::string> names;
    for (const std::string& language : GameLocalization::AvailableLangs) {
        InventedWords::Spoken = language;
        EXPECT_EQ(team(1).Lang, language);
        EXPECT_EQ(team(1).Chat.at(0).Text == line, language == "en");
        EXPECT_EQ(team(2).Name, "Mo's");
        EXPECT_TRUE(names.insert(team(1).Name + *server->CardOf("9001")->Info->FirstName).second) << language;
        for (const InventedPlayer& player : InventedPlayer::All())
            EXPECT_NE(server->CardOf(player.Uid)->Info->FirstName.value_or(""), "") << language;
    }
    InventedWords::Spoken = "en";
    EXPECT_EQ(team(1).Chat.at(0).Text, line);
}

TEST(InventedWords, SayTheSameInEachLanguage) {
    const InventedWords& english = InventedWords::In("en");
    for (const std::string& language : GameLocalization::AvailableLangs) {
        const InventedWords& words = InventedWords::In(language);
        for (std::size_t i = 0; i < words.Sentences().size(); ++i) {
            SCOPED_TRACE(language + ": " + english.Sentences()[i]);
            ASSERT_NE(words.Sentences()[i], nullptr);
            EXPECT_EQ(words.Translated(InventedWords::Say(words.Sentences()[i], "5"), english),
                      InventedWords::Say(english.Sentences()[i], "5"));
        }
    }
}

TEST(InventedWords, AddressNobodyWithoutAName) {
    const struct {
        const char *sentence, *toAnn, *toNobody;
    } cases[] = {
        {"Welcome, {}!", "Welcome, Ann!", "Welcome!"},
        {"Hi {}, make yourself at home", "Hi Ann, make yourself at home", "Hi, make yourself at home"},
        {"{}, you are a star", "Ann, you are a star", "you are a star"},
        {"Haha", "Haha", "Haha"},
        {"新しいコックさんだ！ {}さん、よろしく", "新しいコックさんだ！ Annさん、よろしく",
         "新しいコックさんだ！ よろしく"},
        {"やあ、{}さん！", "やあ、Annさん！", "やあ！"},
    };
    for (const auto& [sentence, toAnn, toNobody] : cases) {
        EXPECT_EQ(InventedWords::Say(sentence, "Ann"), toAnn);
        EXPECT_EQ(InventedWords::Say(sentence, ""), toNobody);
        for (const char* line : {toAnn, toNobody})
            EXPECT_TRUE(InventedWords::FillingIn(line, sentence)) << line;
        EXPECT_FALSE(InventedWords::FillingIn("Hello", sentence));
    }
}
