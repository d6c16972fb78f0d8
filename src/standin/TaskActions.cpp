// The stand-in server's daily tasks, the chests that fill with time, and the presents for players who come
// back after an absence.

#include "net/operations/TaskOperations.h"
#include "service/local/ErrorCodes.h"
#include "standin/StandInServer.h"
#include "standin/UnconfirmedGifts.h"
#include "standin/events/Prizes.h"

namespace {
constexpr int Hour = 3600, Day = 24 * Hour;

/// A daily task: the player has to do `action` as many times as `need` says. The journal's records of that
/// action are counted.
struct Task {
    int id;
    std::string_view action;
    int need, coins;
};
constexpr Task Tasks[] = {{1, "lvlstart", 8, 50}, {2, "quest_end", 3, 50}, {3, "itemuse", 2, 100}};

struct Chest {
    std::string_view id;
    int seconds, coins;
};
constexpr Chest Chests[] = {{"hourly", Hour, 10}, {"daily", Day, 100}};

struct SavedTasks {
    static constexpr const char* Key = "tasks";
    ServerGameTasks Daily;
    ServerTimeRewards ChestsFull;
    RECORD(SavedTasks);
};
RECORD_FIELDS(SavedTasks, KEY("daily", Daily), KEY("chests", ChestsFull));

SavedTasks& SavedTasksOf(StandInCall& call) {
    return call.Account.Saved.Get<SavedTasks>();
}

void Pay(StandInCall& call, const BaseApiRequest& request, const std::vector<ItemCount>& reward,
         BaseApiResponse& answer) {
    answer.Drop.push_back({.Action = request.Action, .Items = reward});
    answer.Server[call.Account.Uid].Drop.push_back(call.Account.Saved.Get<SavedDebts>().Add(
        {.Action = request.Action, .Items = reward, .IsHidden = true, .NeedAddToUserItems = true}));
}

/// Sends the daily tasks, and makes new ones after a day. If a task is done, there are no new ones until the
/// player has taken its reward.
void Generate(StandInCall& call, const BaseApiRequest&, TaskGenerateOperation::Response& answer) {
    ServerGameTasks& daily = SavedTasksOf(call).Daily;
    if (daily.FinishTime <= call.Now && !daily.HasCompletedTask()) {
        daily.FinishTime = call.Now + Day;
        for (const Task& task : Tasks)
            daily.Tasks[task.id] = {
                .Id = task.id, .NeedCount = task.need, .Reward = std::vector{task.coins * PrizeItem::Coins}};
    }
    answer.Tasks = daily;
}

void Count(StandInCall& call, const Json& record, BaseApiResponse&) {
    const Task* task = std::ranges::find(Tasks, record["req"]["action"].Text(), &Task::action);
    if (task == std::end(Tasks) || record["res"]["error"]) return;
    ServerGameTasks& daily = SavedTasksOf(call).Daily;
    if (ServerGameTask* own = daily.Tasks.Find(task->id); own && call.Now < daily.FinishTime) ++own->Count;
}

void PayTask(StandInCall& call, const TaskGetRewardOperation::Request& request, BaseApiResponse& answer) {
    ServerGameTasks& daily = SavedTasksOf(call).Daily;
    const ServerGameTask* task = daily.Tasks.Find(request.Index);
    if (!task || task->Count < task->NeedCount) throw StandInRefusal("The task is not done");
    Pay(call, request, task->Reward, answer);
    daily.Tasks.Remove(request.Index);
}

void OpenChest(StandInCall& call, const TimeRewardGetChestOperation::Request& request,
               BaseApiResponse& answer) {
    const Chest* chest = std::ranges::find(Chests, request.ChestId, &Chest::id);
    if (chest == std::end(Chests)) throw StandInRefusal(ErrorCodes::NO_REWARD(request.ChestId));
    ServerTimeRewards& full = SavedTasksOf(call).ChestsFull;
    if (call.Now < full.GetTime(request.ChestId)) throw StandInRefusal(ErrorCodes::TIME_WRONG);
    full.SetTime(request.ChestId, call.Now + chest->seconds);
    answer.GetTimeRewards() = full;
    Pay(call, request, {chest->coins * PrizeItem::Coins}, answer);
}

/// Promises presents for an absence of 7 and of 30 days. A player at level 1 gets none, because a present
/// would open over the running level.
void PromisePresents(StandInCall& call, BaseApiResponse& answer) {
    using enum PrizeItem;
    if (call.Account.Level <= 1) return;
    answer.GetUser().ReturnReward = std::vector<ServerReturnReward>{
        {call.Now + 7 * Day, std::vector{200 * Coins, 1 * Lives15Minutes}},
        {call.Now + 30 * Day, std::vector{500 * Coins, 1 * Lives1Hour, 1 * LightBall}},
    };
}

const bool KNOWN[] = {
    StandInServer::OnInfo(PromisePresents),
    StandInServer::Answer<TaskGenerateOperation>(Generate),
    StandInServer::Answer<TaskGetRewardOperation>(PayTask),
    StandInServer::Answer<TimeRewardGetChestOperation>(OpenChest),
    StandInServer::OnJournal(Count),
};
} // namespace
