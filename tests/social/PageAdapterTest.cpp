/*
 * Plays the game inside a simulated host page and checks what each network's adapter asks for and
 * how it takes the answers. Open() starts the social network with the page's variables; the
 * adapter's calls are then recorded in page->calls, and Call() and Answer() raise the page's
 * replies. Calls that go over HTTP reach an Interface, a small server that hands out prepared
 * answers in order. Such answers need Wait(), while those of the page arrive within the call that
 * raises them.
 */
#include "GameTest.h"
#include "core/BuildSettings.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Digest.h"
#include "engine/data/Preferences.h"
#include "engine/data/TemporaryFolder.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedServices.h"
#include "engine/net/LocalServer.h"
#include "social/ExternalInterface.h"
#include "social/SocialNetwork.h"
#include "social/adapters/WNDSAdapter.h"
#include "social/adapters/page/OKSocialAdapter.h"

#include <mutex>

using testing::HasSubstr;

namespace {
/// The game in a page that the test plays.
class PageAdapterTest : public GameTest {
protected:
    // The page must be in the shared services before Init looks for it. As a member it already
    // exists when this body runs.
    PageAdapterTest() {
        OutsideServices::All().page = page;
        Game::Social = Object::New("Social")->Add<SocialNetwork>();
    }
    // Two frames must be enough for Init to finish. The reference is to the adapter of this
    // opening, so the tests that open several times take it anew.
    AbstractSocialAdapter& Open(const std::string& variables) {
        const Promise<> ready = Game::Social->Init("en", Json::Parse(variables));
        Engine::RunFrames(2);
        EXPECT_TRUE(ready.IsResolved());
        return *Game::Social->Adapter.Get();
    }
    // The data is pasted in as raw JSON: a number goes in as 7, but a text needs its own quotes,
    // as in "\"abc\"".
    void Call(const std::string& name, const std::string& data) {
        page->Called.Raise(R"({"name":")" + name + R"(","needResponse":true,"data":)" + data + "}");
    }
    /// Answers the last request.
    void Answer(const std::string& data) {
        // Requests to the page carry their id as the last argument, as the 0 in ui[{...},0]. The
        // answer must therefore be given before the adapter calls the page again.
        const Json id = page->calls.back().arguments.Elements().back();
        Call("apiCallback", R"({"id":)" + id.Print() + R"(,"data":)" + data + "}");
    }
    std::string LastCall() const {
        return page->calls.back().function + page->calls.back().arguments.Print();
    }

    const Keep<SimulatedHostPage> page = Make<SimulatedHostPage>();
};

/// A network's web interface on this machine. It gives its answers in order; "" hangs up.
class Interface {
public:
    explicit Interface(std::vector<std::string> answers)
        : _answers(std::move(answers)) {}

    std::string Address() const { return _server.Address(); }
    // Gives a copy made under the lock that Serve also takes, so the caller can read it while
    // requests still come in.
    std::vector<std::string> Requests() {
        const std::lock_guard lock(_mutex);
        return _requests;
    }

private:
    void Serve(LocalServer::Client& client) {
        const std::string request = client.ReadRequest();
        // Locked after the request has been read, so that a slow client does not hold up
        // Requests().
        const std::lock_guard lock(_mutex);
        // The number of requests so far picks the answer, so the request may be noted only
        // afterwards. With {"", "done"} the first client gets nothing and the second gets "done";
        // a request past the end of the list is hung up on too.
        const std::string body = _requests.size() < _answers.size() ? _answers[_requests.size()] : "";
        _requests.push_back(request);
        if (!body.empty())
            client.Write("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: " +
                         std::to_string(body.size()) + "\r\n\r\n" + body);
    }

    std::mutex _mutex;
    std::vector<std::string> _answers, _requests;
    // Declared last, so it is made after the mutex and the lists that Serve uses, and destroyed
    // before them.
    LocalServer _server{[this](LocalServer::Client& client) { Serve(client); }};
};

template <class T>
Promise<T> Wait(Promise<T> promise) {
    // A rejection ends the wait as well; the caller finds out which it was.
    PollUntil([&] { return !promise.IsPending(); });
    return promise;
}
} // namespace

TEST_F(PageAdapterTest, EachNetworkReadsItsOwnVariables) {
    // One set of variables goes to every network, and the row tells which of them it must pick.
    // "ok" takes its uid 3 from logged_user_id and its referrer from "referer", where "vk" takes 1
    // from viewer_id and the referrer from request_key.
    const struct {
        const char *sn, *uid, *referrer, *group, *wall;
    } cases[] = {
        {"vk", "1", "key", "https://vk.example/77", R"({"a":"1","b":"2"})"},
        {"fb", "1", "owner", "https://fb.example/pages/Cafe/77", R"({"a":"1","b":"2"})"},
        {"mm", "2", "friend", "https://mm.example/community/77", R"({"a":"1","b":"2"})"},
        {"ok", "3", "link", "https://ok.example/group/77", R"({"c":"3","d":"4"})"},
        {"local", "1", "key", "https://vk.example/77", R"({"a":"1","b":"2"})"},
        {"none", "4", "", "77", "{}"},
    };
    for (const auto& one : cases) {
        const AbstractSocialAdapter& adapter = Open(std::string(R"({"sn":")") + one.sn + R"(",
            "viewer_id":1, "vid":2, "logged_user_id":3, "uid":4, "commun":77, "communpage":"Cafe",
            "request_key":"key", "owner_id":"owner", "referer_id":"friend", "referer":"link",
            "wp":"a=1_b=2", "custom_args":"c=3\\u0026d=4"})");
        EXPECT_EQ(LastCall(), "onAdapterInit[]");
        EXPECT_EQ(adapter.Wv3Uid(), one.uid) << one.sn;
        EXPECT_EQ(adapter.FlashVarsReferrer(), one.referrer) << one.sn;
        EXPECT_EQ(adapter.CommunityURL(), one.group) << one.sn;
        EXPECT_EQ(adapter.WallParams().Print(), one.wall) << one.sn;
    }
    // One part without "=" spoils the whole text: even the good pair a=1 is dropped.
    EXPECT_EQ(Open(R"({"sn":"vk","wp":"a=1_b"})").WallParams().Print(), "{}");
}

TEST_F(PageAdapterTest, ALocalRunKeepsItsNetworkAndAnUnknownOneHasNoAdapter) {
    Open(R"({"sn":"ok","isLocal":true})");
    EXPECT_TRUE(SocialNetwork::IsLocal());
    EXPECT_EQ(SocialNetwork::Network, "ok");
    // Get() is called without running a frame, so a local run has to answer the advert at once,
    // with a false flag.
    EXPECT_FALSE(Game::Social->Request(Advertising(Advertising::SHOW)).Get().Flag());

    // Starting succeeds even for a network that has no page adapter; it is the later requests that
    // are rejected.
    EXPECT_TRUE(Game::Social->Init("en", Json::Map{{"sn", "gsi"}}).IsResolved());
    EXPECT_TRUE(Game::Social->Request(ReloadPage()).IsRejected());
}

TEST_F(PageAdapterTest, ActionsGoToThePageAndEndWithItsCallback) {
    const Payment payment("Coins", "A handful", "12", 5);
    const SocialSubscription subscription("Club", "A month", "13", 4.99);
    const SocialRequest request("Help!", "1,2", "life");
    // The rows hold references to the actions, so the three objects above must outlive the table.
    const struct {
        const char* sn;
        const ISocialAction& action;
        const char *call, *callback;
    } cases[] = {
        {"vk", payment, R"(payment["12",5.0,"Coins"])", "onPayment"},
        {"vk", subscription, R"(subscription["13",4.99,"Club"])", "onSubscription"},
        {"vk", request, R"(VK.callMethod["showRequestBox","1,2","Help!","life"])", "onRequest"},
        {"fb", payment, R"(payment["12",5.0,"Coins",null,"A handful"])", "onPayment"},
        {"mm", payment, R"(api["app.payments.showDialog")", "onPayment"},
        {"ok", payment, R"(FAPI.UI.showPayment["Coins","A handful","12",5.0,null,null,"ok","true"])",
         "confirmPayment"},
        {"ok", request, R"(FAPI.UI.showNotification["Help!","","1;2"])", "confirmInvite"},
    };
    for (const auto& one : cases) {
        Open(std::string(R"({"sn":")") + one.sn + "\"}");
        // The same action is asked for twice before the page answers. The second request takes the
        // place of the first, which is rejected at once and not left pending.
        const Promise<Json> replaced = Game::Social->Request(one.action);
        const Promise<Json> answer = Game::Social->Request(one.action);
        EXPECT_THAT(LastCall(), HasSubstr(one.call));
        EXPECT_TRUE(replaced.IsRejected());
        Call(one.callback, "7");
        // The second callback finds nobody waiting and must not change the result, which stays 7.
        Call(one.callback, "8");
        ASSERT_TRUE(answer.IsResolved()) << one.call;
        EXPECT_EQ(answer.Get().Integer(), 7);
    }
    // The adapter is still that of the last row, "ok", which knows no subscriptions.
    EXPECT_TRUE(Game::Social->Request(subscription).IsRejected());
}

TEST_F(PageAdapterTest, VkFriendsComeInPagesOfFifty) {
    AbstractSocialAdapter& adapter = Open(R"({"sn":"vk","viewer_id":"1","default_photo_100":"nobody.png"})");
    Json uids;
    for (int uid = 0; uid < 102; ++uid) uids.Add(uid);
    // Pages count from 0, so page 2 starts at 2 * 50 = 100 and of the 102 uids gets 100 and 101.
    const auto last = adapter.GetFriends(2);
    // None of these may settle or disturb the waiting request: a negative id, an id that was not
    // given out, a list in place of a record, and a lone brace that leaves the whole message
    // broken.
    for (const char* nonsense : {R"({"id":-1,"data":1})", R"({"id":99,"data":1})", "[]", "{"})
        Call("apiCallback", nonsense);
    Answer(R"({"response":{"items":)" + uids.Print() + "}}");
    // The parameters travel as a JSON text inside the arguments, hence the escaped quotes.
    EXPECT_THAT(LastCall(), HasSubstr(R"(\"user_ids\":\"100,101\")"));
    // Pictures named camera_ count as no photo, so the friend gets the page's default_photo_100.
    Answer(R"({"response":[{"id":100,"photo_rec":"camera_50.png","photo_medium_rec":"camera_100.png"}]})");
    EXPECT_EQ(last.Get().at(0).Avatar, "nobody.png");
    // Page 3 would start at 150, past the 102 uids. The error is there without another answer,
    // because the list of uids is already known.
    EXPECT_EQ(adapter.GetFriends(3).Error().Text(), "Wrong page");

    const auto profile = adapter.GetProfile();
    Answer(R"({"error":5})");
    EXPECT_EQ(profile.Error().Text(), "response is null");
}

TEST_F(PageAdapterTest, VkAnswersAllWhoWaitForAnAdvertAtOnce) {
    Open(R"({"sn":"vk"})");
    const auto first = Game::Social->Request(Advertising(Advertising::PREPARE));
    // Unlike two payments, the second request does not push out the first: both wait, and one
    // event answers both.
    const auto second = Game::Social->Request(Advertising(Advertising::PREPARE));
    Call("onMidrollReadyState", R"({"available":true})");
    EXPECT_TRUE(first.Get().Flag() && second.Get().Flag());

    const auto shown = Game::Social->Request(Advertising(Advertising::SHOW));
    // An advert that ends without a reward rejects the request, with the page's text in the error.
    Call("onMidrollCompleteState", R"({"rewarded":false,"data":"skipped"})");
    EXPECT_EQ(shown.Error().Text(), "Adv error: skipped");
}

TEST_F(PageAdapterTest, ThePageGetsTheNameThatItAsksFor) {
    const auto profile = Open(R"({"sn":"fb_2"})").GetProfile();
    Answer(R"({"id":"9","name":"Ann Lee"})");
    EXPECT_EQ(profile.Get().LastName, "Lee");
    // The page is answered from the profile read before, so GetProfile has to be finished by now.
    Call("getUserName", "null");
    EXPECT_EQ(LastCall(), R"(Response_getUserName["Ann Lee"])");
}

TEST_F(PageAdapterTest, OdnoklassnikiIsAskedInSignedCallsThatStayOutOfTheLog) {
    // The profile uses up the first three answers: two broken connections, then the record. "no
    // JSON" is left for the next call.
    Interface network({"", "", R"([{"uid":"5","first_name":"Bo"}])", "no JSON"});
    const auto log = Make<LogRecorder>();
    auto& adapter =
        dynamic_cast<OKSocialAdapter&>(Open(R"({"sn":"ok", "logged_user_id":"5", "application_key":"app",
        "session_key":"session77", "session_secret_key":"secret", "default_photo_50":"nobody.png",
        "api_server":")" + network.Address() +
                                            "\"}"));
    EXPECT_EQ(Wait(adapter.GetProfile()).Get().ToString(), "5; fn:Bo; ln:; avatar:nobody.png; email:");

    EXPECT_EQ(Wait(adapter.Api("notes/add", {{"text", "a&b=c"}})).Error().Text(), "SN error");
    // The signature covers the parameters sorted by name with their plain values, followed by the
    // secret, while the address carries the same text percent-encoded. The call_id is 2 although
    // this is the fourth request, as the repeats of the first call share its number.
    const std::string signature =
        Md5Text("application_key=appcall_id=2format=JSONsession_key=session77text=a&b=csecret");
    EXPECT_THAT(network.Requests().back(),
                HasSubstr("GET /api/notes/add?text=a%26b%3Dc&application_key=app&call_id=2&format=JSON"
                          "&session_key=session77&sig=" +
                          signature));

    EXPECT_TRUE(Wait(adapter.GetFriends(0)).IsRejected());
    // Three requests for the profile and one for the note make 4. The friends find no answers
    // left, and the adapter gives up after 4 tries more.
    EXPECT_EQ(network.Requests().size(), 4u + 4u);
    EXPECT_FALSE(log->Has("session77"));
}

TEST_F(PageAdapterTest, EachPageHasItsOwnDialogsForInvitationsRequestsAndStories) {
    // The extra record is merged into the dialog's parameters, which is how "to" gets there. The 0
    // at the end is the request's id, and the next request gets 1.
    const auto invited = Open(R"({"sn":"fb","ogurl":"og"})").Invite("Come!", Json::Map{{"to", "5"}});
    EXPECT_EQ(
        LastCall(),
        R"(ui[{"method":"apprequests","message":"Come!","data":"","filters":["app_non_users"],"to":"5"},0])");
    Answer(R"({"request":"r"})");
    EXPECT_EQ(invited.Get()["request"].Text(), "r");
    const auto declined = Game::Social->Request(SocialRequest("Help!", "1", "life"));
    EXPECT_EQ(LastCall(), R"(ui[{"method":"apprequests","message":"Help!","data":"life","to":"1"},1])");
    Answer("null");
    EXPECT_EQ(declined.Error().Text(), "data is null");
    // The object's address is put together from "ogurl", the object, its id and the action, and
    // the extra values are percent-encoded so that "a&b" stays one value.
    Game::Social->Request(FBViralGraph("win", "level", 3, Json::Map{{"name", "a&b"}}, "Hooray"));
    EXPECT_EQ(LastCall(), R"(opengraph["win","level","og?obj=level&id=3&action=win&name=a%26b","Hooray"])");

    // The last column tells whether the page reports back. For "vk" and "mm" the invitation counts
    // as done once the dialog is asked for; "ok" waits for confirmInvite.
    for (const auto& [sn, call, waits] : {std::tuple{"vk", R"(VK.callMethod["showInviteBox"])", false},
                                          {"mm", R"(api["app.friends.invite","{}",0])", false},
                                          {"ok", R"(FAPI.UI.showInvite["Come!","",""])", true}}) {
        const auto answer = Open(std::string(R"({"sn":")") + sn + "\"}").Invite("Come!");
        EXPECT_EQ(LastCall(), call);
        EXPECT_EQ(answer.IsPending(), waits) << sn;
        Call("confirmInvite", "1");
        EXPECT_TRUE(answer.IsResolved()) << sn;
    }
}

TEST_F(PageAdapterTest, MailRuAnswersWithPlainListsOfProfiles) {
    AbstractSocialAdapter& adapter = Open(R"({"sn":"mm","vid":"2"})");
    for (const auto& [data, found] :
         {std::pair{R"([{"uid":2,"first_name":"Bo","pic":"bo.png"}])", true}, {"[]", false}}) {
        const auto profile = adapter.GetProfile();
        EXPECT_THAT(LastCall(), HasSubstr(R"(api["common.users.getInfo","2",)"));
        Answer(data);
        // An empty list is a failure, not an empty profile.
        EXPECT_EQ(profile.IsResolved(), found);
    }
    // The failed second reading has left the first profile in the cache.
    EXPECT_EQ(adapter.GetProfileCached()->ToString(), "2; fn:Bo; ln:; avatar:bo.png; email:");
}

TEST_F(PageAdapterTest, AFormIsPostedAgainWhenTheNetworkFails) {
    struct Manager : AbstractAdapterNetworkManager {
        using AbstractAdapterNetworkManager::AbstractAdapterNetworkManager;
        // The base parameters join those of the call: v=2 goes into the address and app=cafe into
        // the form. The post=1 expected below comes from neither, but from the manager.
        void AddBaseParams(Params& gets) override { gets["v"] = "2"; }
        void GetBasePost(Params& form) override { form["app"] = "cafe"; }
    };
    Interface network({"", "done"});
    const auto manager = Make<Manager>("", "", "");
    manager->SetServer(network.Address(), "wall");
    const auto answer =
        manager->POSTGET({.GetParams = {{"to", "5"}}, .PostParams = Manager::Params{{"text", "a&b"}}});
    EXPECT_EQ(Wait(answer).Get(), "done");
    ASSERT_EQ(network.Requests().size(), 2u);
    // Both tries are compared with the same text, so a repeat must send the full address and the
    // full form again.
    for (const std::string& request : network.Requests())
        EXPECT_THAT(request, testing::AllOf(HasSubstr("POST /wall?to=5&v=2 "),
                                            HasSubstr("post=1&text=a%26b&app=cafe")));
}

TEST_F(PageAdapterTest, AWallPostIsSentOnlyWithThePagesSignature) {
    Interface network({"77", R"({"error_code":104})"});
    auto& adapter =
        dynamic_cast<OKSocialAdapter&>(Open(R"({"sn":"ok","api_server":")" + network.Address() + "\"}"));
    // The page's signature has to be raised before the wait, because the post is not settled until
    // it comes. It is given as JSON: null, 1 or a quoted text.
    const auto post = [&](bool isMediaTopic, const char* signature) {
        const auto posted = adapter.CompleteWallPost({{"message", "Won"}}, isMediaTopic);
        Call("confirmStreamPublish", signature);
        return Wait(posted).Get();
    };
    // Without a signature the post fails, and a media topic succeeds on the page's word alone.
    // Neither may reach the network, which the empty list of requests proves.
    EXPECT_FALSE(post(false, "null"));
    EXPECT_TRUE(post(true, "1"));
    EXPECT_TRUE(network.Requests().empty());
    // The signature goes along as "resig", and the plain number 77 counts as success. The next
    // post gets the record with error_code and fails in spite of the same signature.
    EXPECT_TRUE(post(false, R"("abc")"));
    EXPECT_THAT(network.Requests().back(), HasSubstr("GET /api/stream/publish?message=Won&resig=abc&"));
    EXPECT_FALSE(post(false, R"("abc")")) << "the network has refused it";
}

TEST_F(PageAdapterTest, TheStoreBuildSignsInAgainWhenItsTokenHasExpired) {
    const TemporaryFolder folder;
    OutsideServices::Simulate();
    // One answer for each request below: friends, a "data" that is no list, a broken connection
    // and an expired token. The profile must not be asked for again after the broken connection,
    // or it would meet the fourth answer too early.
    Interface graph(
        {R"({"data":[{"id":"5"}]})", R"({"data":{}})", "", R"({"error":{"type":"OAuthException"}})"});
    // The settings are shared by the whole program, so the usual address is kept and put back at
    // the end.
    const std::string usual = std::exchange(BuildSettings::Instance().socialSites["graph"], graph.Address());
    const auto log = Make<LogRecorder>();
    // Saved before the opening, so that the adapter finds the token and starts signed in.
    Preferences::SetText(WNDSAdapter::WNDS_FB_TOKEN, "old-token");
    AbstractSocialAdapter& adapter = Open(R"({"sn":"wnds"})");
    EXPECT_TRUE(adapter.IsLoggedIn);

    EXPECT_EQ(Wait(adapter.GetAppFriends()).Get().at(0).Uid, "5");
    EXPECT_THAT(graph.Requests().back(), HasSubstr("&access_token=old-token"));
    EXPECT_TRUE(Wait(adapter.GetFriends(1)).IsRejected());
    EXPECT_TRUE(Wait(adapter.GetProfile()).IsRejected());
    EXPECT_TRUE(adapter.IsLoggedIn) << "a broken connection signs nobody out";

    EXPECT_TRUE(Wait(adapter.GetProfile()).IsRejected());
    EXPECT_FALSE(adapter.IsLoggedIn);
    // The new sign-in runs by itself; these frames let it finish and replace the saved token.
    Engine::RunFrames(5);
    EXPECT_EQ(Preferences::GetText(WNDSAdapter::WNDS_FB_TOKEN), "simulated-1001");
    EXPECT_FALSE(log->Has("old-token"));
    BuildSettings::Instance().socialSites["graph"] = usual;
}
