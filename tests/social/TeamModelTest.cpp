/*
 * Feeds a player's team with server records and checks that members, chat, requests and gifts come
 * out right when answers are lost, late or repeated. Receive() plays a record from the server,
 * Pass() lets time go by so that waiting operations are sent, and server->Answers holds the
 * replies by operation name; without an entry the operation fails as if there were no network.
 * Restart() begins again from what was saved. The rule behind most of the tests is that a gift is
 * credited once, by whichever record first proves that the server has carried it out.
 */
#include "PlayerTest.h"

#include "config/Settings.h"
#include "engine/data/Files.h"
#include "foundation/Format.h"
#include "net/operations/Operation.h"
#include "net/operations/OperationWatch.h"
#include "profile/UserData.h"
#include "profile/UserLivesInfo.h"
#include "profile/UserSettings.h"
#include "service/local/ProfileStore.h"
#include "social/UserFriends.h"
#include "social/teams/GlobalCommunities.h"
#include "social/teams/UserCommunity.h"
#include "ui/windows/teams/chat/VisibleChatEntries.h"

namespace {
using Roles = CommunityParticipant::Roles;
// Item numbers as they stand in the records: Life is the "item":3 that Request() writes.
constexpr int Life = 3, EndlessLives = 6, QuarterOfAnHour = 33, Recipe = 50;

/// The player, "7", leads team 5, with Ann "1" and Bob "2".
class TeamModel : public PlayerTest {
protected:
    // The player has to enter before the team's record comes, since a record of a team that isn't
    // theirs is ignored but for its invitations. User "2" has no name and shows as "Player_2"; "3"
    // is a known user but no member.
    TeamModel() {
        Enter(5);
        Team(R"("users":{"1":{"info":{"fn":"Ann"}},"2":{},"3":{},"7":{}},
                "data":{"nm":"Jam","img":60,"prtusers":{"7":{"p":1},"1":{"p":2,"help_cnt":4},"2":{"p":4}}})");
    }
    // The player has been in the team for 100 seconds at Start, and what is older than that is not
    // meant for them. Format fills each {} in turn and keeps other braces, so {{}} puts a record
    // around its argument.
    static void Enter(int id) { Receive(Format(R"({"user":{"cmmnt":{"id":{},"tm":{}}}})", id, Start - 100)); }
    // The news is a piece of JSON without outer braces, so that one record can bring several
    // members of it.
    static void Team(const std::string& news, int id = 5) {
        Receive(Format(R"({"global":{"cmmnt":{"id":{},{}}}})", id, news));
    }
    static std::string Line(int ago, const char* text) {
        return Format(R"({"tm":{},"src":"1","txt":"{}"})", Start - ago, text);
    }
    // The gifts map the giver's uid to 1 while the gift waits to be collected and to 0 once it has
    // been. The key "0" holds the request for lives; the tests write the one for recipes under
    // "1".
    static void Request(const char* uid, const char* gifts, int lasts = 600) {
        Team(Format(R"("requests":{"{}":{"0":{"stm":{},"etm":{},"item":3,"cnt":3,"data":{{}}}}})", uid, Start,
                    Start + lasts, gifts));
    }
    // The same item gives the same record each time, so calling this twice plays a repeated push.
    static void Treat(int item) {
        Team(Format(R"("notif":[{"tm":{},"type":9,"uid":"1","idx":1,"i":{},"ttl":{}}])", Start, item,
                    Start + 600));
    }
    // Given 50 seconds before Start, which is after the player's entering at 100, so the player
    // has a share in it.
    static void PassGift() {
        Team(Format(R"("gifts":{"cafe":{"1":{"tm":{},"etm":{},"data":{"7":1}}}})", Start - 50, Start + 600));
    }

    static UserChat& Chat() { return *User().Community->Chat.Get(); }
    static std::string Members() {
        std::string list;
        for (const auto& each : UserCommunity::OwnTeam()->Participants)
            list += Format("{}:{} ", each.User->Uid(), int(each.Role));
        return list;
    }
    static std::string Lines() {
        std::string list;
        for (const auto& line : Chat().AllMessages) list += line->Text() + " ";
        return list;
    }
};
} // namespace

TEST_F(TeamModel, EachListOfMembersReplacesTheLast) {
    // "p" is the role and "r" marks an applicant, who is listed with role 0. A member with "p":0
    // is dropped but -1 stays, an entry with neither field is skipped, and so are "98" and "99",
    // who are not among the known users. A role other than 0 outweighs "r": the applicant has been
    // let in.
    const struct {
        const char *entries, *members;
        std::size_t applicants;
    } cases[] = {
        {R"("7":{"p":1},"2":{"p":3})", "7:1 2:3 ", 0},
        {R"("7":{"p":1},"1":{"p":0},"2":{"p":-1})", "7:1 2:-1 ", 0},
        {R"("7":{"p":1},"3":{"r":50,"r_ttl":90})", "7:1 3:0 ", 1},
        {R"("7":{"p":1},"3":{"r":60},"99":{"r":50,"p":4},"98":{"p":4},"2":{"help_cnt":1})", "7:1 3:0 ", 1},
        {R"("7":{"p":1},"3":{"r":60,"p":0})", "7:1 ", 1},
        {R"("7":{"p":1},"3":{"p":4})", "7:1 3:4 ", 0}, // another officer has let them in
        {R"("7":{"p":1},"3":{"r":60,"p":4})", "7:1 3:4 ", 0},
    };
    for (const auto& each : cases) {
        Team(Format(R"("data":{"prtusers":{{}}})", each.entries));
        EXPECT_EQ(Members(), each.members) << each.entries;
        EXPECT_EQ(Chat().PlayerRequests.size(), each.applicants) << each.entries;
    }
    // The second row gave "3" a time of 90; it must not outlive the application. Name and emblem
    // stay, because the lists came without them.
    EXPECT_EQ(UserCommunity::OwnTeam()->GetTtlForUid("3"), 0);
    EXPECT_EQ(UserCommunity::OwnTeam()->Name, "Jam");
    EXPECT_EQ(UserCommunity::OwnTeam()->EmblemPath(), "emblems/emblem_60");
}

TEST_F(TeamModel, AMoveMadeElsewhereIsALeavingAndAnEnteringAndIsSaved) {
    Team(R"("chat":[)" + Line(9, "old") + "]");
    std::string events;
    User().Community->OnCommunityExit.Add(server, [&] { events += "out "; });
    User().Community->OnCommunityEnter.Add(server, [&] { events += "in "; });
    // Going from team 5 straight to 8 must still tell the listeners of the leaving first, and the
    // chat of the old team goes with it.
    Enter(8);
    EXPECT_EQ(events, "out in ");
    EXPECT_EQ(Lines(), "");
    Restart();
    EXPECT_EQ(User().Community->Id(), 8);
}

TEST_F(TeamModel, AnAnswerThatIsLateDoesNotUndoWhatWasPushedSince) {
    int timesAsked = 0;
    const decltype(Game::GetServerUserInfo)::StandIn asking(Game::GetServerUserInfo, [&] { ++timesAsked; });
    // The answer brings two things: the team, which can be out of date, and a gift, which must not
    // be lost.
    const auto answerToJoining = [](std::int64_t time) {
        Receive(Format(R"({"tm":{},"user":{"cmmnt":{"id":5}},"serv":{"7":{"drop":[{}]}}})", time,
                       WriteJson(ServerDrop{"gift", {ItemCount(Recipe, 1)}})));
    };
    const int recipes = Count(Recipe);
    Game::ServerDataUpdater->UpdatePushed(ReadJson<BaseApiResponse>(R"({"user":{"cmmnt":{"id":0}}})"), true);
    answerToJoining(Start - 4);
    // The answer is 4 seconds older than the push, so its team is ignored and the player stays
    // outside. The recipe is credited all the same, and the user's record is asked for once to
    // settle the matter.
    EXPECT_EQ(std::tuple(User().Community->Id(), Count(Recipe), timesAsked), std::tuple(0, recipes + 1, 1));
    answerToJoining(Start); // the moment of the push: it may be about the same thing
    EXPECT_EQ(User().Community->Id(), 5);
}

TEST_F(TeamModel, AnotherTeamsRecordBringsNothingButInvitations) {
    Team(R"("data":{"nm":"Other"},"newmsg":)" + Line(1, "spam") + R"(,"invites":[{"cid":9,"tm":5}])", 9);
    EXPECT_EQ(UserCommunity::OwnTeam()->Name, "Jam");
    EXPECT_EQ(Lines(), "");
    EXPECT_TRUE(Chat().GetInviteByCommunityId(9));
    // An invitation without a time takes back the one that came before.
    Team(R"("invites":[{"cid":9}])", 9);
    EXPECT_FALSE(Chat().GetInviteByCommunityId(9));
}

TEST_F(TeamModel, FreeingATeammateElsewhereLeavesTheTeamWhole) {
    // A second object for the teammate "1", apart from the one the team holds. Freeing it must not
    // take Ann out of the list.
    const auto inARating = Make<UserData>("1");
    inARating->Init();
    const auto record = ReadJson<ServerUser>(R"({"cmmnt":{"id":5}})");
    inARating->Update(&record, true);
    inARating->Free(false);
    EXPECT_EQ(Members(), "7:1 1:2 2:4 ");
}

TEST_F(TeamModel, LinesThatComeTwiceOrOvertakeTheWholeChatAreHeldOnce) {
    Team(R"("newmsg":)" + Line(20, "b"));
    Team(R"("chat":[)" + Line(30, "a") + "," + Line(20, "b") + "]");
    Team(R"("newmsg":)" + Line(30, "a"));
    Team(R"("newmsg":)" + Line(5, "c"));
    // Lines stand in the order of arrival, not of time: "b" was pushed before the whole chat
    // brought "a". The repeated "a" and "b" are not added again.
    EXPECT_EQ(Lines(), "b a c ");
    // Drops what is older than the given time, so "c" from 5 seconds ago stays and the others come
    // back with the whole chat, behind it.
    Chat().OnSoftGameReload({}, Start - 10);
    Team(R"("chat":[)" + Line(30, "a") + "," + Line(20, "b") + "]");
    EXPECT_EQ(Lines(), "c a b ");
}

TEST_F(TeamModel, ALineWhoseTimeTheServerHasCorrectedIsHeldOnce) {
    constexpr int ahead = 7200;
    GameTime::UpdateFromServer(Start + ahead);
    GameTime::MarkNotActual();
    // The line is stamped by the clock that runs 7200 seconds ahead: Start + 7191. Left like that
    // it would outlive the reload at Start and stand beside its corrected twin of Start - 9.
    Team(R"("newmsg":)" + Line(9 - ahead, "a"));
    // A push does not set the clock right; that is left to the next call.
    ASSERT_EQ(GameTime::Now(), Start + ahead);
    GameTime::UpdateFromServer(Start); // by the answer that brings the corrected time
    Chat().OnSoftGameReload({}, Start);
    Team(R"("chat":[)" + Line(9, "a") + "]");
    EXPECT_EQ(Lines(), "a ");
}

TEST_F(TeamModel, ThePresentForJoiningComesOnce) {
    // The fixture's entering has already brought the present. Neither the restart nor another team
    // with its chat may bring it again.
    EXPECT_TRUE(User().Settings->WasCommunityJoinReward);
    const int coins = Count(Coins);
    EXPECT_EQ(coins, Profile().GetItems().GetCount(Coins));
    Restart();
    Enter(8);
    Team(R"("chat":[])", 8);
    EXPECT_EQ(Count(Coins), coins);
}

TEST_F(TeamModel, EachLifeThatWasSentIsCreditedOnceWhateverBecomesOfTheAnswer) {
    Request("7", R"("1":1)");
    Pass(1); // no network
    EXPECT_EQ(Count(Life), 0);
    // The collecting was sent but its answer was lost. That "1" has turned from 1 to 0 shows that
    // it was carried out, so the life is credited now; the gift of "2" is new.
    Request("7", R"("1":0,"2":1)"); // the server had carried it out
    EXPECT_EQ(Count(Life), 1);

    server->Answers["cmmnt_items_request_get"] = "{}";
    Pass(11);
    EXPECT_EQ(Count(Life), 2);
    // This push is older than the collecting and shows both gifts as waiting. They are noted as
    // credited, and the note has to survive the restart too.
    Request("7", R"("1":1,"2":1)"); // an old push
    Pass(1);
    Restart();
    Request("7", R"("1":0,"2":0)");
    Pass(1);
    EXPECT_EQ(Count(Life), 2);
    // Each helper is named once, in the order in which the lives were credited.
    EXPECT_EQ(User().Lives->HelpedUsers, (std::vector<std::string>{"Ann", "Player_2"}));
}

TEST_F(TeamModel, WhoAsksAgainAfterABrokenLineGetsTheLastGiftsFirst) {
    Request("7", R"("1":1)");
    Pass(1); // no network
    server->Answers["cmmnt_items_request_get"] = "{}";
    // A new request would replace the old one together with its waiting gift, so the gift has to
    // be collected before.
    Chat().SendItemRequest(Life, 5);
    Pass(1);
    EXPECT_EQ(Count(Life), 1);
}

TEST_F(TeamModel, ALifeIsCreditedWhenTheRecordThatSaysSoNamesTheEndOfTheRequestAlone) {
    Request("7", R"("1":1)");
    Pass(1);
    // There is no "stm" here, so the request must be recognised by its end, Start + 600.
    Team(Format(R"("requests":{"7":{"0":{"etm":{},"item":3,"cnt":3,"data":{"1":0}}}})", Start + 600));
    EXPECT_EQ(Count(Life), 1);
}

TEST_F(TeamModel, ANewRequestShowsThatTheGiftsOfTheLastOneWereCollected) {
    Request("7", R"("1":1)");
    Pass(600); // the answer to collecting is lost
    // The new request says nothing of the old gift. The last {} finds no argument and stays an
    // empty record. That the server accepted a new request is proof enough that the old one was
    // collected, and the life is credited.
    Team(Format(R"("requests":{"7":{"0":{"stm":{},"etm":{},"item":3,"cnt":3,"data":{}}}})", In(0), In(600)));
    EXPECT_EQ(Count(Life), 1);
}

TEST_F(TeamModel, EachRecipeThatWasSentIsCreditedOnceWhateverBecomesOfTheAnswer) {
    const auto request = [](const char* gifts) {
        return Format(R"("requests":{"7":{"1":{"stm":{},"etm":{},"item":{},"cnt":3,"data":{{}}}}})", Start,
                      Start + 600, Recipe, gifts);
    };
    // Unlike a life, a recipe comes as a drop in the answer. The same answer also shows the gift
    // as 0, and the two together must count as one recipe.
    const auto answer = [&](const char* gifts) {
        server->Answers["cmmnt_items_request_get"] =
            Format(R"({"global":{"cmmnt":{"id":5,{}}},"serv":{"7":{"drop":[{}]}}})", request(gifts),
                   WriteJson(ServerDrop{"gift", {ItemCount(Recipe, 1)}}));
    };
    const int before = Count(Recipe);
    Team(request(R"("1":1)"));
    answer(R"("1":0)");
    Pass(1);
    Team(request(R"("1":0)"));
    EXPECT_EQ(Count(Recipe), before + 1);

    server->Answers.clear();
    // The second recipe is collected with no answer at all, so its drop is never seen. After the
    // restart the 0 beside "2" is what gets it credited, from the saved note that it had been sent
    // for.
    Team(request(R"("1":0,"2":1)"));
    Pass(1); // carried out, and nothing of it is heard
    Restart();
    Team(request(R"("1":0,"2":0,"3":1)"));
    EXPECT_EQ(Count(Recipe), before + 2);
    answer(R"("1":0,"2":0,"3":0)");
    Pass(1);
    EXPECT_EQ(Count(Recipe), before + 3);
}

TEST_F(TeamModel, AHelperWhoseAnswerIsLostIsRewardedWhenTheGiftIsSeenToHaveArrived) {
    const int coins = Count(Coins);
    // A gift from the player that this device did not send brings no coins.
    Request("2", R"("7":1)"); // on another device, and rewarded there
    Request("1", "");
    EXPECT_FALSE(Chat().GiveRequestItem(Chat().GetItemRequestByUid("1", 0)).Get());
    EXPECT_EQ(Count(Coins), coins);
    // The first record shows the lost gift as arrived and brings 2 coins. The second shows it as
    // collected, which must not bring 2 more.
    for (const char* gifts : {R"("7":1)", R"("7":0)"}) {
        Request("1", gifts);
        EXPECT_EQ(Count(Coins), coins + 2);
    }
}

TEST_F(TeamModel, AHelperWhoTriesAgainAfterALostAnswerIsRewardedThoughTheServerRefusesTheSecondGift) {
    const int coins = Count(Coins);
    // The round without a lost answer comes first: it brings no coins, so "coins" still holds as
    // the starting point of the second round.
    for (const bool wasAnswerLost : {false, true}) {
        const char* asker = wasAnswerLost ? "1" : "2";
        Request(asker, "");
        CommunityItemRequestBase* request = Chat().GetItemRequestByUid(asker, 0);
        if (wasAnswerLost) EXPECT_FALSE(Chat().GiveRequestItem(request).Get()); // no network
        // In the second round this refusal means that the first try got through. It must not wipe
        // the note of that try, or the helper would lose the 2 coins when the gift is seen.
        server->Answers["cmmnt_items_request_add"] = R"({"error":"One gift each"})";
        Chat().GiveRequestItem(request);
        server->Answers.clear();
        EXPECT_EQ(Count(Coins), coins);
        Request(asker, R"("7":1)");
        EXPECT_EQ(Count(Coins), wasAnswerLost ? coins + 2 : coins);
    }
}

TEST_F(TeamModel, APinStaysUntilAnotherComesOrOneOfNobody) {
    const std::pair<std::string, const char*> steps[] = {{R"("fixmsg":)" + Line(9, "rules"), "rules"},
                                                         {R"("newmsg":)" + Line(5, "hi"), "rules"},
                                                         {R"("fixmsg":{"type":2,"uid":"2"})", "Player_2"},
                                                         {R"("fixmsg":{"txt":"of nobody"})", "none"}};
    for (const auto& [news, pinned] : steps) {
        Team(news);
        // After every step another team tries to pin a line as well, which must change nothing.
        Team(R"("fixmsg":)" + Line(1, "of another team"), 9);
        EXPECT_TRUE(
            (Chat().PinnedChatMessage ? Chat().PinnedChatMessage->Text() : "none").starts_with(pinned))
            << news;
    }
}

TEST_F(TeamModel, WhatHasOvertakenTheWholeChatStaysWithIt) {
    PassGift();
    Treat(QuarterOfAnHour);
    Request("1", "");
    // The pass is from 50 seconds ago, older than the given Start - 10, and goes. The offer and
    // the request are from Start and newer than the coming chat, so they stay.
    Chat().OnSoftGameReload({}, Start - 10);
    EXPECT_EQ(std::tuple(Chat().AllGifts.size(), Chat().AllNotification.size(), Chat().ItemRequests.size()),
              std::tuple(0u, 1u, 1u));
}

TEST_F(TeamModel, FailedAskingAndGivingAreFailuresAndCanBeTriedAgain) {
    server->Answers["cmmnt_items_request_send"] = R"({"error":"no"})";
    EXPECT_TRUE(Chat().SendItemRequest(Life, 5).IsRejected());
    // If the mark stayed after the failure, no further request could be sent.
    EXPECT_FALSE(Chat().LiveRequestInProcess);

    Request("1", "");
    CommunityItemRequestBase* request = Chat().GetItemRequestByUid("1", 0);
    EXPECT_FALSE(Chat().GiveRequestItem(request).Get());
    server->Answers["cmmnt_items_request_add"] = "{}";
    EXPECT_TRUE(Chat().GiveRequestItem(request).Get());
    // The server would still answer "{}", so it is the game itself that refuses a second gift to
    // the same request.
    EXPECT_FALSE(Chat().GiveRequestItem(request).Get());
}

TEST_F(TeamModel, TheNextRequestWaitsForTheServerAndForTheLastOne) {
    Request("7", "", 600);
    EXPECT_EQ(User().Community->TimeUntilNextRequestLives(), 600);
    Receive(Format(R"({"user":{"cmmnt":{"id":5,"retm_item":{"3":{},"1":{}}}}})", In(900), In(5000)));
    // The later of two ends counts: the own request runs out after 600 seconds, but the server
    // allows the next one after 900. The 5000 belongs to another item and delays neither kind.
    EXPECT_EQ(User().Community->TimeUntilNextRequestLives(), 900);
    EXPECT_EQ(User().Community->TimeUntilNextRequestColl(), 0);
}

TEST_F(TeamModel, GiftsAreTakenOnceAlsoWhenTheChatComesAgain) {
    Treat(QuarterOfAnHour);
    Treat(QuarterOfAnHour);
    PassGift();
    // The offer that came twice counts once, which makes 1 offer and 1 pass.
    ASSERT_EQ(Chat().OtherOfferTeamRewardCount() + Chat().GetCommunityGiftsCount(), 2);
    EXPECT_TRUE(Chat().AllNotification[0]->GetReward().IsResolved());
    // The count of this item is a moment, not a number: the end of the endless lives, 15 * 60 =
    // 900 seconds after Start.
    EXPECT_EQ(Count(EndlessLives), Start + 900);
    EXPECT_TRUE(Chat().AllGifts[0]->GetReward({}).IsResolved());
    const ServerItems owned = Profile().GetItems();

    Restart();
    Treat(QuarterOfAnHour);
    PassGift();
    // The offer is shown again after the restart, since the push brings it, but the saved note
    // keeps it from being taken twice.
    EXPECT_TRUE(Chat().AllNotification.at(0)->GetReward().IsRejected());
    EXPECT_TRUE(Chat().AllGifts.at(0)->GetReward({}).IsRejected());
    EXPECT_TRUE(Profile().GetItems() == owned);
}

/// The game may be killed after any write.
TEST_F(TeamModel, EachWriteThatBringsAGiftNotesThatItWasTaken) {
    struct Saved {
        ServerItems items;
        Json notes;
    };
    // Reads the file and not the game's memory, for only the file is left when the game is killed.
    const auto read = [] {
        auto profile =
            ReadJson<BaseApiResponse>(Files::ReadText(ProfileStore::PathOf(ProfileStore::DATA_FILE_NAME)));
        return Saved{profile.GetItems(), Json(profile.GetSettings())};
    };
    const char* gift = "";
    int gifts = 0;
    Saved last = read();
    const auto compare = [&] {
        const Saved now = read();
        // A change of the items must come with a change of the notes in the same write. Otherwise
        // a kill right after it would leave a gift that can be taken again. Each write is measured
        // against the one before.
        const bool isGiven = !(now.items == last.items);
        gifts += isGiven;
        EXPECT_TRUE(!isGiven || now.notes != last.notes) << gift;
        last = now;
    };
    // Compares after every answer too, so that a state saved in the middle of an action is caught
    // and not only its end.
    OperationWatch::Answered.Add(server, [&](const Operation&, const BaseResponse&) { compare(); });
    const auto take = [&](const char* name, const std::function<void()>& action) {
        gift = name;
        action();
        compare();
    };

    PassGift();
    Treat(QuarterOfAnHour);
    take("a pass", [] { Chat().AllGifts[0]->GetReward({}); });
    take("an offer", [] { Chat().AllNotification[0]->GetReward(); });
    take("the present for joining", [] {
        // The fixture has used up the present, so the note is taken back to have it given once
        // more.
        User().Settings->WasCommunityJoinReward = false;
        Game::Global->Communities->CheckCommunityJoinReward();
    });
    server->Answers["cmmnt_items_request_get"] = "{}";
    Request("7", R"("1":1)");
    take("a life", [] { Pass(1); });
    Team(Format(R"("requests":{"7":{"1":{"stm":{},"etm":{},"item":{},"cnt":3,"data":{"1":1}}}})", Start,
                Start + 600, Recipe));
    server->Answers["cmmnt_items_request_get"] =
        Format(R"({"serv":{"7":{"drop":[{}]}}})", WriteJson(ServerDrop{"gift", {ItemCount(Recipe, 1)}}));
    take("a recipe", [] { Pass(1); });
    // Five gifts, and each showed in exactly one change of the items; a gift split over two writes
    // would raise the number.
    EXPECT_EQ(gifts, 5);
}

TEST_F(TeamModel, AGiftThatCouldNotBeTakenIsStillThereAndAForgedOneBringsNothing) {
    PassGift();
    server->Answers["pass_gift"] = R"({"error":"no"})";
    EXPECT_TRUE(Chat().AllGifts[0]->GetReward({}).IsRejected());
    // A refused pass must stay open for another try.
    EXPECT_TRUE(Chat().AllGifts[0]->CanGetReward());
    // Coins are not something an offer can bring, so taking it is rejected.
    Treat(Coins);
    EXPECT_TRUE(Chat().AllNotification[0]->GetReward().IsRejected());
}

TEST_F(TeamModel, GiftsFromBeforeTheEnteringAreForTheOthers) {
    constexpr int before = 150; // the player came 100 seconds ago
    Team(Format(R"("gifts":{"cafe":{"1":{"tm":{},"etm":{},"data":{}}}})", Start - before, Start + 600));
    Team(Format(R"("notif":[{"tm":{},"type":9,"uid":"1","idx":1,"i":{},"ttl":{}}])", Start - before,
                QuarterOfAnHour, Start + 600));
    EXPECT_EQ(Chat().AllGifts.size() + Chat().AllNotification.size(), 0u);
}

TEST_F(TeamModel, WhoHasTheChatOffIsCalledOnlyByTheTeamsOwnNews) {
    User().Settings->IsChatOn = false;
    Team(R"("chat":[)" + Line(30, "hi") + "]");
    Team(R"("newmsg":)" + Line(20, "hello"));
    // With the chat off, what members write does not count as news, whether it comes with the
    // whole chat or alone. The entry of type 1 below does count.
    EXPECT_EQ(Chat().LastChatMessage, 0);
    Team(Format(R"("chat":[{"tm":{},"type":1}])", Start - 10));
    EXPECT_EQ(Chat().LastChatMessage, Start - 10);
}

TEST_F(TeamModel, TheChatShowsEntriesByTimeWithGiftsLast) {
    const auto order = [] {
        VisibleChatEntries history;
        history.Load(Chat());
        std::string senders;
        for (int i = 0; i < history.Count(); ++i)
            senders += Format("{}@{} ", history.At(i)->SenderId(), Start - history.At(i)->Time());
        return senders;
    };
    PassGift();
    Request("2", "");
    // Three gifts for a count of 3 make the request full, and it is not shown. The entry of the
    // unknown type 77 is left out as well.
    Request("1", R"("7":1,"2":1,"3":1)"); // full
    Team(Format(R"("chat":[{},{"tm":{},"type":1}])", Line(0, "hi"), Start - 60));
    Team(Format(R"("newmsg":{"tm":{},"type":77})", Start - 30)); // of a later version
    Team(Format(R"("data":{"prtusers":{"7":{"p":3},"3":{"r":{}}}})", Start - 20));
    // Read as sender@seconds ago: the team's own entry, the application of "3", Ann's line, the
    // request of "2", and the pass last although it is older than most.
    EXPECT_EQ(order(), "@60 3@20 1@0 2@0 1@50 ");
    Game::Settings->SORT_ITEM_REQ_BOTTOM = true;
    User().Settings->IsChatOn = false;
    Team(Format(R"("data":{"prtusers":{"7":{"p":4},"3":{"r":{}}}})", Start - 20));
    // The requests now go below the gifts, so "2" comes last. With the chat off and the player in
    // role 4, Ann's line and the application are gone.
    EXPECT_EQ(order(), "@60 1@50 2@0 ");
}

TEST_F(TeamModel, FriendsAreAskedForOnceAndForgottenWithTheSignIn) {
    Receive(R"({"user":{"friends":["21","22"]}})");
    server->Answers["getuids"] = R"({"users":{"21":{},"22":{}}})";
    EXPECT_TRUE(User().Friends->Load(false, false).IsResolved());
    // Empties the record of what was sent, so that the check after the second Load sees that call
    // alone.
    server->Sent();
    EXPECT_TRUE(User().Friends->Load(false, false).IsResolved());
    EXPECT_EQ(server->Sent(), "");
    Restart();
    EXPECT_TRUE(User().Friends->GetFriendByUid("22"));
    User().Friends->RefreshSNConnection();
    // The restart shows that the friends were forgotten in the saved data and not just in memory.
    Restart();
    EXPECT_TRUE(User().Friends->GetRealServerData().empty());
}
