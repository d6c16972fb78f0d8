/*
 * Works out how full the till is and whether it can be emptied, from the points that the pass has
 * at the moment of the call. The till's steps continue the pass's own, so one number of points
 * serves for both. Only these steps are stored here.
 */
#include "events/passes/PassCafeCash.h"

#include "config/events/StaticBattlePass.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "events/passes/UserPassBase.h"

// If the pass needs 100 points and the till's steps 20 and 30, they get the totals 120 and 150. A
// step for which the table has no reward gets an empty one.
void PassCafeCash::UpdateThresholdsData(const StaticBattlePassData& track) {
    _thresholds.clear();
    int total = _pass.TotalNeed();
    for (const int need : track.CashboxThresholds) {
        const std::size_t index = _thresholds.size();
        const bool hasReward = index < track.CashboxRewards.size() && !track.CashboxRewards[index].empty();
        _thresholds.push_back(
            {need, total += need, hasReward ? track.CashboxRewards[index].front() : ItemCount()});
    }
}

bool PassCafeCash::IsAvailable() const {
    return _pass.IsAllThresoldsCompleted();
}

bool PassCafeCash::IsLocked() const {
    return !IsAvailable() || !_pass.IsPremiumActive;
}

// Counts finished steps only: with those steps, 130 points give 20, not 30.
int PassCafeCash::Progress() const {
    int points = 0;
    for (const PassCafeCashboxThreshold& step : _thresholds)
        if (_pass.TotalProgress >= step.TotalNeed) points += step.Need;
    return points;
}

int PassCafeCash::TotalNeed() const {
    return _thresholds.empty() ? 0 : _thresholds.back().TotalNeed - _pass.TotalNeed();
}

// While the season runs, the till must be full; afterwards, one finished step is enough. A till
// without steps is never full, as IsFull asks for at least 1.
bool PassCafeCash::CanTakeReward() const {
    return !IsLocked() && (IsFull() || !_pass.IsAvailable()) && Progress() > 0;
}

const PassCafeCashboxThreshold* PassCafeCash::GetThreshold(int points) const {
    for (const PassCafeCashboxThreshold& step : _thresholds)
        if (step.TotalNeed > points) return &step;
    return _thresholds.empty() ? nullptr : &_thresholds.back();
}

const PassCafeCashboxThreshold* PassCafeCash::Current() const {
    return GetThreshold(_pass.TotalProgress);
}

int PassCafeCash::GetNeedByTotal(int points) const {
    const PassCafeCashboxThreshold* step = GetThreshold(points);
    return step ? step->Need : 0;
}

// With 130 points, the step of 30 has got 130 - (150 - 30) = 10. The limit is for points beyond
// the last step: 170 would otherwise give 50 of 30.
int PassCafeCash::GetProgressByTotal(int points) const {
    const PassCafeCashboxThreshold* step = GetThreshold(points);
    return step ? std::min(points - (step->TotalNeed - step->Need), step->Need) : 0;
}

std::string PassCafeCash::Title() {
    return Game::Localize("pass_cafe_cashbox_title");
}

std::string PassCafeCash::Desc() const {
    if (CanTakeReward()) return Game::Localize("pass_cafe_cashbox_reward_desc");
    if (IsLocked() || !Current()) return Game::Localize("pass_cafe_cashbox_desc");
    const auto marked = [](int number) { return UserPassBase::Marked(std::to_string(number)); };
    return Utils::Localize("pass_cafe_cashbox_active_desc", marked(Current()->Need),
                           marked(Current()->Reward.Count));
}

std::string PassCafeCash::InactiveDesc() const {
    if (_pass.IsPremiumActive) return Game::Localize("pass_cafe_cashbox_desc");
    return Utils::Localize("pass_cafe_cashbox_inactive_desc", _pass.MarkedTitle());
}
