/*
 * Tracks the player's progress through the quests of one location. The quests are created once
 * from the configuration, and records from the server then mark them as finished. Progress, stars
 * still needed and the lists for the screens are computed from those marks. Finishing a quest and
 * moving on to the next location are requests to the server, whose answer is applied before
 * anything else follows.
 */
#include "profile/locations/UserLocation.h"

#include "config/StaticData.h"
#include "config/items/ItemCountExtension.h"
#include "net/operations/TaskOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"
#include "profile/UserItems.h"
#include "profile/locations/UserLocations.h"

UserLocation::UserLocation(LocationData* data)
    : Data(data) {
    for (LocationQuest* quest : data->Quests())
        if (quest) Quests.push_back(Make<UserQuest>(quest, this));
}

std::string UserLocation::ResourcePath() const {
    return "Locations/location_" + std::to_string(Id());
}

std::string UserLocation::IconPath() const {
    return "img/locations/L" + std::to_string(Id()) + "_pic";
}

LocationData* UserLocation::NextLocation() const {
    return StaticData::Find(&StaticData::Locations, Id() + 1);
}

void UserLocation::Update(const ServerLocation* record) {
    if (!record) return;
    // A record can only add finished quests; one that it leaves out keeps its mark. The marks must
    // be set before `GetQuestsLeft` is asked below.
    for (const int id : record->FinishedQuests)
        if (UserQuest* quest = GetQuestById(id)) quest->IsFinished = true;
    // A record can say that the location is finished although a quest is left: a newer configuration may have
    // added that quest.
    IsFinished = record->IsFinished.value_or(IsFinished) && GetQuestsLeft() == 0;
    Updated.Raise();
}

// --- Its quests ---

UserQuest* UserLocation::GetQuestById(int id) const {
    for (UserQuest* quest : Quests)
        if (quest->Id() == id) return quest;
    LogWarning("quest id=" + std::to_string(id) + " not found!");
    LogError("quest not found!");
    return nullptr;
}

std::vector<UserQuest*> UserLocation::GetAvailableQuests() const {
    std::vector<UserQuest*> available;
    std::ranges::copy_if(Quests, std::back_inserter(available), &UserQuest::CanBeDone);
    return available;
}

std::vector<UserQuest*> UserLocation::GetAvailableQuestsSorted() const {
    std::vector<UserQuest*> listed;
    int available = 0;
    for (UserQuest* quest : Quests) {
        const bool canBeDone = quest->CanBeDone();
        if (canBeDone || quest->NeedToShowAsFinishedOnce) listed.push_back(quest);
        // Just the quests that can be done use up the limit, so the list may be longer than it. If
        // the limit were 2, a finished quest followed by two open ones would give three entries.
        // Whatever comes after the last counted quest is left out.
        if (canBeDone && ++available == MAX_FINISHED_QUESTS_TO_SHOW) break;
    }
    return listed;
}

// Puts each quest after those it requires, and lower ids first where there is a choice. If quest 1
// requires 3, the quests 1, 2 and 3 come out as 2, 3, 1. The result is kept for later calls.
const std::vector<UserQuest*>& UserLocation::GetLocationQuestsInOrder() const {
    if (!_orderedQuests.empty()) return _orderedQuests;
    std::vector<UserQuest*> left(Quests.begin(), Quests.end());
    std::ranges::sort(left, {}, &UserQuest::Id);
    const auto isPlaced = [&](UserQuest* quest) { return std::ranges::count(_orderedQuests, quest) > 0; };
    while (!left.empty()) {
        auto next = std::ranges::find_if(
            left, [&](const UserQuest* quest) { return std::ranges::all_of(quest->PrevQuests(), isPlaced); });
        // Also keeps the loop going: each round must place one quest, and `next` may not be the
        // end when it is read and erased.
        if (next == left.end()) next = left.begin(); // the remaining quests require each other
        _orderedQuests.push_back(*next);
        left.erase(next);
    }
    return _orderedQuests;
}

void UserLocation::MaskOpenedQuests(const UserQuest* oldQuest) const {
    for (UserQuest* quest : Quests) quest->MarkAsNewIfPrevFinished(oldQuest);
}

// --- Progress ---

float UserLocation::GetLocationProgress(bool fake) const {
    const int finished = GetLocationProgressInt(fake);
    // Besides a count of -1, this catches a location without quests, where the division would be
    // by zero.
    return finished < 1 ? 0 : static_cast<float>(finished) / static_cast<float>(Quests.size());
}

int UserLocation::GetLocationProgressInt(bool fake) const {
    // `fake` takes one finished quest away: with 10 quests and 4 left, the result is 6, or 5 if
    // `fake` is true. With none finished it is -1, which callers must expect.
    return Quests.empty() ? 0 : static_cast<int>(Quests.size()) - GetQuestsLeft() - fake;
}

int UserLocation::GetQuestsLeft() const {
    return static_cast<int>(std::ranges::count(Quests, false, &UserQuest::IsFinished));
}

int UserLocation::GetNeedStarsToFinish() const {
    int stars = 0;
    for (const UserQuest* quest : Quests)
        if (!quest->IsFinished) stars += quest->Data->NeedStars;
    return stars;
}

int UserLocation::CountAllCanFinishQuests() const {
    return static_cast<int>(std::ranges::count_if(Quests, &UserQuest::PlayerCanComplete));
}

int UserLocation::CountAllCanFinishQuestsClamped() const {
    return std::min(CountAllCanFinishQuests(), MAX_FINISHED_QUESTS_TO_SHOW);
}

bool UserLocation::PlayerCanComplete() const {
    // The stars must suffice for all remaining quests together: two quests at 1 and 2 stars need
    // 3.
    return !IsFinished && Game::User->Items->Stars() >= GetNeedStarsToFinish();
}

bool UserLocation::CanAdvance() const {
    return IsFinished && Game::User->Locations->GetByIdAndLeague(Id() + 1);
}

// --- Operations ---

Promise<> UserLocation::FinishQuest(UserQuest* quest) {
    const auto answer =
        co_await Game::ServiceProvider->RequestPromise(QuestFinishOperation(quest->Id(), Id()));
    // Set before the answer is applied, so that whatever reacts to the change already finds the
    // reward. This is why the request and `ApplyOrThrow` are separate steps here.
    if (answer->Drop) Reward = ItemCountExtension::GetUniqueItemCounts(answer->GetDrop(), false);
    ApplyOrThrow(*answer);
    // Reached only if the answer was applied. The mark keeps the quest in
    // `GetAvailableQuestsSorted` although it can no longer be done.
    quest->NeedToShowAsFinishedOnce = true;
}

Promise<> UserLocation::AdvanceLocation(bool needUpdateMainButtons) {
    // Ends quietly instead of rejecting, so callers can't tell from the promise whether the player
    // has moved on.
    if (Game::User->Locations->Current != this || !CanAdvance()) co_return;
    // The operation names the location that is being left, not the next one.
    co_await SendAndApply(LocationAdvanceOperation(Id()));
    if (needUpdateMainButtons) UpdateMainButtons();
}
