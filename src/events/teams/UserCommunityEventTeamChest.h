#pragma once

#include "events/teams/UserCommunityEvent.h"
#include "net/records/ServerCommunity.h"

/// An event in which a team's points open a row of chests. Members with points can take the content of the
/// chests that open after they have joined the event. At the end, the three best members also get a prize.
/// Chests are numbered from 1.
class UserCommunityEventTeamChest final : public UserCommunityEvent {
public:
    using ChestStatus = ServerCommunityEventTeamChestChestStatus;
    static constexpr const char* TYPE = "chest";

    int GroupScore = 0;
    std::vector<int> ChestsValues; ///< the team's points that each chest needs
    std::vector<std::vector<ItemCount>> ChestsRewards;

    // --- What the player can take ---
    OrderedMap<int, ChestStatus> GetUserChestsStatus() const;
    std::vector<ItemCount> RewardsOf(int chest) const;
    bool HaveChestsToOpen() const;
    std::optional<ItemCount> GetRewardForParticipant(const std::string& uid) const override;
    bool CanTakePlaceReward() const;
    /// True if the player has left a team after opening one of its chests in this run. Then the player can't
    /// take part until the next run.
    bool IsEventLocked() const;
    /// True if leaving the team now would exclude the player from this run of the event.
    bool NeedCommunityExitAttention() const;

    // --- Taking rewards ---
    Promise<> TakeChestReward(int chest);
    /// Functions that take rewards, and show them to the player.
    Promise<> TakeAllChestRewards();
    Promise<> TakePlaceReward();
    /// Takes all rewards that are due to the player, and then ends the event.
    Promise<> GetEventEndRewards();

    Promise<> StartEvent() override;
    Promise<> EndEvent() override;

    std::string Type() const override { return TYPE; }
    bool IsInited() const override;
    bool AwaitsPlay() const override { return !IsEventLocked() && UserCommunityEvent::AwaitsPlay(); }
    std::string StartDesc() const override;
    int LevelNeed() const override { return ScheduledLevel().value_or(UserEvent::LevelNeed()); }
    bool IsNeedShowDrop() const override;
    std::string IconTemplateName() const override { return "Events/TeamChestIcon"; }
    bool NeedShowIcon() const override;
    bool NeedShowAlarm() const override;
    void OnIconClick(const LogParams& addLogParams) override;
    FrameColor EnterWindowColor() const override { return FrameColor::Pink; }
    bool NeedWindowShow() const override { return UserEvent::NeedWindowShow() && !IsEventLocked(); }
    void ShowMainWindow(const LogParams&) override { ShowWindow(); }
    static inline ScreenCall<void()> ShowWindow;

private:
    void BeginRun() override;
    void CopyFrom(const UserCommunityEvent& other) override;
    void Read(const ServerCommunityEventData& record) override;
    bool HasJoined(const UserData& member) const override;
    bool CheckEventLock(const UserData& member) const override { return LockedTo(member) == "0"; }
    /// Reads the team's number from the member's `UserCommunity::EventLockChest`, a text of the form
    /// "run:team". Nothing unless the text begins with `EventId`.
    std::optional<std::string> LockedTo(const UserData& member) const;
    ChestStatus StatusOf(int chest) const;

    int groupScoreOnJoin = 0;
    OrderedMap<std::string, OrderedMap<int, bool>> ChestsInfo;
    OrderedMap<std::string, bool> PlaceRewardInfo;
};
