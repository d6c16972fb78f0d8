#include "devtools/hand/LongTimePlayer.h"

#include "config/Settings.h"
#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/levels/LevelProbs.h"
#include "config/levels/LevelsData.h"
#include "config/progress/Locations.h"
#include "devtools/hand/ThrowAwayDevice.h"
#include "foundation/GameTime.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/TestOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocations.h"
#include "ui/hud/tutorials/MenuTutors.h"
#include "ui/hud/tutorials/StartWindowTutors.h"

namespace {
/// The number of stars that `Build` must not spend. 0 if no level is left.
int SpareStars(int level) {
    return Game::Static->Levels->Get(level) ? 2 : 0;
}

/// The number of stars that a player has won before this level. Bonus levels give no star.
int StarsBefore(int level) {
    int stars = 0;
    for (int id = 1; id < level; ++id) {
        const LevelProb* prob = StaticData::Find(&StaticData::LevelProbs, id);
        if (!prob || !prob->Bonus) ++stars;
    }
    return stars;
}

/// Spends the stars on the café's tasks in their order, but keeps the last `spare` stars. Returns the number
/// of stars that are left.
int Build(ServerLocations& record, int stars, int spare) {
    for (const Keep<UserLocation>& place : Game::User->Locations->All) {
        record.Current = place->Id();
        ServerLocation& built = record.GetLocation(place->Id());
        for (const UserQuest* quest : place->GetLocationQuestsInOrder()) {
            if (stars - quest->Data->NeedStars < spare) return stars;
            stars -= quest->Data->NeedStars;
            built.FinishedQuests.Make().push_back(quest->Data->Id);
        }
        built.IsFinished = true;
    }
    return stars;
}

void SeeTutorials(int level) {
    // The lowest level at which each tutorial is marked as seen.
    const std::pair<const char*, int> firstLevels[] = {
        {FirstQuestTutor::KEY, FirstQuestTutor::FIRST_QUEST_LEVEL},
        {ChoosePowerUpTutor::KEY, ChoosePowerUpTutor::FirstLevel()},
        {MouseBonusTutor::KEY, Game::Settings->MOUSE_BONUS_LEVEL},
        {CommunityTutor::KEY, Game::Settings->LEVEL_NEED_COMMUNITY},
        {"tut_coll", Game::Settings->LEVEL_NEED_COLLECTIONS},
        {"card_coll_tut", Game::Settings->LEVEL_NEED_CARD_COLLECTIONS},
        {WeeklyContestTutor::KEY, 2},
        {"tut_cafe_pass", 2},
    };
    for (const auto& [key, first] : firstLevels)
        if (level >= first) Game::User->Settings->Set(key, 1);
}
} // namespace

void LongTimePlayer::Become(int level) {
    BaseApiResponse& profile = *Game::ServiceProvider->Data();
    profile.User->LevelData->LevelId = level;
    profile.User->LevelData->LevelPlayed = level - 1;
    profile.GetMarathon().LastReceiveTime = GameTime::Now();
    const int stars = Build(profile.User->Locations.Make(), StarsBefore(level), SpareStars(level));
    SendAndApply(AddItemsTestOperation(Game::Static->Items->Star(), stars));
    UserRegisterData::SetGDPRConfirmed(true);
    Game::User->Settings->IsWasProfileTutor = true;
    SeeTutorials(level);
    Game::ServiceProvider->RequestPromise(SendUserProfileToServerOperation(profile.User, profile.Global));
    ThrowAwayDevice::Wait(0.3);
}
