/*
 * Plays moves on a playfield without a person, and runs series of levels on boards made for them.
 * The static Play overloads nest: many levels call the overload for one level, that one calls the
 * single run, and PlayOnce does the work inside a BotTable that sets up the board and takes it
 * down. Within a run, Play repeats UserMove until the shared GameStats has a result. UserMove gets
 * its move from the virtual GetBestMoveCandidate, which is what the neural bots replace. The board
 * can disappear during any co_await, so it is tested again before it is used.
 */
#include "gameplay/bot/GameBot.h"

#include "config/levels/LevelData.h"
#include "core/Game.h"
#include "core/Locker.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/EnumText.h"
#include "engine/data/Template.h"
#include "engine/time/Clock.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Streams.h"
#include "gameplay/board/CheckMoveEfficiencyHelper.h"
#include "gameplay/board/ChipMoveControllerAbstract.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/board/GridView.h"
#include "gameplay/bot/BotPlayfieldView.h"
#include "gameplay/bot/GameBotNeural.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipsFactory.h"
#include "gameplay/level/LevelScreens.h"

#include <algorithm>
#include <cstdio>

float BotGameStats::GetWinRate() const {
    const auto wins =
        std::ranges::count_if(Stats, [](const auto& stats) { return stats->Result == GameResult::WIN; });
    // Without runs the rate is 0, not a division by zero. Three wins in four runs give 0.75.
    return Stats.empty() ? 0 : static_cast<float>(wins) / static_cast<float>(Stats.size());
}

std::string BotGameStats::GoalsLeft(const GameStats& stats) {
    std::string text;
    for (const auto& goal : stats.Goals())
        text +=
            (text.empty() ? "" : ", ") + std::to_string(goal->CountLeft()) + " " + EnumText(goal->ChipType);
    return text;
}

// An unknown word leaves IQ and MindsGoals as they were. Both are static, so a change applies to
// every bot at once.
bool GameBot::PlayLike(std::string_view player) {
    struct Manner {
        std::string_view player;
        float iq;
        bool mindsGoals;
    };
    constexpr Manner manners[] = {
        {"careless", 0, false}, {"casual", 0, true}, {"good", 0.7f, false}, {"sharp", 1, false}};
    const Manner* manner = std::ranges::find(manners, player, &Manner::player);
    if (manner == std::end(manners)) return false;
    IQ = manner->iq;
    MindsGoals = manner->mindsGoals;
    return true;
}

Keep<GameBot> GameBot::CreateBot(PlayfieldView* playfieldView, BotEnum type) {
    if (type == BotEnum::NeuralMatrix) return Make<GameBotNeuralMatrix>(playfieldView);
    if (type == BotEnum::Neural) return Make<GameBotNeural>(playfieldView);
    // Any type without a class of its own here ends up as the plain bot. Callers that pass no type
    // get the static BotType.
    return Make<GameBot>(playfieldView);
}

GameBot::GameBot(PlayfieldView* playfieldView)
    : _playfieldView(playfieldView) {
    // Only the bot's own board has this event. On any other playfield Get returns null and there
    // is nothing to subscribe to.
    if (auto* botBoard = _playfieldView->Get<BotPlayfieldView>())
        botBoard->OnGridChanged.Add(this, &GameBot::Tick);
}

// --- Moves ---

Promise<> GameBot::Play(Told onEveryStep) {
    const Keep<GameStats> stats = _playfieldView->Stats();
    const Ref<PlayfieldView> board = _playfieldView;
    // A result set during a move ends the loop. So does the loss of the board, and then the result
    // can still be UNDEFINED.
    while (board && stats->Result == GameResult::UNDEFINED) {
        if (board->Level()->TimeLevel) co_await DelayedCall::Wait(Random::Real(3, 6), &*board);
        co_await UserMove(onEveryStep);
        // Hands control back once per move. Without it, a headless run whose waits end at once
        // could play the whole level within a single frame.
        co_await Streams::NextFrame();
    }
}

Promise<> GameBot::UserMove(Told onEveryStep) {
    const Ref<PlayfieldView> board = _playfieldView;
    const Keep<GameStats> stats = board->Stats();
    if (stats->Result != GameResult::UNDEFINED) co_return;
    Candidate move;
    // With no moves left the search is skipped, and the null move leads to the loss below.
    if (!stats->IsMovesOut()) move = co_await GetBestMoveCandidate();
    // A neural bot may have waited for its service for many seconds, so the board is tested before
    // anything is played on it.
    if (!board) co_return;
    if (!move) {
        LogMessage(stats->IsMovesOut() ? "No moves. Failed" : "No candidate. Failed");
        stats->Result = GameResult::LOSE;
        co_return;
    }
    // Two cells mean a swap, one cell means a tap. The single cell may be in either place: with
    // Cell1 null and Cell2 set, Cell2 is tapped.
    if (move->Cell1 && move->Cell2)
        board->PlayerSwap(move->Cell1, move->Cell2);
    else if (CellView* cell = move->Cell1 ? move->Cell1 : move->Cell2; cell && cell->Chip())
        board->PlayerTap(cell);
    // Has to come before the wait for OnMove, because on a headless board the gaps left by the
    // move would otherwise stay open.
    if (GamePlayConst::IsHeadless()) Tick();
    co_await board->OnMove(true);
    // The snapshot of the level is built only if somebody wants it.
    if (onEveryStep && board) onEveryStep(*board->CreateNewLevelDataFromProgress(), stats->MovesSpent());
    if (board) SetAllLockedChips(false);
}

// With an IQ of 0.7, about seven turns in ten play the move with the highest score, and the others
// draw one at random. Null means that the board offers no move, which UserMove turns into a loss.
Promise<GameBot::Candidate> GameBot::GetBestMoveCandidate() {
    GridView* grid = _playfieldView->Grid();
    auto moves = _playfieldView->CombinationFinder()->GetAllPossibleCombinations(grid);
    if (moves.empty()) co_return nullptr;
    const Combination* chosen = nullptr;
    const bool isBest = Random::Share() <= IQ;
    if (!isBest && MindsGoals) {
        const auto scores = grid->EfficiencyHelper().GetCellsEffectivity();
        // Puts the moves that serve a goal at the front and returns the rest as a range. The rest
        // is erased only if the front isn't empty: of five moves with two useful ones, two remain,
        // but with no useful one all five stay, so there is always something to draw from.
        const auto others = std::ranges::stable_partition(moves, [&](const CombinationPtr& move) {
            return CheckMoveEfficiencyHelper::ServesGoal(*move, scores);
        });
        if (others.begin() != moves.begin()) moves.erase(others.begin(), others.end());
    }
    if (isBest) {
        const auto scores = grid->EfficiencyHelper().GetCellsEffectivity();
        int best = 0;
        for (const CombinationPtr& move : moves) {
            const int score = CheckMoveEfficiencyHelper::GetCombinationEffectivity(*move, scores);
            // The first move is taken whatever its score, so a board on which all scores are 0
            // still yields a move. On a tie the earlier move stays: scores of 3, 5 and 5 choose
            // the second.
            if (chosen && score <= best) continue;
            chosen = move.get();
            best = score;
        }
    } else {
        // Relies on Whole leaving out its upper end. With four moves the index runs from 0 to 3.
        chosen = moves[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(moves.size())))].get();
    }
    // `chosen` points into the local list, so the candidate has to be built before that list is
    // gone.
    co_return CandidateOf(*chosen);
}

GameBot::Candidate GameBot::CandidateOf(const Combination& move) {
    return std::make_shared<CombinationCandidate>(move.FromCell, move.ToCell, move.Chips);
}

/// Sets `LockedForDestroying` of the chips that a hit locks for a while. The bot unlocks them after each
/// move.
void GameBot::SetAllLockedChips(bool locked) {
    for (const auto& cell : _playfieldView->Grid()->Cells())
        for (const ChipLayer layer : {ChipLayer::COMMON, ChipLayer::BOTTOM, ChipLayer::TOP})
            if (ChipBaseView* chip = cell->GetChip(layer))
                if (chip->IsLockingWhenStateChanging() && !chip->IsDestroyed())
                    chip->LockedForDestroying = locked;
}

// --- A headless board ---

void GameBot::Tick() {
    if (!_playfieldView) return;
    // Looks for matches again even if no chip has fallen, because cells where new chips appear are refilled
    // at once.
    for (;;) {
        const bool found = _playfieldView->CombinationFinder()->CheckForCollectForced();
        const bool moved = MoveAll();
        // EndFall stands first in the condition so that it runs in every pass. Behind `!moved` it
        // would be skipped whenever a chip had moved. The loop ends only after a pass in which
        // none of the three steps had anything to do.
        if (!_playfieldView->Grid()->EndFall() && !moved && !found) return;
    }
}

bool GameBot::MoveAll() {
    // A chip that moves can make room for another one, so passes are repeated until one of them
    // moves nothing.
    bool moved = false;
    while (MoveOnce()) moved = true;
    return moved;
}

bool GameBot::MoveOnce() {
    GridView* grid = _playfieldView->Grid();
    bool moved = false;
    // The bears come before the early return below, so they are checked even on a board without
    // room.
    const auto& list =
        _playfieldView->Factory()->GetAllChipsByType(grid->GridIndex(), ChipType::CHOCOLATE_BEAR);
    // Walks over a copy of the list, held in Refs, because a move can change the factory's list or
    // destroy a bear.
    if (!list.empty())
        for (const Ref<ChipBaseView> bear : ChipsFactory::ChipList(list))
            if (bear && bear->MoveController() && bear->MoveController()->CheckMove(true)) moved = true;
    const auto& cells = grid->Cells();
    // IsEmpty is not the same as having no chip. A cell that reports IsEmpty never counts as room.
    const auto hasRoom = [](const Keep<CellView>& cell) { return !cell->Chip() && !cell->IsEmpty(); };
    // On a full board this saves the walk over all chips. A bear that moved is still reported.
    if (std::ranges::none_of(cells, hasRoom)) return moved;
    grid->CheckAllEmpty();
    for (const auto& cell : cells)
        if (const ChipBaseView* chip = cell->Chip())
            if (chip->MoveController() && chip->MoveController()->CheckMove(true)) moved = true;
    return moved;
}

// --- Levels in a row ---

Keep<LevelData> GameBot::WithoutClock(const LevelData& level) {
    constexpr int secondsPerMove = 6; // seconds that a person needs for a move and what it sets off
    const Keep<LevelData> copy = level.Clone();
    // The exchange clears the flag and tells whether it was set, so only a timed level has its
    // Move divided. A Move of 60 becomes 10.
    if (std::exchange(copy->TimeLevel, false)) copy->Move /= secondsPerMove;
    return copy;
}

Promise<Keep<GameStats>> GameBot::Play(Keep<LevelData> level, LevelStart start) {
    return PlayOnce(std::move(level), start, nullptr);
}

namespace {
constexpr float SecondsBetweenRuns = 0.05f;

/// Creates the board on which the bot plays one level, and sets the speed for it. The destructor sets the
/// normal speed again.
struct BotTable {
    // Has to stay the first member: members are initialised in the order of their declaration, and
    // both `board` and `lock` read it.
    const bool isShown = GameBot::timeScale != 100 && Game::HUD;
    const Ref<BotPlayfieldView> board = isShown ? Template("Tools/BotPlayfield").Make<BotPlayfieldView>()
                                                : Object::New("Bot board")->Add<BotPlayfieldView>();
    /// Blocks the player's touches while the bot's board is shown.
    const LockHold lock = isShown ? Locker::Hold("GameBot.Play") : LockHold();

    BotTable() {
        Clock::SetTimeScale(GameBot::timeScale);
        // At exactly 100 the gameplay factor is 0, so durations multiplied by it vanish. At other
        // speeds it stays 1 and only the clock runs faster or slower.
        GamePlayConst::SetTimeScale(GameBot::timeScale == 100 ? 0.f : 1.f);
    }
    ~BotTable() {
        // The level is left while its board still exists. The board is tested again afterwards, as
        // leaving the level may already have destroyed it.
        if (board && board == Game::PlayField) Game::ExitGame(true);
        if (board) board->Owner()->Destroy();
        GamePlayConst::SetTimeScale(1);
        Clock::SetTimeScale(1);
    }

    /// Starts the level on the bot's board. If that board is shown, an open level is closed first.
    Promise<> Start(const Keep<GameStats>& stats) const {
        if (!isShown) return board->StartGame(stats);
        // Has to come before the assignment below, or it would close the bot's own board.
        Game::ExitGame(true);
        Game::PlayField = board;
        // Isn't awaited here, so that the current level and the bars are set while the start is
        // still under way. The caller awaits the returned promise.
        const Promise<> started = board->StartGame(stats);
        Game::CurrentLevelReactive = stats->LevelData;
        LevelScreens::ShowBars();
        return started;
    }
};
} // namespace

Promise<Keep<GameStats>> GameBot::PlayOnce(Keep<LevelData> level, LevelStart start, Told onEveryStep) {
    start.isTest = true;
    // The run works on a clone, because the same level object is handed in again for the next run.
    const auto stats = Make<GameStats>(level->Clone(), start);
    {
        // The block ends the table's life before the pause below, so the board is gone and the
        // speed is normal again when the next run begins. The destructor also does this if the
        // bot's promise is rejected. The bot is declared later and is therefore released before
        // its board.
        const BotTable table;
        co_await table.Start(stats);
        const Keep<GameBot> bot = CreateBot(table.board);
        co_await bot->Play(onEveryStep);
    }
    co_await DelayedCall::Wait(SecondsBetweenRuns, nullptr);
    co_return stats;
}

Promise<BotGameStats> GameBot::Play(Keep<LevelData> level, int count, LevelStart start, Progress onProgress,
                                    ToldRuns onProgressWithStats) {
    BotGameStats runs{level, {}};
    for (int i = 0; i < count; ++i) {
        // The runs must follow one another. The time scales are global, so a table that closes
        // would reset the speed for one still in play.
        runs.Stats.push_back(co_await Play(level, start));
        // With a count of 4, the shares are 0.25, 0.5, 0.75 and 1.
        if (onProgress) onProgress(static_cast<float>(i + 1) / static_cast<float>(count));
        if (onProgressWithStats) onProgressWithStats(runs);
    }
    co_return runs;
}

Promise<std::vector<BotGameStats>> GameBot::Play(std::vector<Keep<LevelData>> levels, int count,
                                                 bool needBonus, Progress onProgress,
                                                 ToldRuns onTestOneLevelComplete) {
    std::vector<BotGameStats> all;
    const auto share = static_cast<float>(levels.size());
    for (const Keep<LevelData>& level : levels) {
        const auto done = static_cast<float>(all.size());
        // A skipped bonus level is entered as one won run, whatever `count` is, so its rate is 1.
        // It triggers no callback and no log line.
        if (level->IsBonusLevel() && !needBonus) {
            LevelStart start;
            start.isTest = true;
            const auto won = Make<GameStats>(level->Clone(), start);
            won->Result = GameResult::WIN;
            all.push_back(BotGameStats{level, {won}});
            continue;
        }
        Progress progress;
        // Turns one level's share into the share of the whole series. With four levels, one done
        // and the second half played, it reports (1 + 0.5) / 4 = 0.375.
        if (onProgress) progress = [=](float part) { onProgress((done + part) / share); };
        const LevelStart start;
        all.push_back(co_await Play(level, count, start, progress));
        if (onTestOneLevelComplete) onTestOneLevelComplete(all.back());
        char line[64];
        std::snprintf(line, sizeof line, "Bot Test %d. WinRate = %.2f%%", level->Id,
                      all.back().GetWinRate() * 100);
        LogMessage(line);
    }
    co_return all;
}

// Goes straight to PlayOnce, as the public Play for a single run takes no callback for moves. The
// statistics are dropped.
Promise<> GameBot::PlayForMovesSave(Keep<LevelData> level, Told onEveryStep, LevelStart start) {
    return PlayOnce(std::move(level), start, std::move(onEveryStep)).WithoutValue();
}
