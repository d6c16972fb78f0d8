#include "profile/UserLivesInfo.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/records/ServerItems.h"
#include "net/records/ServerLiveInfo.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

void UserLivesInfo::Update(const ServerLiveInfo* record) {
    if (!record) return;
    TimeWhenEmpty = record->TimeWhenEmpty;
    Bonus = record->Bonus;
    if (record->HelpedUsers) HelpedUsers = record->HelpedUsers;
    Updated.Raise();
}

std::int64_t UserLivesInfo::Time() {
    return ServerLiveInfo::Time();
}

int UserLivesInfo::Max() {
    ServerItems upgrades;
    for (const Item* item : Game::Static->Items->GetAllByType(ItemType::LIVES_UPGRADE))
        upgrades[item->Id] = Game::User->Items->GetCount(item, true);
    return ServerLiveInfo::Max(upgrades);
}

int UserLivesInfo::Count() const {
    if (Time() < 1) return Max();
    const std::int64_t grown = (GameTime::Now() - ServerLiveInfo::Since(TimeWhenEmpty)) / Time();
    return static_cast<int>(std::max<std::int64_t>(0, std::min<std::int64_t>(grown, Max())));
}

int UserLivesInfo::TotalCount() const {
    return std::max(Count() + Bonus - _unseen, 0);
}

std::int64_t UserLivesInfo::TimeLeftForEnergy() const {
    return IsMax() ? 0 : GameTime::Until(TimeWhenEmpty + (Count() + 1) * Time());
}

std::int64_t UserLivesInfo::TimeWhenFullEnergy() const {
    return IsMax() ? 0 : TimeWhenEmpty + Max() * Time();
}

std::int64_t UserLivesInfo::EndlessTimer() const {
    return (*Game::User->Items)[Item::ETERNAL_LIVES];
}

bool UserLivesInfo::IsEndless() const {
    return EndlessTimer() >= GameTime::Now();
}

std::string UserLivesInfo::GetHelpUser(int index) const {
    const auto place = static_cast<std::size_t>(index);
    return place < HelpedUsers.size() ? HelpedUsers[place] : Game::Localize("anonymous");
}

void UserLivesInfo::Add(int count) {
    const int fitting = std::max(0, std::min(count, Max() - Count()));
    Bonus += std::max(0, count - fitting);
    TimeWhenEmpty = std::min(TimeWhenEmpty, GameTime::Now()) - fitting * Time();
}

void UserLivesInfo::Remove(int count) {
    const int fromBonus = std::max(0, std::min(count, Bonus));
    Bonus -= fromBonus;
    count -= fromBonus;
    if (count < 1) return;
    const std::int64_t now = GameTime::Now();
    // Time spent with full lives has earned nothing.
    const std::int64_t since = std::max(ServerLiveInfo::Since(TimeWhenEmpty), now - Max() * Time());
    TimeWhenEmpty = std::min(since + count * Time(), now);
}

void UserLivesInfo::AddNotUsedLives(int count) {
    const ItemCount lives[] = {{Game::Static->Items->Live(), count}};
    Game::User->Items->AddItems(lives);
}

void UserLivesInfo::SetUnseen(int count) {
    if (std::exchange(_unseen, count) != count) Updated.Raise();
}
