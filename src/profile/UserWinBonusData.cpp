#include "profile/UserWinBonusData.h"

#include "config/StaticData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "core/Settings.h"
#include "net/records/ServerUserParts.h"
#include "profile/UserData.h"

UserWinBonusData::UserWinBonusData(UserData* user)
    : _user(user) {}

void UserWinBonusData::Update(const ServerWinBonus* record) {
    if (!record) return;
    TimeToLive = record->TimeToLive;
    LastShownProgress =
        std::exchange(_wasUpdated, true) ? Progress() : record->Progress; // nothing moves at the start
    ReactiveProgress = record->Progress;
}

void UserWinBonusData::SetProgress(int progress) {
    SetProgressShown();
    ReactiveProgress = progress;
}

bool UserWinBonusData::IsAvailable() const {
    return _user->Level() >= Game::Settings->MOUSE_BONUS_LEVEL;
}

int UserWinBonusData::Max() const {
    return Game::Static->WinBonus->Max();
}

std::vector<ItemCount> UserWinBonusData::BonusItemCounts() const {
    return Game::Static->WinBonus->GetItems(Progress());
}

std::vector<Item*> UserWinBonusData::BonusItems() const {
    std::vector<Item*> items;
    for (const ItemCount& boost : BonusItemCounts())
        if (Item* item = boost.Item()) items.push_back(item);
    return items;
}

bool UserWinBonusData::NeedComplicationLevel() const {
    if (!IsMax() || TimeToLive >= 1) return false;
    // TODO(level): compare the attempts in the section with its least number of tries
    return false;
}
