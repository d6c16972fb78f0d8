/*
 * Asks a prediction service over HTTP to rank the moves, and plays the first one that the board
 * allows. GetBestMoveCandidate awaits GetMoveDataIterations, which repeats GetMoveData when it
 * fails and passes the text to ReadAnswer. The resulting numbers are then tried in order with
 * FindMove. Both bots share this path and differ in the virtual methods that build the request,
 * read the answer and look up a move. The type of an exception decides whether the service is
 * asked again.
 */
#include "gameplay/bot/GameBotNeural.h"

#include "core/Game.h"
#include "core/Screens.h"
#include "engine/core/Log.h"
#include "engine/data/Records.h"
#include "foundation/Format.h"
#include "gameplay/board/CellView.h"
#include "gameplay/board/GridView.h"
#include "gameplay/bot/BoardExport.h"
#include "gameplay/level/PlayfieldView.h"
#include "net/QueryErrors.h"

#include <algorithm>
#include <numeric>

RECORD_FIELDS(GameBotNeuralMoveData, KEY("array", MoveEfficiencyArrayString), KEY("top", TopMove));

namespace {
// Includes the first request, so there are at most two repeats.
constexpr int Attempts = 3;

/// Thrown when the scores in the prediction service's answer can't be read. The bot doesn't ask again then.
struct UselessAnswer : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string PlaceOf(const CellView* cell) {
    return cell ? Format("{}:{}", cell->X(), cell->Y()) : "-1:-1";
}

// Compares in the given direction only. A null `to` matches a move that has no second cell. The
// result belongs to `moves` and is valid only as long as that list.
const Combination* MoveBetween(const CellView* from, const CellView* to,
                               const CombinationFinder::Found& moves) {
    for (const CombinationPtr& move : moves)
        if (move->FromCell == from && move->ToCell == to) return move.get();
    return nullptr;
}

void ShowError(const std::string& what) {
    Screens::ShowInfo("Bot error", what + " connection. Check server or internet.", Game::Localize("ok"));
}
} // namespace

std::vector<float> GameBotNeuralMoveData::MoveEfficiencyArray() const {
    const std::string_view text = MoveEfficiencyArrayString;
    std::vector<float> scores;
    // Stands for the case in which the text is too short and ReadJson is never called to fill in
    // an error.
    std::string error = "it is too short";
    // The list is JSON inside a string, with one extra character at each end that is cut off
    // unchecked: from ([0.5,2]) the part [0.5,2] is parsed.
    if (text.size() < 2 || !ReadJson(text.substr(1, text.size() - 2), scores, error))
        throw UselessAnswer("The answer holds no scores: " + error);
    return scores;
}

Promise<GameBot::Candidate> GameBotNeural::GetBestMoveCandidate() {
    const Ranking ranking = co_await GetMoveDataIterations();
    if (!_playfieldView) co_return nullptr;
    // Collected only after the answer has arrived, so the moves belong to the board as it is now.
    const auto moves =
        _playfieldView->CombinationFinder()->GetAllPossibleCombinations(_playfieldView->Grid());
    // Passes over numbers that don't fit the board. If the ranking is 7, 3, 12 and 7 is
    // impossible, 3 is played. If none fits, the null result makes UserMove end the level as lost.
    for (const int index : ranking)
        if (const Combination* move = FindMove(index, moves)) co_return CandidateOf(*move);
    co_return nullptr;
}

Promise<GameBotNeural::Ranking> GameBotNeural::GetMoveDataIterations() {
    // Without a board the loop ends and the ranking is empty.
    for (int attempt = 1; _playfieldView; ++attempt) {
        try {
            co_return ReadAnswer(co_await GetMoveData());
        } catch (const UselessAnswer&) {
            // This clause has to stay ahead of the one for std::exception, from which
            // UselessAnswer derives, or unreadable scores would be requested again.
            throw;
        } catch (const NoInternetException&) {
            ShowError("BotNeural no internet");
            throw;
        } catch (const std::exception& error) {
            // An answer that isn't valid JSON is retried like a bad status. It only gets a log
            // line of its own.
            if (dynamic_cast<const JsonError*>(&error))
                LogWarning(TAG() + " Error parsing answer: " + error.what());
            // The first two failures lead to another request. The third shows the error and passes
            // the exception on, which ends the run.
            if (attempt == Attempts) {
                ShowError(Name() + " bad");
                throw;
            }
            LogWarning(Format("{} Bad connection. Try again {} time.", TAG(), attempt + 1));
        }
    }
    co_return Ranking();
}

Promise<std::string> GameBotNeural::GetMoveData() {
    HttpRequest request = Request();
    request.timeout = SecondsToAnswer;
    const HttpAnswer answer = co_await request.Send();
    // Tested ahead of IsOk because a missing connection isn't retried, while other failures are.
    if (answer.outcome == HttpOutcome::ConnectionError) throw NoInternetException();
    if (!answer.IsOk())
        throw std::runtime_error(Format("{}; code = {}", HttpOutcomeName(answer.outcome), answer.status));
    co_return answer.bytes;
}

// --- Scores for all moves ---

std::string GameBotNeural::URL() const {
    return Format("http://{}:{}/predict?position=", Host, CurrentNeuralPort);
}

HttpRequest GameBotNeural::Request() const {
    HttpRequest request;
    // The whole board travels in the address, as the value of `position`.
    request.address = URL() + WriteJson(BoardExport::GetNeuralBotData(*_playfieldView));
    return request;
}

GameBotNeural::Ranking GameBotNeural::ReadAnswer(const std::string& text) const {
    const auto scores = ReadJson<GameBotNeuralMoveData>(text).MoveEfficiencyArray();
    Ranking ranking(scores.size());
    // Starts with the move numbers in order and sorts them by score. Scores of 0.2, 0.9 and 0.9
    // turn 0, 1, 2 into 1, 2, 0: on a tie the lower number stays ahead.
    std::iota(ranking.begin(), ranking.end(), 0);
    std::ranges::stable_sort(ranking, std::greater(),
                             [&](int move) { return scores[static_cast<std::size_t>(move)]; });
    return ranking;
}

const Combination* GameBotNeural::FindMove(int index, const CombinationFinder::Found& moves) const {
    const auto [first, second] = _playfieldView->Grid()->DecipherMove(index);
    if (!first) {
        LogWarning(Format("{} Bad data for move {} (no move in field)", TAG(), index));
        return nullptr;
    }
    const Combination* move = MoveBetween(first, second, moves);
    // The number may name the two cells in the opposite order to the combination, so the other
    // direction is tried before the move counts as impossible.
    if (!move) move = MoveBetween(second, first, moves);
    if (!move)
        LogWarning(Format("{} Bad result for move {} (impossible {}-{})", TAG(), index, PlaceOf(first),
                          PlaceOf(second)));
    return move;
}

// --- A list of moves ---

std::string GameBotNeuralMatrix::URL() const {
    return Format("http://{}:{}/predict", Host, Port);
}

HttpRequest GameBotNeuralMatrix::Request() const {
    HttpRequest request;
    request.address = URL();
    request.body = WriteJson(BoardExport::GetNeuralMatrixBotData(*_playfieldView));
    request.contentType = "application/json";
    return request;
}

GameBotNeural::Ranking GameBotNeuralMatrix::ReadAnswer(const std::string& text) const {
    // The service has already put the moves in order, so nothing is sorted here.
    return ReadJson<Ranking>(text);
}

const Combination* GameBotNeuralMatrix::FindMove(int index, const CombinationFinder::Found& moves) const {
    const auto [first, second] = _playfieldView->Grid()->DecipherMove(index);
    // Unlike the base class, accepts a pair only in the direction that the number gives.
    const Combination* move = first ? MoveBetween(first, second, moves) : nullptr;
    if (move)
        LogMessage(Format("{} Get move {}", TAG(), index));
    else
        LogWarning(Format("{} Bad {} for move {}", TAG(), first ? "result" : "data", index));
    return move;
}
