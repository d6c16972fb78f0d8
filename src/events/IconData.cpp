#include "events/IconData.h"

#include "core/Game.h"
#include "foundation/GameTime.h"

/// Seconds by which the clock can be set back without ending a wait.
static constexpr std::int64_t SmallClockError = 60;

std::int64_t IconData::TimeLeft() const {
    return GameTime::Until(EndTime);
}

std::string IconData::TimeLeftString() const {
    return IsAvailable() ? CountdownText(TimeLeft()) : Game::Localize("completed");
}

std::int64_t IconData::WaitLeft(std::int64_t end, std::int64_t wholeWait) {
    const std::int64_t left = GameTime::Until(end);
    return wholeWait > 0 && left > wholeWait + SmallClockError ? 0 : left;
}

std::int64_t IconData::LoseTryAgainTimeLeft() const {
    return GameTime::Until(LoseTryAgainTime());
}
