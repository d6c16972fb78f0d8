#pragma once

#include "core/UpCall.h"
#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A cup: each won level adds its multiplier to the player's points, and when the time is up the server pays
/// the place.
class UserCupBase : public UserRoomEvent {
public:
    /// The server's, or else the configuration's; empty for a place that wins nothing.
    std::vector<ItemCount> RewardFor(int place) const;
    std::vector<ItemCount> CurrentReward() const { return RewardFor(Room.Place()); }

    /// A record without a room's id ends it too.
    void Update(const ServerEventData& record) override;
    void UpdateByEvent(const UserEvent* previous) override;
    /// Joins, and leads on to the next level. Resolved also when that fails.
    Promise<> StartEvent() override;
    /// Fetches the prize and presents it; nothing while the cup runs. See EventRewards::Fetch.
    Promise<> End(bool isAwaited = true);

private:
    Promise<EventPrize> AskForEnd();
    Promise<> Join();
};

class UserRoyalCup final : public UserCupBase {
public:
    std::string Type() const override { return "king"; }
    std::string IconTemplateName() const override { return "Events/RoyalCupIcon"; }
    bool NeedWindowShowOnEnd() const override { return true; }

    void OnIconClick(const LogParams& addLogParams) override;
    void ShowMainWindow(const LogParams& addLogParams) override { ShowWindow(this, addLogParams); }
    /// The points of a level fly into its icon.
    Promise<> ShowDrop(int levelDifficultyMultiplier);

    static inline ScreenCall<void(UserRoyalCup*, const LogParams&)> ShowWindow;
};
