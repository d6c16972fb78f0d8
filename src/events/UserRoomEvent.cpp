/*
 * Ends a room event together with its room, and shows the gift for joining.
 */
#include "events/UserRoomEvent.h"

#include "events/EventRewards.h"
#include "profile/RewardScreens.h"

void UserRoomEvent::Free() {
    // Set first, so that NeedShowIcon is already false while the room is released.
    _isDropped = true;
    Room.Dispose();
    UserEventScheduled::Free();
}

Promise<> UserRoomEvent::ShowStartReward(const BaseApiResponse& answer) {
    const std::vector<ItemCount> items = EventRewards::OfStart(answer);
    if (items.empty()) return Promise<>::Resolved();
    SetStartReward(std::nullopt);
    return RewardScreens::ShowYouGot(items, OtherWindows::Minimize);
}
