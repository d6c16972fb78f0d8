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

/// The settings with which an attempt at a level begins.
struct LevelStart {
    std::optional<int> moves = {}; ///< number of moves, if not that of the level
    float simplification = 1;      ///< above 1, some colours come in more often, which makes the level easier
    bool needComplication = false;
    bool isTest = false;
    std::vector<Item*> boosts = {};     ///< boosters that the player brings into the level
    std::vector<Item*> adBoosts = {};   ///< boosters that the player got for an advert
    std::vector<Item*> mouseBonus = {}; ///< bombs that the player got for a winning streak
    int mouseBonusLevel = 0;
};

/// Counts what happens in one attempt at a level, such as moves, coins and collected chips. A
/// LevelEndOperation reports this at the end. The report is also saved during play, so that the next start
/// can send it if the attempt was interrupted.
class GameStats : public Counted {
public:
    /// Begins an attempt at this level. Pass a clone of the level, because its data changes during play.
    explicit GameStats(Keep<::LevelData> level, const LevelStart& start = {});
    /// Begins an attempt of the player. The level, its moves and its simplification come from `userLevel`.
    GameStats(UserLevelData* userLevel, LevelStart start);
    ~GameStats() override;

    const bool IsTest;
    const Keep<::LevelData> LevelData;
    int LevelId() const;
    /// The player's record of the level. Null if there is none, as on the board of the bot.
    Service<UserLevelData> UserLevel;
    GameResult Result = GameResult::UNDEFINED;
    const float Simplification;
    const bool NeedComplication;
    const bool HasCashBoxOnField;
    LevelCurveDifficulty CurveDifficulty{}; ///< MEDIUM, unless the player's record has another one

    // --- Boosters ---

    const std::vector<Item*> StartBoosts, AdBoosts, MouseBonus;
    const int MouseBonusLevel;
    std::vector<int> InBoosts;    ///< ids of the start boosters that were used
    std::vector<int> LevelBoosts; ///< types of the boosters used during play, in order
    int ItemsRewardPrice = 0; ///< sum of `Item::RewardPrice` of the items given to `PlayfieldView::BoostUse`

    // --- Moves ---

    Observable<int> Moves;
    int StartMovesCount() const { return _startMoves; }
    int MovesSpent() const { return _startMoves - Moves; }
    bool IsMovesOut() const { return Moves == 0; }
    /// The number of moves that were left when the player won, or -1 before that.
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

    /// The index of the present offer of more moves in the settings. Each call of `AddMoves` leads to the
    /// next offer, and the last one stays.
    int AddMovesIndex() const;
    /// The present offer of more moves, or null if the settings have none.
    const ::AddMovesSetting* AddMovesSetting() const;
    std::vector<ShopItem*> AddMovesAdvert() const;
    std::vector<TryAgainParams> TryAgainWindowParams;
    bool TryAgainWindowSeen = false;
    void OnTryAgainWindowSeen() { TryAgainWindowSeen = true; }
    /// The number of attempts at this level in which the player has seen the window "out of moves".
    int GetTryAgainWinSeen() const;
    void AddTryAgainWindowParams(TryAgainParams params) { TryAgainWindowParams.push_back(std::move(params)); }
    void SetLastBoughtMoves(const std::string& position, int moves);

    // --- Goals and money ---

    Observable<int> Money;

    /// The reports of the moves and the boosters, numbered from 1 on. Only `MovesReportNeural` gets any, and
    /// only if `PlayfieldView::RecordsMoves` is true.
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
    /// The number of chips of this kind that the player has collected. Chips taken in the finale don't count,
    /// except for coins.
    int GetChipCollectedCount(ChipType type) const { return _chipsCollected.Get(type); }

    void OnCollect(ChipType chipType, int gridIndex, int count);
    void AddMoney(int money);
    /// Adds coins, of which there may be a fraction. The player gets the whole coins, and the rest is kept
    /// for the next call.
    void AddMoneyFloat(float money);
    /// Pays the rest that `AddMoneyFloat` has kept, rounded up to a whole coin.
    void AddLastMoneyFloat();
    /// An additional item that the player gets for winning a level of this difficulty.
    std::optional<ItemCount> AdditionalReward() const;

    /// Replaces the goals by one that counts the coins of the finale, and adds the coins that the level
    /// itself pays. In a bonus level, the goals stay and no coins are added.
    void OnSuperBoom();
    /// The coins that the finale still has to pay: for the level, and for the `movesLast` moves that the
    /// player had left.
    int MoneyDueInFinale(int movesLast) const;
    void OnSuperBoomSkip(int movesLast) { AddMoney(MoneyDueInFinale(movesLast)); }
    /// Raised when the finale has replaced the goals. The former ones still exist, because the interface may
    /// still show them.
    Event<> OnGoalsReplaced;

    /// The kind of chip that each offer collects, by the id of the offer. Offers that collect nothing are
    /// missing.
    static inline ModelCall<OrderedMap<int, ChipType>()> KindsForOffers;
    /// Chips that were collected for offers: the id of each offer, with the kind and the number of its chips.
    using OfferChips = OrderedMap<int, std::pair<ChipType, int>>;
    OfferChips GetOfferCollectedCount() const;
    void SaveCollectedChipsForOffer() { _lastCollectedChips = GetOfferCollectedCount(); }
    /// The chips that `SaveCollectedChipsForOffer` has counted for offers. Empty on a bonus level.
    OfferChips GetLastCollectedChips() const { return IsBonusLevel() ? OfferChips() : _lastCollectedChips; }

    // --- The end ---

    /// Ends the counting of chips, and all saving. Called just before the end of the attempt is reported.
    void FreezeStatsOnEndLevel() { _frozen = true; }
    LevelEndOperation ToOperation() const;
    static constexpr const char* SavedRecord = "game_stats"; ///< name of the file that `SaveStats` writes
    /// Writes the attempt to a file, so that the next start can report it if the program ends now. Only
    /// attempts of the player are written, no test levels.
    void SaveStats() const;
    static void ClearStats();
    /// Reads the attempt that `SaveStats` has written. Null if that fails.
    static std::optional<LevelEndOperation> GetLastGameStats();
    /// True if the saved attempt counts as won, and its end hasn't been reported yet.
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
