#include "gameplay/level/GameStats.h"

#include <algorithm>

GameStats::GameStats(Keep<::LevelData> level, const LevelStart& start)
    : IsTest(start.isTest)
    , LevelData(std::move(level))
    , Simplification(start.simplification)
    , NeedComplication(start.needComplication)
    , HasCashBoxOnField(LevelData->HasChip(ChipType::CASHBOX))
    , Moves(start.moves.value_or(LevelData->Move))
    , _startMoves(Moves) {
    for (const LevelGoal& goal : LevelData->Goals) _goals.push_back(std::make_unique<GameGoal>(this, goal));
}

GameGoal* GameStats::GetGoalWithChip(ChipType type, int gridIndex) const {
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
    return std::all_of(_goals.begin(), _goals.end(),
                       [=](const auto& goal) { return goal->GridIndex != gridIndex || goal->IsCompleted(); });
}

bool GameStats::AllGoalsCompleted() const {
    return std::all_of(_goals.begin(), _goals.end(), [](const auto& goal) { return goal->IsCompleted(); });
}

bool GameStats::AllTableClothGoalsCompleted() const {
    return std::all_of(_goals.begin(), _goals.end(),
                       [](const auto& goal) { return goal->GridIndex == 0 || goal->IsCompleted(); });
}

void GameStats::OnMove() {
    Moves = std::max(Moves - 1, 0);
}

void GameStats::AddMoves(int moves) {
    ++AddMovesCount;
    Moves = Moves + moves;
}

void GameStats::OnCollect(ChipType chipType, int gridIndex, int count) {
    if (_frozen) return;
    for (const auto& goal : _goals)
        if (goal->GridIndex == gridIndex) goal->OnCollect(chipType, count);
    if (chipType == ChipType::MONEY) Money = Money + count;
    _chipsCollected[chipType] += count;
}
