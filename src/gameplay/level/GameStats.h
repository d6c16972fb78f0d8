#pragma once

#include "engine/core/OrderedMap.h"
#include "gameplay/board/MoveReports.h"
#include "gameplay/level/GameGoal.h"
#include "gameplay/level/LevelData.h"

#include <memory>

/// How an attempt ended.
enum class GameResult : std::int32_t { UNDEFINED = -1, EXIT = 0, WIN = 1, LOSE = 2 };

/// What an attempt begins with, beside the level itself.
struct LevelStart {
    std::optional<int> moves; ///< instead of the level's own number
    float simplification = 1; ///< above 1 the favoured colours come more often
    bool needComplication = false;
    bool isTest = false;
};

/// The scorekeeping of one attempt at a level: moves, goals, money, and all that was collected.
class GameStats : public Counted {
public:
    /// Play uses the level up: give it a Clone.
    explicit GameStats(Keep<::LevelData> level, const LevelStart& start = {});

    const bool IsTest;
    const Keep<::LevelData> LevelData;
    int LevelId() const { return LevelData->Id; }
    GameResult Result = GameResult::UNDEFINED;
    const float Simplification;
    const bool NeedComplication;
    const bool HasCashBoxOnField;

    Observable<int> Moves;
    int StartMovesCount() const { return _startMoves; }
    int MovesSpent() const { return _startMoves - Moves; }
    bool IsMovesOut() const { return Moves == 0; }
    /// When the win was decided; -1 until then.
    int MovesOnEnd = -1;
    bool ForceWin = false;
    int AddMovesCount = 0;
    int ShuffleCount = 0;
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
    bool IsBonusLevel() const { return LevelData->IsBonusLevel(); }
    bool IsWin() const { return IsBonusLevel() || AllGoalsCompleted(); }
    int GetChipCollectedCount(ChipType type) const { return _chipsCollected.Get(type); }

    void OnMove();
    void AddMoves(int moves);
    void OnCollect(ChipType chipType, int gridIndex, int count);
    void AddMoney(int money) { OnCollect(ChipType::MONEY, 0, money); }
    void OnShuffle() { ++ShuffleCount; }
    void SaveMovesOnEnd() { MovesOnEnd = Moves; }
    /// From here on nothing counts.
    void FreezeStatsOnEndLevel() { _frozen = true; }

private:
    const int _startMoves;
    std::vector<std::unique_ptr<GameGoal>> _goals;
    OrderedMap<ChipType, int> _chipsCollected;
    bool _frozen = false;
};
