#include "net/query/QueryManager.h"
#include "WireTest.h"
#include "engine/data/Digest.h"
#include "engine/data/Encoding.h"
#include "engine/ui/Pointer.h"
#include "net/ServerWait.h"
#include "net/operations/ChatOperations.h"
#include "net/operations/PaymentOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/QueryManagerAsync.h"

namespace {
using testing::ElementsAre;
using testing::MatchesRegex;

class QueryManagerTest : public WireTest {
protected:
    QueryManagerTest() { queries->Server = "https://host/"; }
    static bool IsLocked() { return Game::Locker->IsLocked; }

    const Keep<QueryManager> queries = Make<QueryManager>();
    std::vector<QueryErrorType> windows;
    // The promise of the window shown last. A test resolves it to go on as if the player had
    // closed that window.
    Promise<> window;
    // Held as a member so that the replacement lasts through the whole test.
    const decltype(QueryManager::ShowFailure)::StandIn showing = QueryManager::ShowFailure.AnswerInstead(
        [this](QueryErrorType type, const auto&, const Json::Map& params) {
            // What is handed to a window must not contain the account's keys, whose test values
            // contain this word.
            EXPECT_THAT(Json(params).Print(), testing::Not(testing::HasSubstr("secret")));
            windows.push_back(type);
            return window = Promise<>::Pending();
        });
};
} // namespace

TEST_F(QueryManagerTest, SendsOneAtATimeSignedAndInOrder) {
    const auto first = queries->RequestPromise(CommunityOfferOperation());
    // The first reward leaves in a batch of its own; the second and third are put together in the
    // next one, so four requests carry five operations.
    queries->MultiRequest(TaskGetRewardOperation(1));
    queries->MultiRequest(TaskGetRewardOperation(2));
    queries->MultiRequest(TaskGetRewardOperation(3));
    // With false the request takes no lock, so the player is not held up by it.
    const auto last = queries->RequestPromise(OnlineOperation(), false);
    ASSERT_EQ(wire->sent.size(), 1u);
    EXPECT_TRUE(IsLocked());

    const HttpRequest request = wire->sent[0].request;
    EXPECT_THAT(request.address, MatchesRegex(R"(https://host/api\.php\?rnd=[1-9][0-9]*)"));
    EXPECT_EQ(request.contentType, "application/json");
    EXPECT_EQ(request.timeout, 15);
    // The body begins with 32 characters of MD5 over the rest of the body plus a fixed suffix.
    // Changing the JSON after signing would make the two differ.
    EXPECT_EQ(request.body.substr(0, 32), Md5Text(request.body.substr(32) + "PepperAndNutmeg123"));

    // After five seconds without an answer the connection counts as bad, until the next answer
    // sets it right again.
    Engine::RunSeconds(5.1);
    EXPECT_FALSE(queries->IsGoodInternet);
    wire->Answer(R"({"offer_id":8,"fstssk":41,"tm":1800000000,"warn":"careful"})");
    EXPECT_EQ(first.Get()->OfferId, 8);
    EXPECT_EQ(Game::SessionKey, 41);
    EXPECT_EQ(GameTime::ServerTime(), 1800000000);
    EXPECT_TRUE(queries->IsGoodInternet && Game::Network->IsOnline() && !IsLocked() && log->Has("careful"));

    while (last.IsPending()) wire->Answer("{}");
    EXPECT_THAT(wire->Actions(), ElementsAre("cmmntoffer", "requests", "requests", "online"));
    EXPECT_EQ(wire->sent[2].Body()["requests"].Count(), 2u);
    // Numbers are given per request sent and not per operation, so the fourth request has number 4
    // although its batch predecessor carried two operations.
    EXPECT_EQ(wire->sent[3].Body()["seq"].Integer(), 4);
}

TEST_F(QueryManagerTest, BatchesAreAppliedAndGoOnAfterAFailure) {
    std::string applied;
    const auto model = QueryManager::Apply.AnswerInstead(
        [&](const BaseApiResponse& answer) { applied += WriteJson(answer); });
    queries->MultiRequest(TaskGetRewardOperation(1));
    queries->MultiRequest(TaskGetRewardOperation(2));
    // Loses the first batch. It isn't repeated, and the second goes out at once.
    wire->Break();
    ASSERT_EQ(wire->sent.size(), 2u);
    EXPECT_EQ(wire->sent[1].Body()["requests"][0]["id"].Integer(), 2);
    // A null among the responses is applied as an empty answer, and the number 1 is read as true.
    wire->Answer(R"({"responses":[null,{"debug_console":1}]})");
    EXPECT_EQ(applied, R"({}{"debug_console":true})");
}

TEST_F(QueryManagerTest, ABadAnswerCostsOneRequest) {
    const auto ok = [](std::string bytes) { return HttpAnswer{HttpOutcome::Success, 200, std::move(bytes)}; };
    // Builds 100,001 records, each tiny, so that the number of records is what gets refused and
    // not the size of any one.
    const auto fullOf = [](std::string_view record) {
        std::string list;
        for (int i = 0; i < 100'000; ++i) list.append(record) += ',';
        return R"({"responses":[)" + list + "{}]}";
    };
    // Each row names the exception type through a pointer to the matching Failure::Is. An answer
    // that can't be used is a ServerLogicException, a bad status is a runtime_error, even 204 with
    // a successful outcome, and a lost connection is a NoInternetException.
    const struct {
        HttpAnswer answer;
        bool (Failure::*is)() const;
        std::string text;
    } cases[] = {
        {ok(R"({"error":"No money"})"), &Failure::Is<ServerLogicException>, "No money"},
        {ok(R"({"user":{"items":{"1":)"), &Failure::Is<ServerLogicException>, "the text ends"},
        {ok("<html>Please log in</html>"), &Failure::Is<ServerLogicException>, "expected"},
        {ok(""), &Failure::Is<ServerLogicException>, "expected"},
        {ok("null"), &Failure::Is<ServerLogicException>, "expected"},
        {ok(R"({"user":[1],"fstssk":3})"), &Failure::Is<ServerLogicException>, "expected"},
        {ok(R"({"x":)" + std::string(1 << 20, '[')), &Failure::Is<ServerLogicException>, "too deeply"},
        {ok(fullOf("{}")), &Failure::Is<ServerLogicException>, "too many records"},
        {ok(fullOf("null")), &Failure::Is<ServerLogicException>, "too many records"},
        {{HttpOutcome::ProtocolError, 500}, &Failure::Is<std::runtime_error>, " code=500"},
        {{HttpOutcome::Success, 204}, &Failure::Is<std::runtime_error>, " code=204"},
        {{HttpOutcome::DataProcessingError, 200}, &Failure::Is<std::runtime_error>, " code=200"},
        {{HttpOutcome::ConnectionError}, &Failure::Is<NoInternetException>, "NotReachable"},
    };
    for (const auto& [answer, is, text] : cases) {
        const auto bad = queries->RequestPromise(OnlineOperation());
        // Queued behind the bad one to show that the queue moves on and that this request is not
        // affected.
        const auto next = queries->RequestPromise(OnlineOperation());
        wire->End(answer);
        ASSERT_TRUE(bad.IsRejected()) << text;
        EXPECT_TRUE((bad.Error().*is)()) << text;
        EXPECT_THAT(bad.Error().Text(), testing::HasSubstr(text));
        EXPECT_EQ(Game::Locker->GetAllLocks().size(), 1u) << "the next one's";
        wire->Answer("{}");
        EXPECT_TRUE(next.IsResolved() && !IsLocked() && queries->IsLastSequenceGot()) << text;
    }
    // One of the answers carried a session key of 3 beside a malformed user. The key must not be
    // taken from an answer that is refused as a whole.
    EXPECT_FALSE(Game::SessionKey);
    EXPECT_TRUE(windows.empty());
}

TEST_F(QueryManagerTest, ARefusalIsShownWhenAWaitingRequestAsksForIt) {
    // The refused request has no lock and its promise is dropped; the window appears because a
    // request with a lock waits behind it. An error about the sequence is shown as SecondCopy, any
    // other text here as GameLogic.
    for (const char* answer : {R"({"error":"oh: Err seq 4"})", R"({"error":"No"})"}) {
        queries->RequestPromise(OnlineOperation(), false);
        queries->RequestPromise(CommunityOfferOperation());
        wire->Answer(answer);
        EXPECT_TRUE(IsLocked()) << "a request without a lock frees nobody else's";
        wire->Answer("{}");
    }
    EXPECT_THAT(windows, ElementsAre(QueryErrorType::SecondCopy, QueryErrorType::GameLogic));

    // A refusal of a request sent ahead reaches its caller through the promise and opens no
    // window, even with a locked request waiting behind it.
    const auto ahead = queries->SendAhead(OnlineOperation());
    const auto next = queries->RequestPromise(CommunityOfferOperation());
    wire->Answer(R"({"error":"Unknown action"})");
    wire->Answer("{}");
    EXPECT_TRUE(ahead.IsRejected() && next.IsResolved());
    EXPECT_EQ(windows.size(), 2u) << "what came next went well";
}

TEST_F(QueryManagerTest, AHeldRequestGoesAgainUnchanged) {
    const auto message = queries->RequestPromise(ChatSendMessageOperation(1, "Hello"));
    const auto exit = queries->RequestPromise(CommunityExitOperation(1));
    // One break treats the two differently: the chat message stays pending until the window is
    // closed, while the exit, which had not left yet, is rejected at once.
    wire->Break();
    EXPECT_TRUE(message.IsPending() && Game::Network->IsOffline());
    EXPECT_TRUE(exit.IsRejected()) << "who is told to try again does it themselves";
    EXPECT_THAT(windows, ElementsAre(QueryErrorType::Network));
    window.Resolve();
    ASSERT_EQ(wire->sent.size(), 2u);
    // Address and body are the same to the last byte, so the random number, the sequence number
    // and the signature are those of the first try.
    EXPECT_EQ(wire->sent[1].request.address, wire->sent[0].request.address);
    EXPECT_EQ(wire->sent[1].request.body, wire->sent[0].request.body);
    wire->Answer("{}");
    EXPECT_TRUE(message.IsResolved() && !IsLocked());
    // The rejected exit must not follow the message onto the wire.
    EXPECT_EQ(wire->sent.size(), 2u);
}

TEST_F(QueryManagerTest, WhatHangsMakesWayForThePlayerAndGoesAgain) {
    const auto hung = queries->RequestPromise(OnlineOperation(), false);
    const auto likeIt = queries->RequestPromise(OnlineOperation(), false);
    const auto pressed = queries->RequestPromise(CommunityInfoOperation(1));
    // By now the first request has hung long enough for the player's request to be sent past it,
    // and past the one that waits behind it. The answer belongs to the player's request.
    Engine::RunSeconds(9.1);
    wire->Answer("{}");
    EXPECT_TRUE(pressed.IsResolved() && hung.IsPending() && !queries->IsLastSequenceGot());
    Engine::RunSeconds(3); // now it is tried again
    // The repeated request has just left, yet this press overtakes it within a tenth of a second
    // and doesn't wait for nine seconds again.
    const auto second = queries->RequestPromise(CommunityEnterOperation(1));
    Engine::RunSeconds(0.1);
    wire->Answer("{}");
    EXPECT_TRUE(second.IsResolved()) << "what they do takes two requests";
    while (hung.IsPending() || likeIt.IsPending()) {
        Engine::RunSeconds(0.1);
        if (wire->sent.back().answer.IsPending()) wire->Answer("{}");
    }
    EXPECT_TRUE(queries->IsLastSequenceGot() && windows.empty());
    EXPECT_THAT(wire->Actions(),
                ElementsAre("online", "cmmntinfo", "online", "cmmntenter", "online", "online"));
    // Requests that are tried again after hanging get a new, higher number, unlike those held
    // after a break, which keep their old one.
    for (std::size_t i = 1; i < wire->sent.size(); ++i)
        EXPECT_GT(wire->sent[i].Body()["seq"].Integer(), wire->sent[i - 1].Body()["seq"].Integer())
            << "a server may expect them in order";
}

TEST_F(QueryManagerTest, APressDoesNotWaitBehindALostRequestOfItsOwnKind) {
    queries->RequestPromise(OnlineOperation(), false); // lost
    const auto step = queries->RequestPromise(OnlineOperation(), false);
    // The step before it was asked for without a lock. Once this wait exists, the step counts as
    // something the player waits for and may pass the lost request, although both are of the same
    // kind.
    const ServerWait press; // begins when its first step has been asked for
    Engine::RunSeconds(9.1);
    ASSERT_EQ(wire->sent.size(), 2u);
    wire->Answer("{}");
    EXPECT_TRUE(step.IsResolved());
}

TEST_F(QueryManagerTest, WhoIsToldTryAgainAndDoesHearsTheAnswer) {
    const auto told = queries->RequestPromise(CommunityEnterOperation(1));
    // The wait is over for the player, so the promise is rejected, but the request itself is still
    // on the wire.
    Engine::RunSeconds(ServerWait::Longest + 0.1); // "No connection", and they may have tried again
    Pointer::Press({});
    Engine::Frame();
    const auto next = queries->RequestPromise(CommunityInfoOperation(2));
    // Ends the request that was given up. It is not sent again; the player's new request takes its
    // place, which makes two sent in all.
    wire->Break();
    wire->Answer("{}");
    EXPECT_TRUE(told.IsRejected() && next.IsResolved());
    EXPECT_EQ(wire->sent.size(), 2u);

    queries->RequestPromise(OnlineOperation(), false);
    const auto onDeadLine = queries->RequestPromise(CommunityInfoOperation(3));
    wire->Break();
    wire->Break();
    EXPECT_TRUE(onDeadLine.IsRejected() && Game::Network->IsOffline());
}

TEST_F(QueryManagerTest, WhatThePlayerHasBeenToldToTryAgainIsNotHeldWithOthers) {
    // Two ways in which the player is told before the line breaks or as it does: the sender of an
    // awaited request reports the failure itself, or the wait has run out after 15.6 seconds. In
    // both, sending the request again later would repeat something the player may have done anew.
    const struct {
        const char* Name;
        std::function<IServiceProvider::Answer()> Ask;
        double Seconds; ///< until the line breaks
    } cases[] = {
        {"its sender tells", [&] { return queries->Send(WhileAwaited(CommunityEnterOperation(1)), false); },
         0},
        {"told when the time was up", [&] { return queries->Send(CommunityEnterOperation(1), true); }, 15.6},
    };
    for (const auto& [name, ask, seconds] : cases) {
        SCOPED_TRACE(name);
        wire->sent.clear();
        const auto entered = ask();
        const auto message = queries->RequestPromise(ChatSendMessageOperation(1, "Hello"), false);
        Engine::RunSeconds(seconds);
        wire->Break();
        EXPECT_TRUE(entered.Error().Is<NoInternetException>());
        Promise(window).Resolve();
        Engine::RunSeconds(2);
        while (message.IsPending()) wire->Answer("{}");
        // The chat message goes out after the window, the entering does not go a second time.
        EXPECT_THAT(wire->Actions(), ElementsAre("cmmntenter", "cmmntchat"));
    }
}

TEST_F(QueryManagerTest, ARequestThatHasGoneAgainInVainIsGivenUp) {
    // The second try fails in two ways: the repeated request breaks too, or the server can't be
    // reached when it should leave. Neither may lead to a third try or to another window.
    for (const bool isReachable : {true, false}) {
        const auto message = queries->RequestPromise(ChatSendMessageOperation(1, "Hello"));
        wire->Break();
        wire->reachable = isReachable;
        Promise(window).Resolve();
        if (isReachable) wire->Break();
        EXPECT_TRUE(message.Error().Is<NoInternetException>());
        EXPECT_FALSE(IsLocked());
        wire->reachable = true;
    }
    EXPECT_EQ(windows.size(), 2u) << "each player was told once";
}

TEST_F(QueryManagerTest, AnEmptiedQueueLeavesNoLock) {
    // Just the first of these is sent. Its loss rejects the two behind it as well, with one window
    // for all three.
    const std::vector<Promise<>> all = {queries->RequestPromise(OnlineOperation()).WithoutValue(),
                                        queries->RequestPromise(CommunityExitOperation(1)).WithoutValue(),
                                        queries->RequestPromise(CommunityEnterOperation(2)).WithoutValue()};
    wire->Break();
    for (const Promise<>& one : all) EXPECT_TRUE(one.Error().Is<NoInternetException>());
    EXPECT_EQ(windows.size(), 1u);
    EXPECT_EQ(wire->sent.size(), 1u);
    EXPECT_FALSE(IsLocked());
}

TEST_F(QueryManagerTest, AllThatIsAskedBehindOnePressSharesFifteenSeconds) {
    const auto behind = [&] { return queries->RequestPromise(CommunityEnterOperation(1)); };
    const auto first = behind();
    // These eight seconds count against everything that follows from the same press. With seven
    // more the limit of 15 is just reached; at 15.6 both open requests are rejected, though the
    // one under way has been out for only 7.6.
    Engine::RunSeconds(8);
    wire->Answer("{}");
    EXPECT_TRUE(first.IsResolved());
    const auto underWay = behind(), waiting = behind();
    const auto unseen = queries->RequestPromise(OnlineOperation(), false);
    Engine::RunSeconds(7);
    EXPECT_TRUE(underWay.IsPending() && waiting.IsPending() && IsLocked());
    Engine::RunSeconds(0.6);
    EXPECT_FALSE(IsLocked());
    // A request that has left may still be answered, so its error says late; one that hasn't left
    // gets the plain connection error.
    EXPECT_TRUE(underWay.Error().Is<AnswerIsLate>());
    EXPECT_TRUE(waiting.Error().Is<NoInternetException>() && !waiting.Error().Is<AnswerIsLate>());
    EXPECT_EQ(windows.size(), 1u);

    EXPECT_TRUE(behind().Error().Is<NoInternetException>()) << "nobody waits for what a flow asks next";
    EXPECT_FALSE(IsLocked());
    Promise<std::shared_ptr<BaseResponse>> late;
    try {
        // Throwing the stored error again is how its concrete type is reached, which holds the
        // promise for the late answer.
        underWay.Error().Throw();
    } catch (const AnswerIsLate& error) {
        late = error.Later;
    }
    // The late answer still arrives, but through Later and not through the promise that was
    // rejected.
    wire->Answer(R"({"tm":1800000000})");
    EXPECT_EQ(late.Get()->TimeStamp, 1800000000);
    wire->Answer("{}");
    EXPECT_TRUE(unseen.IsResolved());
    EXPECT_EQ(wire->sent.size(), 3u) << "what hadn't left wasn't sent";

    // A new press starts a fresh 15 seconds. Without it the next request would be rejected at
    // once, like the one above.
    Pointer::Press({});
    Engine::Frame();
    const auto next = behind();
    Engine::RunSeconds(15);
    EXPECT_TRUE(next.IsPending() && IsLocked());
}

TEST_F(QueryManagerTest, AnAnswerToTheAccountThatTheDeviceHadBeforeIsRefused) {
    const auto answer = queries->RequestPromise(CommunityOfferOperation());
    // The account changes while the request is on its way, so the answer belongs to the former one
    // and must not be applied.
    const auto next = AccountKeys::Current.AnswerInstead([] { return AccountKeys{"78"}; });
    wire->Answer(R"({"offer_id":8})");
    EXPECT_TRUE(answer.IsRejected());
}

TEST_F(QueryManagerTest, KeysGivenBackDuringASuspensionStayAway) {
    LockHold early = Locker::Hold("early"), late = Locker::Hold("late");
    {
        const Locker::Suspension dialog(Game::Locker);
        EXPECT_FALSE(IsLocked());
        // Released while the lock is lifted. When the suspension ends, just the keys still held
        // may lock again, otherwise nobody would be left to free this one.
        early.Release();
    }
    EXPECT_TRUE(IsLocked());
    late.Release();
    EXPECT_FALSE(IsLocked());
}

TEST_F(QueryManagerTest, AReloadWaitsForTheLastAnswerEvenALostOne) {
    queries->RequestPromise(OnlineOperation());
    queries->RequestPromise(OnlineOperation());
    queries->LockNewRequestsQueue();
    // Once the queue is closed, a request with a promise is rejected and a batched one is dropped
    // silently; the two already in the queue still go.
    EXPECT_EQ(queries->RequestPromise(OnlineOperation()).Error().Text(), "Can't send");
    queries->MultiRequest(OnlineOperation());
    const Promise<> last = queries->WaitForLastAnswers();
    wire->Answer("{}");
    EXPECT_TRUE(last.IsPending());
    wire->Break();
    EXPECT_TRUE(last.IsResolved());
    EXPECT_EQ(wire->sent.size(), 2u);
}

TEST_F(QueryManagerTest, AReloadWaitsForNothingThatIsHeld) {
    for (const bool isHeldBefore : {true, false}) {
        // The previous pass has closed the queue to new requests, so it must be reset before the
        // next one can ask.
        queries->ResetManager();
        const auto message = queries->RequestPromise(ChatSendMessageOperation(1, "Hello"));
        wire->reachable = false;
        // Broken before the queue is closed, the message is held and a window is shown. Broken
        // afterwards, it is rejected without a window, which leaves one window for both passes.
        if (isHeldBefore) wire->Break();
        queries->LockNewRequestsQueue();
        const Promise<> last = queries->WaitForLastAnswers();
        if (!isHeldBefore) wire->Break();
        EXPECT_TRUE(last.IsResolved() && message.IsRejected() && !IsLocked()) << isHeldBefore;
        wire->reachable = true;
    }
    EXPECT_EQ(windows.size(), 1u) << "the player is told while playing, not on the way into the next load";
}

TEST_F(QueryManagerTest, AResetDropsWhatHasNotLeft) {
    for (int i = 0; i < 3; ++i) queries->RequestPromise(OnlineOperation());
    queries->Invalidate();
    queries->ResetManager();
    // Answers a request that left before the reset. It must neither bring the dropped ones back
    // nor leave a lock behind.
    wire->Answer("{}");
    EXPECT_EQ(wire->sent.size(), 1u);
    EXPECT_TRUE(!IsLocked() && queries->IsLastSequenceGot());
}

TEST_F(QueryManagerTest, AnUnknownAccountLeavesNoLock) {
    queries->RequestPromise(OnlineOperation());
    const auto waiting = queries->RequestPromise(OnlineOperation());
    // From here on the waiting request and each new one are rejected, while the one already sent
    // may still be answered.
    queries->GiveUp();
    wire->Answer("{}");
    EXPECT_TRUE(waiting.IsRejected());
    EXPECT_TRUE(queries->RequestPromise(OnlineOperation()).IsRejected());
    EXPECT_EQ(wire->sent.size(), 1u);
    EXPECT_FALSE(IsLocked());
}

TEST_F(QueryManagerTest, TheDirectWayWaitsForNobody) {
    const auto direct = Make<QueryManagerAsync>();
    direct->Server = "https://host/";
    const auto first =
        direct->RequestPromise(CheckPaymentOperation({.Sign = "secret-sign", .Data = "secret-receipt"}));
    const auto second = direct->RequestPromise(UserNameOperation({.CloudMessagingToken = "secret-token"}));
    // Both leave at once, without waiting for each other, and therefore carry no sequence number.
    ASSERT_EQ(wire->sent.size(), 2u);
    EXPECT_THAT(wire->sent[0].request.address, MatchesRegex(R"(https://host/api\.php\?rnd=[0-9]+&uid=77)"));
    EXPECT_FALSE(wire->sent[0].Body().Has("seq"));
    wire->Break();
    EXPECT_TRUE(first.IsPending() && second.IsRejected() && !IsLocked());
    // The log names the action that failed, but neither the payment data nor the token nor the
    // signing suffix.
    EXPECT_TRUE(log->Has("check_payment"));
    EXPECT_FALSE(log->Has("secret") || log->Has("Pepper"));

    // With no connection the request isn't put on the wire at all.
    wire->reachable = false;
    direct->RequestPromise(OnlineOperation());
    EXPECT_EQ(wire->sent.size(), 2u);
}

TEST_F(QueryManagerTest, LogsAreUploadedPacked) {
    // An empty log is not uploaded, so the next call makes the only request.
    queries->SendLog(LogType::COMMON, "");
    queries->SendLog(LogType::CRASH, "Всё сломалось", "a&b (1)");
    ASSERT_EQ(wire->sent.size(), 1u);
    const HttpRequest& request = wire->sent[0].request;
    // The name is percent-encoded, as a bare & would start a new parameter: "a&b (1)" becomes
    // a%26b%20%281%29.
    EXPECT_THAT(
        request.address,
        MatchesRegex(
            R"(https://host/crash_log\.php\?uid=77&sn=and_ru&ver=[0-9.]+&name=a%26b%20%281%29&rnd=[0-9]+)"));
    EXPECT_EQ(GzipUnpack(request.body), "Всё сломалось");
}
