/*
 * Stores the server's lists of gifts and gives out the gift that is due. The class has no state of
 * its own: everything is in the player's settings, under the three keys. `UserRewardUpdated` fills
 * the lists, and `Check` reads one, claims the gift from the server and then shows the chest.
 */
#include "profile/rewards/UserReturnRewardTool.h"

#include "core/Screens.h"
#include "foundation/GameTime.h"
#include "net/operations/UserOperations.h"
#include "profile/RewardScreens.h"
#include "profile/SendAndApply.h"
#include "profile/UserAdType.h"
#include "profile/UserData.h"
#include "profile/UserSettings.h"
#include "service/local/LocalServiceProvider.h"

using Tool = UserReturnRewardTool;

static Tool::List Load(const char* key) {
    return ServerReturnReward::Deserialize(Game::User->Settings->GetString(key));
}

/// Saves a list of gifts, but leaves out the last gift that the player got and all earlier ones. The saved
/// profile may bring an old list again.
static void Save(const char* key, Tool::List rewards) {
    // Zero means that no gift was taken yet, and then nothing is removed. If the last gift had the
    // time 500, a list with 400, 500 and 900 is saved with 900 alone.
    const auto taken = Game::User->Settings->Get<std::int64_t>(Tool::RETURN_REWARD_TAKEN);
    std::erase_if(rewards,
                  [&](const ServerReturnReward& reward) { return taken && reward.TimeWhen <= taken; });
    Game::User->Settings->Set(key, WriteJson(rewards));
}

static void Tell(const std::string& text) {
    LogMessage(Tool::RETURN_REWARD_TAG + (" " + text) + " now: " + std::to_string(GameTime::Now()));
}

Tool::List UserReturnRewardTool::GetCurrent() {
    return Load(RETURN_REWARD_COLLECT);
}

void UserReturnRewardTool::UserRewardUpdated(const List& rewards) {
    // Read before saving, because `Save` may replace this very list.
    const List current = GetCurrent();
    const bool isDue = ServerReturnReward::CanGetReward(current);
    // While a gift is due, the new list is stored only as the last one, so the due gift isn't
    // overwritten.
    if (!isDue) Save(RETURN_REWARD_COLLECT, rewards);
    Save(RETURN_REWARD_LAST, rewards);
    Tell((isDue ? "" : "overriden") + (" server: " + ServerReturnReward::DebugTimes(rewards)) +
         " current: " + ServerReturnReward::DebugTimes(current));
}

static Promise<std::vector<ItemCount>> Take(std::int64_t timeWhen) {
    // Lives until the end of the function, and so spans both the applied reward and the note of
    // its time.
    const SavedTogether rewardAndNote;
    const auto answer = co_await SendAndApply(UpdateReturnRewardOperation());
    // Reached only after the server has answered, so a failed request doesn't mark the gift as
    // taken.
    Game::User->Settings->Set(Tool::RETURN_REWARD_TAKEN, timeWhen);
    co_return answer->RewardAdded;
}

Promise<> UserReturnRewardTool::Check() {
    // Nothing is changed here, so the gift can still be taken at a later check.
    if (Screens::IsAnyTutorActive()) co_return;
    const List current = GetCurrent();
    const std::string times = ServerReturnReward::DebugTimes(current);
    const ServerReturnReward* due = ServerReturnReward::GetReward(current);
    if (!due) co_return Tell("cantGetReward, current: " + times);

    const std::vector<ItemCount> items = co_await Take(due->TimeWhen);
    Tell(": getting reward: " + std::to_string(due->TimeWhen) + " from " + times +
         " itemsCount: " + std::to_string(items.size()));
    // The gift is already noted as taken, but without items there is no chest to show.
    if (items.empty()) co_return;
    co_await RewardScreens::ShowChest({.Items = items,
                                       .DoubledAt = UserAdType::AD_RETURN_REWARD,
                                       .Title = Game::Localize(RETURN_REWARD_TITLE_KEY),
                                       .AutoOpen = true});
}
