/*
 * Records finished quests, takes the stars they cost and gives the location's reward together with
 * its last quest. Moving on is a separate request, which relies on the `IsFinished` flag that
 * finishing the last quest sets. Both handlers run their checks before they spend or record
 * anything, and answer with the state of the location.
 */
#include "config/items/Drop.h"
#include "config/items/ItemCountExtension.h"
#include "config/items/Items.h"
#include "config/progress/Locations.h"
#include "net/operations/TaskOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for finishing the tasks of a location, and for moving on to the next location.

namespace {
// Works on a copy of `ExtraReward`, so the static data stays unchanged. What the drop generates
// for the player's level is merged with it.
void FinishLocation(LocalCall& call, const LocationData& location) {
    std::vector<ItemCount> reward = location.ExtraReward;
    if (const Drop* drop = location.DropOnFinish())
        reward = ItemCountExtension::MergeItemCountsClone(
            drop->GenerateForUser(call.profile.GetLevelData().LevelId), reward);
    if (!reward.empty()) call.DropItems(reward);
}

void FinishQuest(LocalCall& call, const QuestFinishOperation::Request& request) {
    const int questId = request.QuestId, locationId = request.LocationId;
    const LocationQuest* quest = StaticData::Find(&StaticData::Quests, questId);
    if (!quest) return call.Error(Format("Unknown quest {}", questId));
    const LocationData* location = StaticData::Find(&StaticData::Locations, locationId);
    if (!location) return call.Error(Format("Unknown location {}", locationId));

    ServerLocation& progress = call.profile.GetLocations().GetLocation(locationId);
    // A null entry in the location's quest list counts as done, so it can't keep the location from
    // being finished. The lambda reads `progress` by reference and therefore sees the quest that
    // is added below.
    const auto isDone = [&](const LocationQuest* each) {
        return !each || std::ranges::count(progress.FinishedQuests, each->Id);
    };
    const std::vector<LocationQuest*> quests = location->Quests();
    if (isDone(quest)) return call.Error(Format("Quest already finished {} : {}", locationId, questId));
    if (!std::ranges::count(quests, quest))
        return call.Error(Format("Quest is from other location {} : {}", locationId, questId));
    const Item* star = Game::Static->Items->Star();
    if (const int stars = call.profile.GetItems().GetCount(star); stars < quest->NeedStars)
        return call.Error(Format("No stars. Need {}, user has {}", quest->NeedStars, stars));

    // The quest is added before the `all_of` check. With quests 1, 2 and 3, of which 1 and 2 are
    // finished, adding 3 makes the check succeed and the reward is given.
    progress.FinishedQuests.push_back(questId);
    if (star) call.Spend(star->Id, quest->NeedStars);
    if (std::ranges::all_of(quests, isDone)) {
        progress.IsFinished = true;
        FinishLocation(call, *location);
    }
    call.response.GetLocations().InfoLocation(call.profile.GetLocations(), locationId);
}

void Advance(LocalCall& call, const LocationAdvanceOperation::Request& request) {
    // The next location is the one with the following id, so the ids have to be consecutive.
    const int from = request.LocationId, to = from + 1;
    ServerLocations& locations = call.profile.GetLocations();
    if (!StaticData::Find(&StaticData::Locations, from))
        return call.Error(Format("Unknown location {}", from));
    if (!locations.GetLocation(from).IsFinished)
        return call.Error(Format("Cant advance since location not finished: {}", from));
    if (!StaticData::Find(&StaticData::Locations, to))
        return call.Error(Format("Cant advance since there is no next location from: {} to: {}", from, to));

    // `Current` moves only if the player is still at `from`. After going from 4 to 5, a repeated
    // request for 4 finds 5 here and changes nothing.
    if (locations.Current == from) call.response.GetLocations().Current = locations.Current = to;
    call.response.GetLocations().InfoLocation(locations, from);
}

const bool KNOWN = LocalHandler::Know({
    Handle<QuestFinishOperation, FinishQuest>(),
    Handle<LocationAdvanceOperation, Advance>(),
});
} // namespace
