/*
 * Drives the server's offers through journals heard at chosen times and reads what each answer
 * tells the device. An offer's "tm" is the time of its end, and 1 marks one that is over. `held`
 * is the list in the account's saved profile, which the tests fill or clear by hand to play a
 * device that has or hasn't received an answer. The server compares it with what it told before,
 * so these assignments steer the next answer.
 */
#include "standin/StandInTest.h"

#include "standin/OfferPlans.h"
#include "standin/StandInOffers.h"
#include "standin/teams/StandInTeams.h"
#include "standin/teams/TeamChanges.h"

using StandInOffersTest = StandInTest;

TEST_F(StandInOffersTest, APlayerMeetsEveryKindWithinThreeWeeksButOneAtATime) {
    StandInAccount& account = server->Accounts.Create();
    // This level counts only while the player enters the team; the loop below starts again from 1.
    account.Level = 100;
    std::int64_t now = GameTime::Now();
    TeamChanges(*server.Get(), StandInTeams(*server.Get()).Require(1), now).Enter(account.Uid);

    std::set<std::string> met;
    // 63 finished levels, 8 hours apart, make the 21 days of the test's name.
    for (int level = 1; level <= 3 * 21; ++level, now += 8 * 3600) {
        account.Level = level;
        StandInCall call{*server.Get(), account, now};
        BaseApiResponse answer;
        server->HearJournal(call, {Json::Parse(R"({"req": {"action": "lvlend"}})")}, answer);
        int begun = 0;
        for (const auto& [id, offer] : answer.Server[account.Uid].Offers) {
            const std::string type = offer["type"].Text();
            // An answer may also tell of offers that have ended, which are no new beginnings.
            // "caribbean" is passed over here, hence the - 1 in the last expectation.
            if (offer["tm"].Integer() <= now || type == "caribbean") continue;
            EXPECT_GE(level, OfferPlan::Of(type).fromLevel);
            met.insert(type);
            ++begun;
        }
        EXPECT_LE(begun, 1);
    }
    EXPECT_EQ(met.size(), OfferPlan::All().size() - 1);
}

TEST_F(StandInOffersTest, WhatSellsSomethingRestsForWeeksAndTheStarterSetNeverReturns) {
    StandInAccount& account = server->Accounts.Create();
    account.Level = 100;
    std::map<std::string, int> runs;
    const std::int64_t start = GameTime::Now(), end = start + std::int64_t{90} * 86400;
    for (std::int64_t now = start; now < end; now += 4 * 3600) {
        StandInCall call{*server.Get(), account, now};
        BaseApiResponse answer;
        server->HearJournal(call, {}, answer);
        // Adds 1 for an offer that still runs and 0 for one told as ended, so news of an end
        // doesn't count as another run.
        for (const auto& [id, offer] : answer.Server[account.Uid].Offers)
            runs[offer["type"].Text()] += offer["tm"].Integer() > now;
    }
    EXPECT_EQ(runs["sp"], 1);
    for (const char* pack : {"cp", "eg"})
        EXPECT_THAT(runs[pack], testing::AllOf(testing::Ge(2), testing::Le(4)));
}

TEST_F(StandInOffersTest, AnOfferThatBeganWhileTheClockWasAheadIsOver) {
    StandInAccount& account = server->Accounts.Create();
    account.Level = 100;
    OrderedMap<int, Json>& held = account.Profile.Make().RemoteData.Make().GetOffers();
    const std::int64_t now = GameTime::Now();
    // Makes a call at any time, even one before the last, lets `act` fill the answer and returns
    // the offers told in it.
    const auto tell = [&](std::int64_t time, auto act) {
        StandInCall call{*server.Get(), account, time};
        BaseApiResponse answer;
        act(call, answer);
        return answer.Server[account.Uid].GetOffers();
    };
    const auto hear = [&](StandInCall& call, BaseApiResponse& answer) {
        server->HearJournal(call, {}, answer);
    };
    // The offer is handed out 60 days ahead and stored as the device's own; the calls after it
    // come from the present.
    held =
        tell(now + 60 * 86400, [](auto& call, auto& answer) { StandInOffers::HandOut(call, "pb2", answer); });
    const int id = held.At(held.Count() - 1).first;
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(tell(now + time, hear).Get(id)["tm"].Integer(), 1) << "until the device has heard it";
    // The device has dropped the offer, so its end needn't be told any more.
    held.Clear();
    EXPECT_FALSE(tell(now + 2, hear).Has(id));
    EXPECT_FALSE(tell(now + 8 * 3600 + 2, hear).Empty()) << "the next isn't put off";
}

TEST_F(StandInOffersTest, AnOfferWhoseAnswerWasLostIsToldAgainButNoneThatArrived) {
    StandInAccount& account = server->Accounts.Create();
    OrderedMap<int, Json>& held = account.Profile.Make().RemoteData.Make().GetOffers();
    std::int64_t now = GameTime::Now();
    const auto handOut = [&] {
        StandInCall call{*server.Get(), account, now};
        BaseApiResponse answer;
        StandInOffers::HandOut(call, "pb2", answer);
        return answer.Server[account.Uid].GetOffers();
    };
    const auto newsAfterProfileIn = [&](int seconds) {
        // Moves the clock and stamps the profile with the same moment, so the server sees a
        // profile just uploaded, with whatever `held` contains now.
        account.Profile->LastActionTime = now += seconds;
        StandInCall call{*server.Get(), account, now};
        BaseApiResponse answer;
        server->HearJournal(call, {}, answer);
        return answer.Server[account.Uid].GetOffers();
    };
    held = handOut();
    EXPECT_TRUE(newsAfterProfileIn(100).Empty());

    // This answer isn't put into `held`, as if it never arrived. The server stays silent after 5
    // seconds and repeats it at 105.
    const auto lost = handOut();
    EXPECT_TRUE(newsAfterProfileIn(5).Empty()) << "it may be on its way";
    held = newsAfterProfileIn(100);
    EXPECT_EQ(WriteJson(held), WriteJson(lost)) << "with the end of the one before";
    EXPECT_TRUE(newsAfterProfileIn(100).Empty());
    // Once a profile has shown the offer, its absence means that it was used, not that the answer
    // was lost.
    held.Clear();
    EXPECT_TRUE(newsAfterProfileIn(100).Empty()) << "what the player has used up";
}

TEST_F(StandInOffersTest, AGameWithoutAdvertsThatWasToldAgainBeforeItsPaymentWasHeardOfIsSoldOnce) {
    StandInAccount& account = server->Accounts.Create();
    OrderedMap<int, Json>& held = account.Profile.Make().RemoteData.Make().GetOffers();
    std::int64_t now = GameTime::Now();
    const auto hear = [&](const std::vector<Json>& journal) {
        // 100 seconds is long enough for an offer missing from the profile to be told again, as
        // the test before this one shows.
        account.Profile->LastActionTime = now += 100;
        StandInCall call{*server.Get(), account, now};
        BaseApiResponse answer;
        server->HearJournal(call, journal, answer);
        return answer.Server[account.Uid].GetOffers();
    };
    StandInCall call{*server.Get(), account, now};
    BaseApiResponse answer;
    StandInOffers::HandOut(call, "noads", answer);
    const int id = answer.Server[account.Uid].GetOffers().At(0).first;
    held = answer.Server[account.Uid].GetOffers();
    // The answer to the payment itself brings no offers; the end is told with the next journal,
    // because the profile still holds the offer as running.
    EXPECT_TRUE(hear({Json::Parse(R"({"req": {"action": "payment", "pos": 121}})")}).Empty());
    EXPECT_EQ(hear({}).Get(id)["tm"].Integer(), 1) << "the device still sells it";
    // The device has taken over the end, so there is nothing left to tell.
    held[id].Set("tm", 1);
    EXPECT_TRUE(hear({}).Empty());
}
