#include "config/Settings.h"
#include "config/items/ItemCountExtension.h"
#include "config/items/Items.h"
#include "net/operations/BankOperations.h"
#include "net/operations/TaskOperations.h"
#include "net/operations/TeamOperations.h"
#include "net/operations/UserOperations.h"
#include "net/rules/CardBoxes.h"
#include "service/local/LocalHandler.h"

// Handlers for rewards: for watching an advert, for playing each day, for coming back after a pause, for
// joining a team.

namespace {
/// Gives the player the items that an advert brings, such as a second copy of a reward. In place of each card
/// among them, another card is drawn, so that the player doesn't get the same card twice.
void RewardAdvert(LocalCall& call, const AdShowOperation::Request& request,
                  AdShowOperation::Response& response) {
    std::vector<const Item*> cards;
    for (const ItemCount& entry : request.Reward)
        if (entry.Item() && entry.Item()->IsCardCollection())
            cards.push_back(entry.Item());
        else
            call.AddItem(entry, request.NeedInfo);

    if (const Item* box = cards.empty() ? nullptr : Game::Static->Items->CardCollBox()) {
        response.AddedCards =
            CardBoxes(&call.profile).GenerateCards(*box, static_cast<int>(cards.size()), cards);
        call.AddItems(response.AddedCards, request.NeedInfo);
    }
    call.TryChangeState();
}

void TakeMarathonChest(LocalCall& call) {
    ServerMarathon& marathon = call.profile.GetMarathon();
    if (!marathon.UserReward) return;
    call.AddItems(marathon.UserReward, false);
    marathon.LastReceiveTime = GameTime::Now();
    marathon.UserReward = call.response.GetMarathon().UserReward = nullptr;
}

/// Gives the player the reward that is due for coming back after a pause. Rewards are taken from the list in
/// the setting `Collect`. The server's newest list, in the setting `Last`, then replaces that list.
void TakeReturnReward(LocalCall& call, const BaseApiRequest&,
                      UpdateReturnRewardOperation::Response& response) {
    const std::string Collect = "return_collect", Last = "return_last";
    auto collect = ServerReturnReward::Deserialize(call.profile.Setting(Collect).Text());
    auto last = ServerReturnReward::Deserialize(call.profile.Setting(Last).Text());
    const ServerReturnReward* due = ServerReturnReward::GetReward(collect);

    if (due) {
        response.RewardAdded = ItemCountExtension::CheckAlternatives(due->Rewards);
        call.profile.GetItems().AddItems(response.RewardAdded);
        const auto isOver = [given = due->TimeWhen](const ServerReturnReward& each) {
            return each.TimeWhen <= given;
        };
        if (last) std::erase_if(last, isOver);
        std::erase_if(collect, isOver);
        if (last) call.SetSetting(Last, WriteJson(last));
    }
    if (due || last) call.SetSetting(Collect, WriteJson(last ? last : collect));
}

void RewardJoining(LocalCall& call) {
    call.DropItems(Game::Settings->JoinCommunityReward);
}

const bool KNOWN = LocalHandler::Know({
    Handle<AdShowOperation, RewardAdvert>(),
    Handle<MarathonGetRewardOperation, TakeMarathonChest>(),
    Handle<UpdateReturnRewardOperation, TakeReturnReward>(),
    Handle<CommunityJoinRewardOperation, RewardJoining>(),
});
} // namespace
