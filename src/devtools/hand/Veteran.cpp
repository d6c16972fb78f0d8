/*
 * Writes a past into the live profile and then sends that profile to the server. `Become` sets the
 * level, and `Build` spends one star for each level won on quests, place by place. The stars left
 * over are given by a test operation. The sending comes last, so that it follows all changes to
 * the profile.
 */
#include "devtools/hand/Veteran.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "config/progress/Locations.h"
#include "devtools/hand/ThrowAwayDevice.h"
#include "net/operations/LocalSaveOperations.h"
#include "net/operations/TestOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserRegisterData.h"
#include "profile/UserSettings.h"
#include "profile/locations/UserLocations.h"

namespace {
/// So that there is something to build at once.
constexpr int SpareStars = 2;

/// Gives the stars that are left.
int Build(ServerLocations& record, int stars) {
    for (const Keep<UserLocation>& place : Game::User->Locations->All) {
        record.Current = place->Id();
        ServerLocation& built = record.GetLocation(place->Id());
        for (const UserQuest* quest : place->GetLocationQuestsInOrder()) {
            // Stops at the first quest that would leave fewer than SpareStars, even if a later one
            // is cheaper. With 9 stars and quests for 1, 2, 3 and 2, three are finished and 3
            // stars are returned. This place then stays the current one, without being marked as
            // finished.
            if (stars - quest->Data->NeedStars < SpareStars) return stars;
            stars -= quest->Data->NeedStars;
            built.FinishedQuests.Make().push_back(quest->Data->Id);
        }
        built.IsFinished = true;
    }
    return stars;
}
} // namespace

void Veteran::Become(int level) {
    BaseApiResponse& profile = *Game::ServiceProvider->Data();
    profile.User->LevelData->LevelId = level;
    profile.User->LevelData->LevelPlayed = level - 1;
    const int stars = Build(profile.User->Locations.Make(), level - 1);
    SendAndApply(AddItemsTestOperation(Game::Static->Items->Star(), stars)).Close();
    UserRegisterData::SetGDPRConfirmed(true);
    Game::User->Settings->IsWasProfileTutor = true;
    // TODO(tutor): save the keys of all tutorials that a player meets before `level` as seen
    Game::ServiceProvider->RequestPromise(SendUserProfileToServerOperation(profile.User, profile.Global));
    ThrowAwayDevice::Wait(0.3);
}
