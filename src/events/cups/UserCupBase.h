#pragma once

#include "core/UpCall.h"
#include "events/EventRewards.h"
#include "events/UserRoomEvent.h"

/// A cup: won levels bring points, hard ones more than others. When the time is up, the best players win a
/// prize.
class UserCupBase : public UserRoomEvent {
public:
    /// The prize for this rank, from cups.json if the server has sent no prizes. Empty if the rank wins
    /// nothing.
    std::vector<ItemCount> RewardFor(int place) const;
    std::vector<ItemCount> CurrentReward() const { return RewardFor(Room.Place()); }

    /// Takes the values of a record. A record whose room number is missing or not positive ends the cup.
    void Update(const ServerEventData& record) override;
    void UpdateByEvent(const UserEvent* previous) override;
    /// Joins the cup, and then opens the window of the next level. Resolved even if that fails.
    Promise<> StartEvent() override;
    /// Fetches the cup's prize, and shows it. Does nothing while the cup runs, or if the player hasn't joined
    /// it. See EventRewards::Fetch.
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
    /// Lets the points of a won level fly into the cup's icon.
    Promise<> ShowDrop(int levelDifficultyMultiplier);

    static inline ScreenCall<void(UserRoyalCup*, const LogParams&)> ShowWindow;
};
