#pragma once

#include "events/teams/UserCommunityEvent.h"
#include "net/records/ServerCommunity.h"

/// The team's points pass a row of chests, each of which every member with points opens once; at the end the
/// three best take a prize as well. Chests are numbered from 1.
class UserCommunityEventTeamChest final : public UserCommunityEvent {
public:
    using ChestStatus = ServerCommunityEventTeamChestChestStatus;
    static constexpr const char* TYPE = "chest";

    int GroupScore = 0;
    std::vector<int> ChestsValues; ///< the team's score that each needs
    std::vector<std::vector<ItemCount>> ChestsRewards;

    // --- What the player may take ---
    OrderedMap<int, ChestStatus> GetUserChestsStatus() const;
    std::vector<ItemCount> RewardsOf(int chest) const;
    bool HaveChestsToOpen() const;
    std::optional<ItemCount> GetRewardForParticipant(const std::string& uid) const override;
    bool CanTakePlaceReward() const;
    /// The player has opened a chest of this run with another team, and stays out until the next.
    bool IsEventLocked() const;
    /// That would be so if they left the team now.
    bool NeedCommunityExitAttention() const;

    // --- Taking it. What fails is rejected, shows nothing, and can be tried again. ---
    Promise<> TakeChestReward(int chest);
    /// These three show what they have taken.
    Promise<> TakeAllChestRewards();
    Promise<> TakePlaceReward();
    /// Both of them, and then the end.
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
    /// The team with which this member has opened a chest of this run; "0" once they have left it.
    std::optional<std::string> LockedTo(const UserData& member) const;
    ChestStatus StatusOf(int chest) const;

    int groupScoreOnJoin = 0;
    OrderedMap<std::string, OrderedMap<int, bool>> ChestsInfo;
    OrderedMap<std::string, bool> PlaceRewardInfo;
};
