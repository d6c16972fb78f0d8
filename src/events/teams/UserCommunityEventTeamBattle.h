#pragma once

#include "events/EventRewards.h"
#include "events/teams/UserCommunityEvent.h"
#include "net/records/ServerCommunity.h"

/// An event in which the player's team competes with a room of other teams. There are two rewards at the end:
/// one for the team's place in the room, and one for the player's place in the team.
class UserCommunityEventTeamBattle final : public UserCommunityEvent {
public:
    static constexpr const char* TYPE = "battle";

    struct RankedTeam {
        int Score = 0;
        ServerCommunityBySearch Team;
    };
    /// The room's teams, the best first. Of two teams with equal points, the one that the server lists later
    /// is ahead.
    std::vector<RankedTeam> ScoreCommunitiesSorted;
    int CurrentCommunityScore = 0;

    /// The team's place in the room; 0 for a team that isn't ranked.
    int GetPlaceForCommunity(int communityId) const;
    /// The reward for a team's place. With `participantStatusPlayOnly`, nothing if the current player has no
    /// points.
    std::optional<ItemCount> GetRewardForCommunity(int communityId, bool participantStatusPlayOnly) const;

    // --- The current player's team and rewards ---
    int TeamPlace() const;
    std::optional<ItemCount> TeamReward() const;
    bool IsCommunityRewardTaken() const { return CommunityRewardTake.Get(CurrentUid()); }
    bool IsParticipantRewardTaken() const { return ParticipantRewardTake.Get(CurrentUid()); }
    bool IsTeamRewardDue() const { return TeamReward() && !IsCommunityRewardTaken(); }
    bool IsOwnRewardDue() const {
        return GetRewardForParticipant(CurrentUid()) && !IsParticipantRewardTaken();
    }
    bool HaveAnyRewardToTake() const { return IsTeamRewardDue() || IsOwnRewardDue(); }

    /// Functions that fetch a reward, and return what the player has got. Empty if no reward was due;
    /// rejected if the request fails.
    Promise<std::vector<ItemCount>> TakeCommReward() { return Take(true); }
    Promise<std::vector<ItemCount>> TakePartyReward() { return Take(false); }
    Promise<> EndEvent() override;

    std::string Type() const override { return TYPE; }
    bool IsInited() const override;
    int LevelNeed() const override { return ScheduledLevel().value_or(0); }
    std::string IconTemplateName() const override { return "Events/TeamBattleHUDIcon"; }
    bool NeedShowIcon() const override { return (IsAvailable() || IsInited()) && HaveLevel() && !IsEnded(); }
    bool NeedShowAlarm() const override;
    void OnIconClick(const LogParams& addLogParams) override;
    bool NeedWindowShowOnEnd() const override { return true; }
    void ShowMainWindow(const LogParams&) override { ShowWindow(); }
    static inline ScreenCall<void()> ShowWindow;

private:
    std::optional<ItemCount> DueReward(bool ofTeam) const;
    Promise<std::vector<ItemCount>> Take(bool ofTeam);
    Promise<EventPrize> AskFor(bool ofTeam);
    void BeginRun() override;
    void CopyFrom(const UserCommunityEvent& other) override;
    void Read(const ServerCommunityEventData& record) override;
    bool HasJoined(const UserData& member) const override;
    void UpdateScoreCommunities(const OrderedMap<int, int>& scores);
    void Listen(Maybe<ServerSocketChannel> channel);

    OrderedMap<int, ServerCommunityBySearch> Communities;
    std::vector<ItemCount> TeamPlaceRewards;
    OrderedMap<std::string, bool> CommunityRewardTake, ParticipantRewardTake;
    Maybe<ServerSocketChannel> _socketChannel;
};
