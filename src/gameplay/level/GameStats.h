#pragma once

#include "core/UpCall.h"
#include "engine/core/OrderedMap.h"
#include "gameplay/level/GameGoal.h"
#include "net/operations/TryAgainParams.h"
#include "net/records/MoveReports.h"

#include <memory>

class AddMovesSetting;
class LevelData;
class ShopItem;
class UserLevelData;
enum class LevelCurveDifficulty : std::int32_t;
struct LevelEndOperation;

/// How an attempt ended.
enum class GameResult : std::int32_t { UNDEFINED = -1, EXIT = 0, WIN = 1, LOSE = 2 };

/// What an attempt begins with, beside the level itself.
struct LevelStart {
    std::optional<int> moves = {}; ///< instead of the level's own number
    float simplification = 1;      ///< above 1 the favoured colours come more often
    bool needComplication = false;
    bool isTest = false;
    std::vector<Item*> boosts = {};     ///< chosen in the start window
    std::vector<Item*> adBoosts = {};   ///< given for an advert
    std::vector<Item*> mouseBonus = {}; ///< earned by a winning streak
    int mouseBonusLevel = 0;
};

/// The scorekeeping of one attempt at a level: moves, goals, money, and all that was collected and used. It
/// becomes the request that ends the level; meanwhile the device keeps that request, so that an attempt that
/// is cut short can be reported at the next start.
class GameStats : public Counted {
public:
    /// Play uses the level up: give it a Clone.
    explicit GameStats(Keep<::LevelData> level, const LevelStart& start = {});
    /// The player's own attempt: the level, its moves and its simplification are those of the record.
    GameStats(UserLevelData* userLevel, LevelStart start);
    ~GameStats() override;

    const bool IsTest;
    const Keep<::LevelData> LevelData;
    int LevelId() const;
    /// None on boards that nobody plays for real.
    Service<UserLevelData> UserLevel;
    GameResult Result = GameResult::UNDEFINED;
    const float Simplification;
    const bool NeedComplication;
    const bool HasCashBoxOnField;
    LevelCurveDifficulty CurveDifficulty{}; ///< medium

    // --- Boosters ---

    const std::vector<Item*> StartBoosts, AdBoosts, MouseBonus;
    const int MouseBonusLevel;
    std::vector<int> InBoosts;    ///< the items that were put on the board at the start
    std::vector<int> LevelBoosts; ///< the kinds of boosters that were used, in their order
    int ItemsRewardPrice = 0;     ///< what all used items are worth

    // --- Moves ---

    Observable<int> Moves;
    int StartMovesCount() const { return _startMoves; }
    int MovesSpent() const { return _startMoves - Moves; }
    bool IsMovesOut() const { return Moves == 0; }
    /// When the win was decided; -1 until then.
    int MovesOnEnd = -1;
    bool ForceWin = false;
    int AddMovesCount = 0;
    int AdsWatched = 0;
    int ShuffleCount = 0;
    void OnMove();
    void AddMoves(int moves);
    void OnAdWatched(int moves);
    void OnShuffle() { ++ShuffleCount; }
    void SaveMovesOnEnd() { MovesOnEnd = Moves; }

    // --- More moves, when they have run out ---

    /// Each purchase leads to the next offer; the last one stays.
    int AddMovesIndex() const;
    /// Null when the settings have none.
    const ::AddMovesSetting* AddMovesSetting() const;
    std::vector<ShopItem*> AddMovesAdvert() const;
    std::vector<TryAgainParams> TryAgainWindowParams;
    bool TryAgainWindowSeen = false;
    void OnTryAgainWindowSeen() { TryAgainWindowSeen = true; }
    /// In all attempts at this level.
    int GetTryAgainWinSeen() const;
    void AddTryAgainWindowParams(TryAgainParams params) { TryAgainWindowParams.push_back(std::move(params)); }
    void SetLastBoughtMoves(const std::string& position, int moves);

    // --- Goals and money ---

    Observable<int> Money;

    /// Of every move, by its number; there when the attempt is over.
    OrderedMap<int, MoveReportData> MovesReport;
    OrderedMap<int, MoveReportDataNeural> MovesReportNeural;

    const std::vector<std::unique_ptr<GameGoal>>& Goals() const { return _goals; }
    GameGoal* GetGoalWithChip(ChipType type, int gridIndex) const;
    std::vector<GameGoal*> GetGoalsForGrid(int gridIndex) const;
    bool IsCompletedForGrid(int gridIndex) const;
    bool AllGoalsCompleted() const;
    bool AllTableClothGoalsCompleted() const;
    bool IsBonusLevel() const;
    bool IsWin() const { return IsBonusLevel() || AllGoalsCompleted(); }
    /// Without what falls in the finale.
    int GetChipCollectedCount(ChipType type) const { return _chipsCollected.Get(type); }

    void OnCollect(ChipType chipType, int gridIndex, int count);
    void AddMoney(int money);
    /// Whole coins are paid; the rest waits for more.
    void AddMoneyFloat(float money);
    /// What still waits is rounded up.
    void AddLastMoneyFloat();
    /// What the level's difficulty adds to the reward.
    std::optional<ItemCount> AdditionalReward() const;

    /// The goals give way to one of money, which begins with the level's own.
    void OnSuperBoom();
    /// What the finale still has to pay at least: the level's own money, and for each of these moves a bomb.
    int MoneyDueInFinale(int movesLast) const;
    void OnSuperBoomSkip(int movesLast) { AddMoney(MoneyDueInFinale(movesLast)); }
    /// Raised when Goals are other ones. The former stay good for whoever still shows them.
    Event<> OnGoalsReplaced;

    /// Of each offer that collects chips, by its id.
    static inline ModelCall<OrderedMap<int, ChipType>()> KindsForOffers;
    /// By the id of each offer that collects chips: their kind, and how many were taken.
    using OfferChips = OrderedMap<int, std::pair<ChipType, int>>;
    OfferChips GetOfferCollectedCount() const;
    void SaveCollectedChipsForOffer() { _lastCollectedChips = GetOfferCollectedCount(); }
    /// Bonus levels collect for no offer.
    OfferChips GetLastCollectedChips() const { return IsBonusLevel() ? OfferChips() : _lastCollectedChips; }

    // --- The end ---

    /// From here on nothing counts.
    void FreezeStatsOnEndLevel() { _frozen = true; }
    LevelEndOperation ToOperation() const;
    static constexpr const char* SavedRecord = "game_stats"; ///< the file
    /// Only the player's own attempts are kept. What a won one still has to pay counts as paid, should the
    /// game end now.
    void SaveStats() const;
    static void ClearStats();
    /// The attempt that the last run left unfinished, ready to be sent.
    static std::optional<LevelEndOperation> GetLastGameStats();
    /// The level was won, and the saved game doesn't know it yet.
    static bool IsWinUnreported();

private:
    const int _startMoves;
    std::vector<std::unique_ptr<GameGoal>> _goals, _formerGoals;
    OrderedMap<ChipType, int> _chipsCollected;
    OfferChips _lastCollectedChips;
    float _unpaidMoney = 0;
    bool _isSuperBoom = false;
    bool _frozen = false;
};
