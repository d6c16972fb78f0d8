/*
 * Sets up a whole game for a test and stands between it and its server. Requests reach
 * TestGateway::Send(), which notes them and answers from the test's own JSON, from the local
 * server, or with a missing network. The constructor holds the clock, loads the configuration and
 * sets the uid before Restart() builds and loads the model.
 */
#include "PlayerTest.h"

#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "engine/time/Clock.h"
#include "events/GlobalUsers.h"
#include "gameplay/level/UserLevelData.h"
#include "net/QueryErrors.h"
#include "net/operations/TestOperations.h"
#include "net/operations/UserOperations.h"
#include "net/query/HttpChannel.h"
#include "profile/GameChecks.h"
#include "profile/UserRegisterData.h"
#include "service/ServerData.h"
#include "service/local/LocalServiceProvider.h"

TestGateway::TestGateway()
    : _local(Make<LocalServiceProvider>()) {}

TestGateway::~TestGateway() = default;

IServiceProvider::Answer TestGateway::Send(const Operation& operation, bool needLock) {
    const OperationKind& kind = operation.GetKind();
    // Kept out of the list that Sent() returns, though RequestOf() can still find it.
    if (std::string_view(kind.Action) != "fllogs")
        _sent += (_sent.empty() ? "" : " ") + std::string(kind.Action);
    _requests[kind.Action] = operation.RequestJson();
    if (const auto written = Answers.find(kind.Action); written != Answers.end()) {
        const std::shared_ptr<BaseResponse> answer = kind.MakeResponse();
        JsonReader reader(written->second);
        // The cast to void* gives the address of the complete object that MakeResponse() made, not
        // of its BaseResponse part.
        ReadRecord(reader, dynamic_cast<void*>(answer.get()), kind.ResponseFields());
        ++HttpChannel::TimesTold; // as if each of them told the time that it is
        return Answer::Resolved(answer);
    }
    return LocalServiceProvider::Knows(operation.GetKind()) ? _local->Send(operation)
                                                            : Answer::Rejected(NoInternetException());
}

BaseApiResponse* TestGateway::Data() const {
    return &_local->Data;
}

PlayerTest::PlayerTest() {
    Clock::HoldUtc(Start);
    GameTime::MarkNotActual();
    LoadPackaged();
    Game::ServerDataUpdater = Make<ServerDataUpdater>();
    Game::Checks = Make<GameChecks>();
    User().RegisterData->ChangeUid("7", "secret");
    Restart();
}

// The gateway is new too, so Answers is empty after this and a test must write its answers again.
// The old model is disposed of before anything new is made.
void PlayerTest::Restart() {
    Game::IsLoaded = false;
    if (Game::Global) Game::Global->Dispose();
    User().Dispose();
    Game::ServiceProvider = server = nullptr;

    Game::User = Make<UserData>();
    Game::Global = Make<GlobalData>();
    Game::Server = Make<ServerData>();
    Game::ServiceProvider = server = Make<TestGateway>();
    User().Init();
    Game::Global->Users->Init(&User());
    const auto loading = SendAndApply(UserInfoOperation());
    // The answer has to be there at once, as no engine time is run in between. On failure
    // ASSERT_TRUE leaves Restart(), and IsLoaded stays false.
    ASSERT_TRUE(loading.IsResolved()) << loading.Error().Text();
    User().OnLoad();
    Game::IsLoaded = true;
    // Empties the list, so that a test doesn't see the actions of the loading among its own.
    server->Sent();
}

void PlayerTest::Receive(std::string_view json) {
    Game::ServerDataUpdater->Update(ReadJson<BaseApiResponse>(json));
}

void PlayerTest::Give(int itemId, int count) {
    EXPECT_TRUE(SendAndApply(AddItemsTestOperation(ItemCount(itemId, count))).IsResolved());
}

// Changes the saved record in place, without building a request, and then hands it to the model.
void PlayerTest::SetLevel(int level) {
    Profile().GetLevelData().LevelId = level;
    User().LevelData->Update(&Profile().GetLevelData());
}

void PlayerTest::Pass(std::int64_t seconds) {
    Clock::HoldUtc(Clock::Utc() + seconds);
    GameTime::MarkNotActual();
    // A little over one second, so that something that ticks each second falls due once.
    Engine::RunSeconds(1.1);
}

Item* PlayerTest::ItemOf(int itemId) {
    return Game::Static->Items->Get(itemId);
}
