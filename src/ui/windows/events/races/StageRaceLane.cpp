/*
 * Moves a player's figure from the score last seen to the present one. SetUser places the figure
 * at the old score, and UpdateProgress then plays the difference, win by win or as a fall. A
 * fallen figure ignores updates until SetUser is called again.
 */
#include "ui/windows/events/races/StageRaceLane.h"

#include "engine/core/Random.h"
#include "events/races/UserEventMidnightRace.h"
#include "profile/UserData.h"

COMPONENT_FIELDS(StageRaceLane, FIELD(_infoPanel), FIELD(_startSpread));

void StageRaceLane::Init(UserEventMidnightRace* race) {
    _race = race;
    _infoPanel->SetActive(false);
}

bool StageRaceLane::IsOwnLoss() const {
    return _user.User->IsCurrent() && _race->IsLose();
}

void StageRaceLane::SetUser(const EventUserData& user) {
    _user = user;
    _infoPanel->SetActive(true);
    ShowPlayer(user, _race->Room.RatingData);
    ShowFigure(user.User->IsCurrent());

    const std::string& uid = user.User->Uid();
    _currentValue = _race->HasLastViewedScore(uid) ? _race->GetLastViewedScore(uid) : FirstValue(user.Scores);
    // After an own loss the figure stands at least at the final score, so the fall starts from
    // there.
    if (IsOwnLoss()) _currentValue = std::max(_currentValue, user.Scores);
    _currentValue = std::min(_currentValue, _race->NeedScores);
    _wasFailed = _currentValue < 0;
    ShowLeader(user.Place == 1 && !_wasFailed);
    StandAt(_currentValue);
}

Promise<> StageRaceLane::UpdateProgress(EventUserData user) {
    if (_wasFailed) co_return;
    _user = std::move(user);
    ShowLeader(_user.Place == 1);
    // A score below the shown one means a broken row: shown 4, new score 0, the figure falls from
    // 4.
    if (_user.Scores < _currentValue || IsOwnLoss()) {
        _wasFailed = true;
        co_await DelayedCall::Wait(0.5f, this);
        ShowLeader(false);
        co_return co_await FallFrom(_currentValue);
    }
    const int goal = std::min(_user.Scores, _race->NeedScores);
    if (_currentValue < goal) co_await DelayedCall::Wait(Random::Real(0, _startSpread), this);
    while (_currentValue < goal) co_await RiseTo(++_currentValue);
}
