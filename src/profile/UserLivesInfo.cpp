/*
 * Answers how many lives the player has and when the next ones come, from a time stamp and the
 * items that raise the maximum. `Upgrades` reads `Game::Static` and the current player's `Items`,
 * so both must exist before lives are counted or changed.
 */
#include "profile/UserLivesInfo.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "foundation/GameTime.h"
#include "net/records/ServerItems.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"

void UserLivesInfo::Update(const ServerLiveInfo* record) {
    if (!record) return;
    TimeWhenEmpty = record->TimeWhenEmpty;
    Bonus = record->Bonus;
    // A record without this list keeps the earlier one.
    if (record->HelpedUsers) HelpedUsers = record->HelpedUsers;
    Updated.Raise();
}

/// The player's items that can raise the maximum of lives, including rewards that the HUD doesn't show yet.
static ServerItems Upgrades() {
    ServerItems upgrades;
    for (const Item* item : Game::Static->Items->GetAllByType(ItemType::LIVES_UPGRADE))
        upgrades[item->Id] = Game::User->Items->GetCount(item, true);
    return upgrades;
}

int UserLivesInfo::Max() {
    return ServerLiveInfo::Max(Upgrades());
}

int UserLivesInfo::Count() const {
    return ServerLiveInfo::Count(Upgrades());
}

int UserLivesInfo::TotalCount() const {
    // With 5 lives, 2 bonus lives and 3 unseen, the HUD shows 4.
    return std::max(Count() + Bonus - _unseen, 0);
}

std::int64_t UserLivesInfo::TimeLeftForEnergy() const {
    // Life number n is due n intervals after `TimeWhenEmpty`. With 2 lives and an interval of 1800
    // seconds, the third comes 5400 seconds after it.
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
    // A negative index becomes a huge number, so it also gives the anonymous name.
    const auto place = static_cast<std::size_t>(index);
    return place < HelpedUsers.size() ? HelpedUsers[place] : Game::Localize("anonymous");
}

void UserLivesInfo::Add(int count) {
    ServerLiveInfo::Add(Upgrades(), count, true);
}

void UserLivesInfo::Remove(int count) {
    ServerLiveInfo::Remove(Upgrades(), count);
}

void UserLivesInfo::AddNotUsedLives(int count) {
    const ItemCount lives[] = {{Game::Static->Items->Live(), count}};
    Game::User->Items->AddItems(lives);
}

void UserLivesInfo::SetUnseen(int count) {
    // `UserItems::Show` may repeat the same count; only a real change raises the event.
    if (std::exchange(_unseen, count) != count) Updated.Raise();
}
