/*
 * Runs rounds of a group event on the device. Start turns the active schedule entry into a round,
 * stores it in the profile and sends the same data back. End later takes that stored round, judges
 * it by its score, and either pays the player a share of the reward or sets when the next round
 * may begin. The stored round is the only link between the two, so End does nothing unless its id
 * matches the request.
 */
#include "config/items/ItemCountExtension.h"
#include "config/items/Items.h"
#include "config/items/StaticProfileItem.h"
#include "foundation/UtilsCollections.h"
#include "net/operations/EventOperations.h"
#include "service/local/LocalHandler.h"

// Handlers for the event "hot kitchen". It is played on the device alone: the other players are invented.

namespace {
constexpr const char* RivalName = "Robin";

int DrawOne(const std::vector<Keep<StaticProfileItem>>& items) {
    const Keep<StaticProfileItem> drawn = UtilsCollections::RandomElementByWeight(
        items, [](const Keep<StaticProfileItem>& item) { return item->RandomGenerationWeight; });
    return drawn ? drawn->Id : 0;
}

ServerUserRatingData MakePlayers(BaseApiResponse& profile, int count) {
    const auto avatars = Game::Static->Items->GetAvatars(false);
    const auto frames = Game::Static->Items->GetAvatarFrames(false);
    ServerUserRatingData players;
    // Starts at 1 because the real player takes one place. A count of 4 gives the uids "-1", "-2"
    // and "-3", and a count of 1 gives no rivals.
    for (int i = 1; i < count; ++i) {
        const std::string uid = std::to_string(-i);
        players.Data[uid].Info = ServerUserInfo{.Uid = uid,
                                                .AvatarId = DrawOne(avatars),
                                                .AvatarFrameId = DrawOne(frames),
                                                .FirstName = RivalName};
    }
    profile.GetInfo().Uid = CurrentUid();
    players.Data[CurrentUid()].Info = profile.GetInfo();
    return players;
}

ServerFireEventData NewRound(BaseApiResponse& profile, const ServerHungerScheduleItem& entry) {
    ServerFireEventData fire;
    fire.Id = entry.Id;
    fire.Room = EventRoomData{.ScheduleId = entry.Id, .TimeStart = entry.TimeStart, .TimeEnd = entry.TimeEnd};
    fire.Users = MakePlayers(profile, entry.PlayersCount.value_or(2));
    fire.Reward = ItemCountExtension::Clone(entry.Reward);
    fire.InitialPlayersCount = fire.PlayersCount = entry.PlayersCount;
    fire.Pause = entry.Pause;
    fire.NeedScore = entry.NeedScore;
    fire.CurrentScore = 0;
    fire.IsLose = false;
    fire.NextRoundAfterLoseTime = 0;
    fire.SavedNeedLevel = entry.LevelNeed;
    // Holds only if the settings give no RoundTime, which replaces it below.
    fire.EndRoundTime = entry.TimeEnd;
    if (const ServerHungerScheduleSettings* settings = entry.Settings.Get()) {
        fire.MinReward = settings->MinReward;
        fire.MaxReward = settings->MaxReward;
        fire.ReturnProcent = settings->ReturnProcent;
        fire.RandomStep = settings->RandomStep;
        if (settings->RoundTime) fire.EndRoundTime = GameTime::Now() + *settings->RoundTime;
    }
    return fire;
}

void Start(LocalCall& call, const EventRequest& request) {
    ServerHunger& hunger = call.profile.GetHunger();
    ServerFireEventData& answer = call.response.GetHunger().Fire.Make();
    const ServerHungerScheduleItem* entry = hunger.GetActiveByType(request.Type);
    if (!entry) {
        // An id of -1 stands for "no active entry of this type". A round stored earlier stays as
        // it was.
        answer.Id = answer.Room.Make().ScheduleId = -1;
        return;
    }
    // Replaces the earlier round whole, including its EndFlag, so that the new round can be ended
    // in its turn.
    hunger.Fire = answer = NewRound(call.profile, *entry);
    if (entry->StartReward) call.DropItems({{*entry->StartReward}});
}

// Closes the room by changing the sign of its schedule id: 7 becomes -7, and a missing id becomes
// -1. A second call would turn -7 back into 7, which the EndFlag check in End prevents.
void CloseRoom(ServerFireEventData& fire) {
    if (fire.Room) fire.Room->ScheduleId = -fire.Room->ScheduleId.value_or(1);
}

void PayShare(LocalCall& call, const ServerFireEventData& fire) {
    if (!fire.Reward) return;
    const int winners = std::max(fire.PlayersCount.value_or(1), 1);
    std::vector<ItemCount> share = ItemCountExtension::Clone(fire.Reward);
    // Rounds up, so the shares may add up to more than the reward: 100 among 3 winners gives (100
    // + 2) / 3 = 34 each. A share is at least 1.
    for (ItemCount& entry : share) entry.Count = std::max((entry.Count + winners - 1) / winners, 1);
    call.DropItems(share);
}

/// Lets the player join the next round after a pause. If the event ends before that, closes it.
void AllowNextRound(ServerFireEventData& fire) {
    const std::int64_t next = GameTime::Now() + fire.Pause.value_or(0);
    // With a pause of 60 at time 1000, an event that ends at 1061 allows another round, and one
    // that ends at 1060 is closed.
    if (fire.Room && next < fire.Room->TimeEnd.value_or(0)) {
        fire.NextRoundAfterLoseTime = next;
        fire.Room->ScheduleId = 0;
    } else {
        CloseRoom(fire);
        fire.Closed = true;
    }
}

void End(LocalCall& call, const EventRequest& request, HungerEndOperation::Response& response) {
    ServerFireEventData* fire = call.profile.GetHunger().Fire.Get();
    // A repeated request stops here at EndFlag, so the reward is paid once per round.
    if (!fire || fire->Id != request.Id || !fire->NeedScore || fire->EndFlag.value_or(false)) return;
    if (!fire->IsLose.value_or(false) && fire->CurrentScore >= fire->NeedScore) {
        CloseRoom(*fire);
        PayShare(call, *fire);
    } else {
        fire->IsLose = true; // a player whose time has run out counts as one who has lost
        AllowNextRound(*fire);
        response.LoseClose = true;
    }
    fire->EndFlag = true;
    fire->EndRoundTime = 0;
    response.GetHunger().Fire = *fire;
}

const bool KNOWN = LocalHandler::Know({
    Handle<HungerStartOperation, Start>(),
    Handle<HungerEndOperation, End>(),
});
} // namespace
