/*
 * Keeps the running counts of one attempt at a level and turns them into the report of its end.
 * Chips and coins come in through OnCollect, which feeds the goals and the totals, while moves are
 * counted apart from them. ToOperation copies the counts into a request, and SaveStats adjusts
 * such a copy as if the attempt ended now. GetLastGameStats reads the saved file back, and
 * ClearStats removes it. Once the attempt is frozen, neither OnCollect nor SaveStats does
 * anything.
 */
#include "gameplay/level/GameStats.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelData.h"
#include "config/store/FileResourcesLoader.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "engine/data/DiskSync.h"
#include "foundation/GameTime.h"
#include "gameplay/level/UserLevelData.h"
#include "net/operations/LevelOperations.h"

#include <algorithm>

namespace {
constexpr int MostMoves = 100'000; ///< limit that keeps sums of moves from overflowing

// Adds in 64 bits before clamping, so the sum can't overflow an int: 99,990 + 20 gives 100,000,
// and 3 - 5 gives 0.
int Sum(int moves, int more) {
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t(moves) + more, 0, MostMoves));
}

LevelStart AsSettledIn(const UserLevelData& userLevel, LevelStart start) {
    start.moves = userLevel.Moves;
    start.simplification = userLevel.Simplification.value_or(1);
    return start;
}
} // namespace

// `LevelData` must stay declared before the members that read it here, because members are
// initialised in the order of their declaration. `Moves` must likewise precede `_startMoves`, so
// that both begin with the same clamped number and MovesSpent begins at 0.
GameStats::GameStats(Keep<::LevelData> level, const LevelStart& start)
    : IsTest(start.isTest)
    , LevelData(std::move(level))
    , Simplification(start.simplification)
    , NeedComplication(start.needComplication)
    , HasCashBoxOnField(LevelData->HasChip(ChipType::CASHBOX))
    , StartBoosts(start.boosts)
    , AdBoosts(start.adBoosts)
    , MouseBonus(start.mouseBonus)
    , MouseBonusLevel(start.mouseBonusLevel)
    , Moves(Sum(start.moves.value_or(LevelData->Move), 0))
    , _startMoves(Moves) {
    for (const LevelGoal& goal : LevelData->Goals) _goals.push_back(std::make_unique<GameGoal>(this, goal));
}

GameStats::GameStats(UserLevelData* userLevel, LevelStart start)
    : GameStats(userLevel->Level->Clone(), AsSettledIn(*userLevel, std::move(start))) {
    // A delegating constructor can't initialise members itself, so these two are set afterwards. A
    // record without a difficulty gives 0, which is MEDIUM.
    UserLevel = userLevel;
    CurveDifficulty = static_cast<LevelCurveDifficulty>(userLevel->NeedDifficulty.value_or(0));
}

GameStats::~GameStats() = default;

int GameStats::LevelId() const {
    return LevelData->Id;
}

bool GameStats::IsBonusLevel() const {
    return LevelData->IsBonusLevel();
}

// --- Goals ---

GameGoal* GameStats::GetGoalWithChip(ChipType type, int gridIndex) const {
    // If two goals match, the first one wins. OnSuperBoom puts the goals aside without destroying
    // them, so a pointer from here outlives the switch to the finale.
    for (const auto& goal : _goals)
        if (goal->ChipType == type && goal->GridIndex == gridIndex) return goal.get();
    return nullptr;
}

std::vector<GameGoal*> GameStats::GetGoalsForGrid(int gridIndex) const {
    std::vector<GameGoal*> goals;
    for (const auto& goal : _goals)
        if (goal->GridIndex == gridIndex) goals.push_back(goal.get());
    return goals;
}

bool GameStats::IsCompletedForGrid(int gridIndex) const {
    // A section without goals counts as completed.
    return std::ranges::all_of(
        _goals, [=](const auto& goal) { return goal->GridIndex != gridIndex || goal->IsCompleted(); });
}

bool GameStats::AllGoalsCompleted() const {
    // The flag is asked first, because OnSuperBoom replaces the goals by one for coins, which says
    // nothing about winning.
    return _isSuperBoom || std::ranges::all_of(_goals, &GameGoal::IsCompleted);
}

bool GameStats::AllTableClothGoalsCompleted() const {
    return _isSuperBoom || std::ranges::all_of(_goals, [](const auto& goal) {
               return goal->GridIndex == 0 || goal->IsCompleted();
           });
}

// --- Moves ---

void GameStats::OnMove() {
    // Stops at 0, because IsMovesOut tests for exactly 0.
    Moves = std::max(Moves - 1, 0);
}

void GameStats::AddMoves(int moves) {
    // Raising the count leads to the next offer, so a caller that needs the present one must read
    // it first, as `PlayfieldView::BuyMoves` does.
    ++AddMovesCount;
    Moves = Sum(Moves, moves);
}

void GameStats::OnAdWatched(int moves) {
    // AddMovesCount stays as it is, so moves for an advert don't lead to the next offer.
    ++AdsWatched;
    Moves = Sum(Moves, moves);
}

int GameStats::AddMovesIndex() const {
    const int offers = Game::Settings ? static_cast<int>(Game::Settings->AddMovesSettings.size()) : 0;
    // With 3 offers, the counts 0, 1, 2 and 3 give the indexes 0, 1, 2 and 2. Without offers the
    // result is -1, which AddMovesSetting turns into null.
    return std::min(AddMovesCount, offers - 1);
}

const AddMovesSetting* GameStats::AddMovesSetting() const {
    const int index = AddMovesIndex();
    return index < 0 ? nullptr : &Game::Settings->AddMovesSettings[static_cast<std::size_t>(index)];
}

std::vector<ShopItem*> GameStats::AddMovesAdvert() const {
    const auto* offer = AddMovesSetting();
    return offer && offer->NeedAdvertOption ? Game::Settings->AddMovesAdvert() : std::vector<ShopItem*>();
}

int GameStats::GetTryAgainWinSeen() const {
    return (UserLevel ? UserLevel->TryAgainSeenCount : 0) + TryAgainWindowSeen;
}

void GameStats::SetLastBoughtMoves(const std::string& position, int moves) {
    // The purchase belongs to the latest entry of AddTryAgainWindowParams. Without an entry it is
    // ignored.
    if (TryAgainWindowParams.empty()) return;
    TryAgainWindowParams.back().BoughtPos = position;
    TryAgainWindowParams.back().BoughtMoves = moves;
}

// --- Chips ---

void GameStats::OnCollect(ChipType chipType, int gridIndex, int count) {
    // AddMoney passes through here as well, so coins must be paid before the attempt is frozen.
    if (_frozen) return;
    for (const auto& goal : _goals)
        if (goal->GridIndex == gridIndex) goal->OnCollect(chipType, count);
    const bool isMoney = chipType == ChipType::MONEY;
    if (isMoney) Money = Money + count;
    // In the finale, only coins are counted. Otherwise a player who skips the finale would get fewer of the
    // other chips.
    if (isMoney || !_isSuperBoom) _chipsCollected[chipType] += count;
}

GameStats::OfferChips GameStats::GetOfferCollectedCount() const {
    OfferChips chips;
    // Offers that collect the same kind don't share the chips: with 7 collected, two such offers
    // get 7 each.
    for (const auto& [offer, kind] : KindsForOffers()) chips[offer] = {kind, GetChipCollectedCount(kind)};
    return chips;
}

// --- The end ---

LevelEndOperation GameStats::ToOperation() const {
    LevelEndOperation::Request request;
    request.Hash = LevelData->Hash.value_or("");
    request.LevelVersion = LevelData->Version;
    request.Level = LevelId();
    request.Goals = LevelData->Goals;
    request.Difficulty = static_cast<int>(LevelData->GameDifficulty());
    request.IsBonus = IsBonusLevel();
    if (UserLevel) request.TimeStartStats = UserLevel->TimeStarted;

    request.Result = static_cast<int>(Result);
    request.ForceWin = ForceWin;
    request.Money = Money;
    request.X = LevelData->GameDifficultyFactors().X;
    request.Multiplier = Game::Static && Game::Static->Items ? Game::Static->Items->RewardMultiplier() : 1;
    if (const auto reward = AdditionalReward()) request.AdditionalReward.push_back(*reward);
    // Reads what SaveCollectedChipsForOffer stored last, so that must be called before this to
    // include the latest chips.
    for (const auto& [offer, chips] : GetLastCollectedChips())
        request.CollectedForOffer[offer] = chips.second;
    for (const auto& [kind, count] : _chipsCollected) request.ChipsCollected[static_cast<int>(kind)] = count;

    request.Moves = _startMoves;
    request.MovesLeft = MovesOnEnd;
    // This is the number of calls of AddMoves, not the number of moves they added.
    request.MovesBought = AddMovesCount;
    request.ShuffleCount = ShuffleCount;
    request.MovesReport = MovesReport;
    request.MovesReportNeural = MovesReportNeural;

    request.InBoosts = InBoosts;
    request.LevelBoosts = LevelBoosts;
    request.MouseBonusStart = MouseBonusLevel;
    request.ItemsRewardPrice = ItemsRewardPrice;

    request.TryAgain = TryAgainWindowParams;
    request.AdsWatched = AdsWatched;
    request.WasTryAgainSeen = TryAgainWindowSeen;
    request.TryAgainSeen = GetTryAgainWinSeen();
    return LevelEndOperation(std::move(request));
}

void GameStats::SaveStats() const {
    // After `FreezeStatsOnEndLevel`, the end of the attempt is being reported. If its file were written
    // again, the next start would report the attempt a second time.
    if (_frozen || !UserLevel || !UserLevel->NeedSaveStatsOnExit) return;
    LevelEndOperation operation = ToOperation();
    LevelEndOperation::Request& request = operation.RequestObject();
    request.TimeStart = GameTime::Now();
    // The next start reports this file if the attempt was interrupted. The attempt then counts as won if its
    // goals are reached, even if the board wasn't at rest yet.
    if (IsWin()) request.Result = static_cast<int>(GameResult::WIN);
    if (AllGoalsCompleted()) {
        // Adds what the finale would still pay. If the level pays 50 coins and each move 2, then 5
        // moves left add 60, or only 10 if the finale has already paid 50.
        request.Money += MoneyDueInFinale(Moves);
        if (MovesOnEnd < 0) request.MovesLeft = Moves;
    }
    // After a win, the call waits until the file is on the disk, because a power cut must not undo the win.
    const Sync sync = Result == GameResult::WIN ? Sync::Now : Sync::Later;
    // `sync` follows the attempt's own result, so a win that was only entered into the request
    // above is still written with `Sync::Later`.
    FileResourcesLoader::WriteTextToFile(FileResourcesLoader::NoGroup().GetJsonPath(SavedRecord),
                                         WriteJson(request), sync);
    // Begins to flush the folder, too. Until the folder is on the disk, a power cut could bring back the
    // former file.
    if (sync == Sync::Now) DiskSync::Begin();
}

void GameStats::ClearStats() {
    FileResourcesLoader::NoGroup().RemoveJson(SavedRecord, true);
}

std::optional<LevelEndOperation> GameStats::GetLastGameStats() {
    auto request =
        FileResourcesLoader::NoGroup().TryLoadJsonFromFile<LevelEndOperation::Request>(SavedRecord);
    if (!request) return std::nullopt;
    LevelEndOperation operation(std::move(*request));
    operation.RequestObject().SetAsRestart();
    return operation;
}

bool GameStats::IsWinUnreported() {
    const auto last = GetLastGameStats();
    // The result may be a win that SaveStats entered because the goals were reached, even if the
    // attempt itself had no result yet.
    return last && last->RequestAs<LevelEndOperation>().Result == static_cast<int>(GameResult::WIN);
}
