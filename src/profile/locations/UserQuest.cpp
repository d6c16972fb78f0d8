/*
 * Tells whether a quest is open and affordable, from the quests that it requires in the same
 * location. Nothing is cached, so the answers follow the present `IsFinished` flags and the
 * player's stars.
 */
#include "profile/locations/UserQuest.h"

#include "core/Game.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocation.h"

UserQuest::UserQuest(LocationQuest* data, UserLocation* location)
    : Data(data)
    , Location(location) {}

std::string UserQuest::IconName() const {
    return Data->IconName(Location->Id());
}

std::string UserQuest::IconPath() const {
    return Data->IconPath(Location->Id());
}

// Leaves out required quests that the location lacks, so they can't block this one.
std::vector<UserQuest*> UserQuest::PrevQuests() const {
    std::vector<UserQuest*> quests;
    for (const LocationQuest* data : Data->PrevQuests())
        if (UserQuest* quest = data ? Location->GetQuestById(data->Id) : nullptr) quests.push_back(quest);
    return quests;
}

// Also true if nothing is required, which makes such a quest available from the start.
bool UserQuest::IsPrevQuestsFinished() const {
    return std::ranges::all_of(PrevQuests(), &UserQuest::IsFinished);
}

bool UserQuest::PlayerCanComplete() const {
    return CanBeDone() && Game::User->Items->Stars() >= Data->NeedStars;
}

// If two quests are required, only finishing the second one marks this quest, because `CanBeDone`
// is false before.
void UserQuest::MarkAsNewIfPrevFinished(const UserQuest* prevQuest) {
    if (CanBeDone() && std::ranges::count(PrevQuests(), prevQuest)) NeedToShowAsNewOnce = true;
}
