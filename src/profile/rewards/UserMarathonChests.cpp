/*
 * Stores the server's record of the daily chests, and decides whether their window opens.
 */
#include "profile/rewards/UserMarathonChests.h"

#include "core/Screens.h"
#include "net/operations/TaskOperations.h"
#include "profile/SendAndApply.h"
#include "profile/UserData.h"

void UserMarathonChests::Update(const ServerMarathon* record) {
    if (!record) return;
    // A record without `UserReward` means that there is nothing to take, so the old reward must
    // go. A missing `AdType` or `Multiplier`, in contrast, keeps the earlier value.
    UserReward.reset();
    if (record->UserReward) UserReward = record->UserReward;
    OtherRewards = record->OtherRewards;
    if (record->AdType) AdType = static_cast<UserAdType>(*record->AdType);
    Multiplier = record->Multiplier.value_or(Multiplier);
}

Promise<> UserMarathonChests::GetReward() {
    return SendAndApply(MarathonGetRewardOperation()).WithoutValue();
}

Promise<> UserMarathonChests::Check() const {
    // Without a user the player counts as new, so no window opens.
    const bool isNew = !Game::User || Game::User->WasRegisterFromServer || Game::User->Level() == 1;
    return HaveTodayReward() && !isNew && !Screens::IsAnyTutorActive() ? ShowWindow() : Promise<>::Resolved();
}
