// Counts the coins that the player earns in an attempt, during play and in the finale.

#include "gameplay/level/GameStats.h"

#include "config/Settings.h"
#include "config/levels/LevelData.h"
#include "core/ChipType.h"
#include "core/Game.h"

#include <algorithm>
#include <cmath>

void GameStats::AddMoney(int money) {
    OnCollect(ChipType::MONEY, 0, money);
}

void GameStats::AddMoneyFloat(float money) {
    if (money < 0) return;
    _unpaidMoney += money;
    const float whole = std::floor(_unpaidMoney);
    _unpaidMoney -= whole;
    if (whole > 0) AddMoney(static_cast<int>(whole));
}

void GameStats::AddLastMoneyFloat() {
    AddMoney(static_cast<int>(std::ceil(std::exchange(_unpaidMoney, 0))));
}

std::optional<ItemCount> GameStats::AdditionalReward() const {
    return LevelData->GameDifficultyFactors().AddItem();
}

void GameStats::OnSuperBoom() {
    if (std::exchange(_isSuperBoom, true) || IsBonusLevel()) return;
    _formerGoals = std::exchange(_goals, {});
    _goals.push_back(GameGoal::OfMoney(this));
    AddMoney(LevelData->GameDifficultyFactors().Money);
    OnGoalsReplaced.Raise();
}

/// Subtracts only what the finale has already paid, not the coins that the player found during play.
int GameStats::MoneyDueInFinale(int movesLast) const {
    if (IsBonusLevel()) return 0;
    const float perMove = Game::Settings ? Game::Settings->SuperboomOneMoveMoney : 0;
    const int due = LevelData->GameDifficultyFactors().Money +
                    static_cast<int>(std::ceil(perMove * static_cast<float>(movesLast)));
    return std::max(due - (_isSuperBoom ? int(_goals.front()->CurrentCount) : 0), 0);
}
