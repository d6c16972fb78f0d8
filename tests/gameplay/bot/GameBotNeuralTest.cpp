/*
 * Checks how a board is put into numbers for the two neural bots and how these bots play by the
 * answers of a service. PlayAgainst starts a local HTTP server with a fixed list of answers,
 * points both bots at its port and runs engine frames until the bot's promise is settled, while
 * the fixture keeps the requests and dialog texts. The tests then compare the promise, the game
 * result and these records: a resolved run has won or lost, a rejected one leaves the result
 * UNDEFINED.
 */
#include "gameplay/bot/GameBotNeural.h"

#include "core/Screens.h"
#include "engine/core/LogRecorder.h"
#include "engine/data/Records.h"
#include "engine/net/LocalServer.h"
#include "foundation/Format.h"
#include "gameplay/BoardTest.h"
#include "gameplay/bot/BoardExport.h"
#include "gameplay/chips/PackedState.h"

#include <gmock/gmock.h>

#include <atomic>

using enum ChipType;
using testing::ElementsAre;
using testing::HasSubstr;

class GameBotNeuralTest : public BoardTest {
protected:
    /// The only move takes the red chip at 2:1 down.
    GameBotNeuralTest() {
        // The right move turns RRY into RRR and fills the goal of three, so it wins at once. The
        // pink goal of zero must not show up in what the bots are told.
        Play({.rows = {"GBR", "RRY"},
              .goals = {{static_cast<int>(RED), 3}, {static_cast<int>(PINK), 0}},
              .moves = 5});
        Settle();
    }
    // The time limit is static, and the test of failing services leaves it at 0.3 after its last
    // case.
    ~GameBotNeuralTest() override { GameBotNeural::SecondsToAnswer = 30; }

    // Content-Length counts the bytes of the body. With Connection: close a second attempt comes
    // as a new client, which suits the handler below, as it reads one request per call.
    static std::string Ok(const std::string& body) {
        return Format("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {}\r\n\r\n{}", body.size(),
                      body);
    }
    static inline const std::string Broken =
        "HTTP/1.1 500 Oops\r\nConnection: close\r\nContent-Length: 0\r\n\r\n";

    /// Lets the bot play against a service that gives these answers, and then no more.
    Promise<> PlayAgainst(BotEnum type, const std::vector<std::string>& answers) {
        // Declared before the service, whose handler uses it, and so destroyed after it.
        std::atomic<std::size_t> asked = 0;
        const auto dialogs = Screens::ShowInfo.AnswerInstead([this](auto&, const std::string& text, auto&) {
            windows.push_back(text);
            return Promise<>::Resolved();
        });
        const LocalServer service([&](LocalServer::Client& client) {
            requests.push_back(client.ReadRequest());
            // Past the last answer the connection is held without a reply, so the bot meets its
            // time limit and not an error.
            asked < answers.size() ? client.Write(answers[asked++]) : client.WaitForItsEnd();
        });
        // Each bot has a port setting of its own. Both get the same number, so the type alone
        // decides who asks.
        GameBotNeural::CurrentNeuralPort = GameBotNeuralMatrix::Port = service.port;
        const Promise<> run = GameBot::CreateBot(board, type)->Play();
        EXPECT_TRUE(PollUntil([&] {
            Engine::Frame();
            return !run.IsPending();
        }));
        return run;
    }

    const Keep<LogRecorder> log = Make<LogRecorder>();
    // Filled during a run and read after PlayAgainst has returned, when the service is gone.
    std::vector<std::string> requests, windows;
};

TEST_F(GameBotNeuralTest, TheBoardIsDescribedChipByChip) {
    const CellData riceOverToy =
        BoardText::Cell(RICE, 2, 0, BoardText::Cell(HIDDEN_OBJECT, PackedState::Of({1, 1}), 0, {3}));
    Play({.rows = {"..#", "..Y", "GBR", "rRY"},
          .cells = {{{0, 2}, BoardText::Cell(OVEN, 5)}},
          .goals = {{static_cast<int>(RED), 3},
                    {static_cast<int>(PINK), 0},
                    {static_cast<int>(HIDDEN_OBJECT), 1}},
          .signs = {{'r', riceOverToy}}});
    // An entity is kind, state, layer, x, y and size. Cell {0, 0} gives three of them: the chip in
    // layer 1, the rice in layer 0 and the toy in layer -1, whose packed state {1, 1} is 1 + 256 =
    // 257. The oven is listed once with size 2 by 2, the hole not at all, and the pink goal is
    // dropped because it asks for zero.
    EXPECT_EQ(
        WriteJson(BoardExport::GetNeuralBotData(*board)),
        R"({"entities":[[3,0,1,0,0,1,1],[21,2,0,0,0,1,1],[37,257,-1,0,0,1,1],[3,0,1,1,0,1,1],[4,0,1,2,0,1,1],)"
        R"([2,0,1,0,1,1,1],[1,0,1,1,1,1,1],[3,0,1,2,1,1,1],[30,5,1,0,2,2,2],[4,0,1,2,2,1,1]],)"
        R"("goals":[[3,3],[37,1]],"move":1,"comb":[90,367],"level":1})");
}

TEST_F(GameBotNeuralTest, TheBoardIsDescribedPlaneByPlane) {
    const auto planes = BoardExport::GetNeuralMatrixBotData(*board).Features;
    ASSERT_EQ(planes.size(), 102u);
    std::string noRows;
    // A plane has 11 rows of 9 numbers whatever the size of the board, lowest row first, so this
    // board of two rows is filled up with nine rows of zeros.
    for (int row = 2; row < 11; ++row) noRows += ",[0,0,0,0,0,0,0,0,0]";
    EXPECT_EQ(WriteJson(planes[2]), "[[1,1,0,0,0,0,0,0,0],[0,0,1,0,0,0,0,0,0]" + noRows + "]");
    // Plane 100 marks the cells that the board has, three by two.
    EXPECT_EQ(WriteJson(planes[100]), "[[1,1,1,0,0,0,0,0,0],[1,1,1,0,0,0,0,0,0]" + noRows + "]");
    EXPECT_EQ(planes[101], planes[2]) << "only red is asked for";
}

TEST_F(GameBotNeuralTest, PlaysTheBestScoredMoveThatIsPossibleAfterOneFailure) {
    // The index is the move and the value its score. Going down the scores, the bot meets 454 and
    // 0 first, logs why neither can be played, and then plays 367, which completes the red row.
    std::vector<float> scores(455);
    scores[454] = 3; // outside this board
    scores[0] = 2;   // makes nothing
    scores[367] = 1;
    const auto run =
        PlayAgainst(BotEnum::Neural, {Broken, Ok(Format(R"({"array":"[{}]","top":0})", WriteJson(scores)))});
    EXPECT_TRUE(run.IsResolved());
    EXPECT_EQ(board->Stats()->Result, GameResult::WIN);
    EXPECT_THAT(requests.at(0), testing::StartsWith("GET /predict?position="));
    EXPECT_TRUE(log->Has("[BotNeural] Bad connection. Try again 2 time."));
    EXPECT_TRUE(log->Has("[BotNeural] Bad data for move 454 (no move in field)"));
    EXPECT_TRUE(log->Has("[BotNeural] Bad result for move 0 (impossible 0:0-1:0)"));
    EXPECT_THAT(windows, ElementsAre());
}

TEST_F(GameBotNeuralTest, TheMatrixBotPlaysTheFirstPossibleMoveOfItsList) {
    // This service answers with moves in order of preference and without scores.
    EXPECT_TRUE(PlayAgainst(BotEnum::NeuralMatrix, {Ok("[9999,0,90,367]")}).IsResolved());
    EXPECT_EQ(board->Stats()->Result, GameResult::WIN);
    EXPECT_THAT(requests.at(0),
                testing::AllOf(testing::StartsWith("POST /predict "), HasSubstr("application/json"),
                               HasSubstr(R"({"features":[[[)")));
}

TEST_F(GameBotNeuralTest, WithoutAPossibleMoveTheLevelIsLost) {
    // Move 0 swaps the two red chips at {0, 0} and {1, 0}, which makes nothing. An answer without
    // a usable move means a lost level, not a failed run.
    EXPECT_TRUE(PlayAgainst(BotEnum::NeuralMatrix, {Ok("[0]")}).IsResolved());
    EXPECT_EQ(board->Stats()->Result, GameResult::LOSE);
}

TEST_F(GameBotNeuralTest, AServiceThatFailsEndsTheRun) {
    // Three attempts are the limit: the first case has a fourth answer that is not asked for. An
    // unreadable reply such as <html> uses up an attempt like a status 500. A readable object
    // around a broken array ends the run after one request without a window; silence also ends it
    // after one, but with a window.
    const struct {
        BotEnum bot;
        std::vector<std::string> answers;
        std::size_t requests;
        std::vector<std::string> windows;
    } cases[] = {
        {BotEnum::Neural,
         {Broken, Ok("<html>"), Broken, Broken},
         3,
         {"BotNeural bad connection. Check server or internet."}},
        {BotEnum::NeuralMatrix,
         {Broken, Broken, Ok("{}")},
         3,
         {"BotNeuralMatrix bad connection. Check server or internet."}},
        {BotEnum::Neural, {Ok(R"({"array":"[","top":0})")}, 1, {}},
        {BotEnum::NeuralMatrix, {}, 1, {"BotNeural no internet connection. Check server or internet."}},
    };
    for (const auto& known : cases) {
        requests.clear();
        windows.clear();
        GameBotNeural::SecondsToAnswer = known.answers.empty() ? 0.3 : 30;
        EXPECT_TRUE(PlayAgainst(known.bot, known.answers).IsRejected());
        EXPECT_EQ(requests.size(), known.requests);
        EXPECT_EQ(windows, known.windows);
        // The next case plays on the same board, so a failed run must leave it undecided.
        EXPECT_EQ(board->Stats()->Result, GameResult::UNDEFINED);
    }
}

TEST_F(GameBotNeuralTest, ALevelWithoutMovesLeftIsLostAtOnce) {
    // No answers are given, so a bot that still asked would run into its time limit and be
    // rejected instead of losing.
    board->Stats()->Moves = 0;
    EXPECT_TRUE(PlayAgainst(BotEnum::Neural, {}).IsResolved());
    EXPECT_EQ(board->Stats()->Result, GameResult::LOSE);
}
