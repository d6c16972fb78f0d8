/*
 * Tracks the stage of the win bonus, both the present one and the one last shown, and decides
 * whether the next level should be harder. The stage comes from records or from `SetProgress`; the
 * items for it come from the static configuration.
 */
#include "profile/UserWinBonusData.h"

#include "config/PlayerTraits.h"
#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/WinRateSections.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "gameplay/level/UserLevelData.h"
#include "net/IServiceProvider.h"
#include "profile/UserData.h"
#include "service/local/handlers/SectionProgress.h"

UserWinBonusData::UserWinBonusData(UserData* user)
    : _user(user) {}

void UserWinBonusData::Update(const ServerWinBonus* record) {
    if (!record) return;
    // With records of stage 2 and then 3, the first sets both values to 2, and the second leaves 2
    // as last shown and 3 as present. The old stage must be noted before `ReactiveProgress`
    // changes.
    TimeToLive = record->TimeToLive;
    // The first record after each loading of the game causes no animation.
    LastShownProgress = std::exchange(_wasUpdated, true) ? Progress() : record->Progress;
    ReactiveProgress = record->Progress;
}

void UserWinBonusData::SetProgress(int progress) {
    // Must come first, so that the stage being left is the one the animation starts from.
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
    BaseApiResponse& profile = *Game::ServiceProvider->Data();
    const SectionProgress place(profile);
    const WinRateSectionData* section = place.Section();
    if (!section) return false;

    // In a league the level comes from the league's record, with 0 if it has none, and not from
    // the player's own level.
    const int levelId = place.League() ? place.League()->LevelId.value_or(0) : _user->Level();
    const LevelProb* level = StaticData::Find(&StaticData::LevelProbs, levelId);
    const bool isHard = level && level->Hard;
    PlayerTraits player = PlayerTraits::Of(profile);
    if (player.stoppedChecking) player.triesBought = -1;
    std::string chosenBy;
    const int minTry = section->GetMinTry(player, isHard, chosenBy);

    const UserLevelData& done = *_user->LevelData.Get();
    // Attempts so far plus the levels left, at one attempt each, give the fewest attempts the
    // section can end with. With 12 attempts, 10 hard levels and position 4, that is 12 + 10 - 4 =
    // 18; against a minimum of 20 with nothing added, the level should be harder. Easy levels are
    // counted separately in the same way.
    if (isHard)
        return done.HardAttemptsCountInSection + section->HardLevelsCount - done.HardLevelIdInSection <
               minTry + done.HardAddMinAttemptsInSection;
    return done.EasyAttemptsCountInSection + section->LevelsCount - done.EasyLevelIdInSection <
           minTry + done.EasyAddMinAttemptsInSection;
}
