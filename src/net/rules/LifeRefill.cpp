// How lives are spent, and how they come back with time.

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/records/ServerItems.h"
#include "net/records/ServerLiveInfo.h"

std::int64_t ServerLiveInfo::Time() {
    return Game::Settings ? Game::Settings->LiveTime : 0;
}

int ServerLiveInfo::Max(const ServerItems& items) {
    int max = Game::Settings ? Game::Settings->MaxLives : 0;
    if (!Game::Static || !Game::Static->Items) return max;
    // The count of an upgrade item is the time at which it ends. The best active upgrade wins, and
    // none can lower the basic maximum.
    for (const Item* upgrade : Game::Static->Items->GetAllByType(ItemType::LIVES_UPGRADE))
        if (items.GetCount(upgrade) >= GameTime::Now()) max = std::max(max, upgrade->Value);
    return max;
}

// A time further ahead than one life takes to return is treated as 0, which makes the lives full
// instead of blocking them for long.
std::int64_t ServerLiveInfo::Since(std::int64_t timeWhenEmpty) {
    return timeWhenEmpty > GameTime::Now() + Time() ? 0 : timeWhenEmpty;
}

int ServerLiveInfo::Count(const ServerItems& items) const {
    const int max = Max(items);
    if (Time() <= 0) return max;
    // Lives aren't stored but follow from the time passed: at 1800 seconds a life, 4000 seconds
    // give 2.
    const std::int64_t regained = (GameTime::Now() - Since(TimeWhenEmpty)) / Time();
    return static_cast<int>(std::min<std::int64_t>(std::max<std::int64_t>(regained, 0), max));
}

void ServerLiveInfo::Add(const ServerItems& items, int count, bool overAdd) {
    UpdateMax(items);
    SavedTime = Time();
    // With 4 of 5 lives, adding 3 gives 1 life and an excess of 2, which goes to `Bonus` or is
    // lost.
    const int excess = std::max(0, count + Count(items) - SavedMax);
    const int added = std::max(0, count - excess);
    if (overAdd) Bonus += excess;
    // Moving the time back by whole lives keeps the progress towards the next one.
    if (added > 0) TimeWhenEmpty = std::min(TimeWhenEmpty, GameTime::Now()) - Time() * added;
}

void ServerLiveInfo::AddFull(const ServerItems& items) {
    if (!IsFull(items)) Add(items, Max(items), false);
}

void ServerLiveInfo::UseNotUsedLive(const ServerItems& items, int count) {
    Add(items, count, false);
    // The longest listed helpers go first, and the clamp keeps the range inside the list.
    HelpedUsers.erase(HelpedUsers.begin(), HelpedUsers.begin() + std::clamp(count, 0, GetHelpedUsersCount()));
}

void ServerLiveInfo::Remove(const ServerItems& items, int count, std::optional<std::int64_t> byTime) {
    UpdateMax(items);
    SavedTime = Time();
    const int fromBonus = std::max(0, std::min(Bonus, count));
    Bonus -= fromBonus;
    count -= fromBonus;
    if (count < 1) return;
    // `justFull` is the start time that gives exactly full lives. Without it, a player who has
    // been full for days would lose nothing. With 5 lives of 1800 seconds it is now - 9000, and
    // removing one gives now - 7200, so 4 lives. An earlier `byTime` credits the time since then,
    // and the limit at `now` stops the count at zero.
    const std::int64_t now = GameTime::Now(),
                       justFull = std::min(byTime.value_or(now), now) - Time() * SavedMax;
    TimeWhenEmpty = std::min(std::max(Since(TimeWhenEmpty), justFull) + Time() * count, now);
}

void ServerLiveInfo::AddHelpUsers(const std::vector<std::string>& users) {
    HelpedUsers.Make().insert(HelpedUsers.end(), users.begin(), users.end());
}
