#pragma once

#include "net/records/ServerUser.h"

struct CommunityParticipantServerData {
    std::optional<int> Role, Request, RequestTTL, HelpCnt;

    RECORD(CommunityParticipantServerData);
};

struct ServerCommunityData {
    std::string Name;
    std::optional<std::string> Description;
    std::string Lang;
    std::optional<int> Type, Img, MinLevel, Count, Activity;
    MaybeMap<std::string, CommunityParticipantServerData> Participants;

    RECORD(ServerCommunityData);
    void AfterRead();
};

/// The values that all kinds of team events have.
struct ServerCommunityEventData {
    std::optional<int> EventId;
    std::string Type;
    std::optional<std::int64_t> StartTime, EndTime;
    std::optional<bool> IsEnded;
    std::optional<int> NeedLevel;

    bool Enabled() const;

    RECORD(ServerCommunityEventData);
};

enum class ServerCommunityEventTeamChestChestStatus {
    UnAvailable = 0,
    Available = 1,
    Taken = 2,
    TakenBeforeJoin = 3,
    NeedContribution = 4,
};

/// An event in which the members of a team fill a row of chests together. Chests are numbered from 1.
struct ServerCommunityEventTeamChestData : ServerCommunityEventData {
    MaybeList<int> ChestsValues; ///< the points that the team needs for each chest
    MaybeList<ItemCount> PositionRewards;
    MaybeList<std::vector<ItemCount>> ChestsRewards;
    MaybeMap<std::string, int> UsersScore;
    std::optional<int> GroupScore;
    /// The players' chests, by uid, then by the chest's number. True: the team has reached the chest; false:
    /// the player has taken the reward.
    MaybeMap<std::string, OrderedMap<int, bool>> ChestsInfo;
    MaybeMap<std::string, bool> PlaceRewardInfo;
    std::optional<int> GroupScoreOnJoin;

    bool IsMax() const;
    bool TakedTh(int index) const;
    void ProgressAdd(int difficultyMultiplier);
    /// Marks the chests that the team has reached after the player joined the event.
    void UpdateChests();

    RECORD(ServerCommunityEventTeamChestData);
};

struct ServerCommunityEventTeamBattleRoom {
    MaybeList<ItemCount> TeamPlaceReward;
    MaybeMap<int, int> CommunitiesScore;
    MaybeMap<int, ServerCommunityBySearch> Communities;

    RECORD(ServerCommunityEventTeamBattleRoom);
};

/// An event in which the team competes with other teams.
struct ServerCommunityEventTeamBattleData : ServerCommunityEventData {
    MaybeList<ItemCount> PositionRewards;
    MaybeMap<std::string, int> CurrentCommunityUsersScore;
    std::optional<int> CurrentCommunityScore;
    MaybeMap<std::string, bool> CommunityRewardTake, PositionRewardTake;
    Maybe<ServerSocketChannel> SocketChannel;
    Maybe<ServerCommunityEventTeamBattleRoom> Room;

    void ProgressAdd(int difficultyMultiplier, int communityId);

    RECORD(ServerCommunityEventTeamBattleData);
};

struct ServerCommunityEvents {
    Maybe<ServerCommunityEventTeamChestData> TeamChestData;
    Maybe<ServerCommunityEventTeamBattleData> TeamBattleData;

    RECORD(ServerCommunityEvents);
};

/// A team with its members, events and chat, or only what has changed in it.
struct ServerCommunity {
    std::optional<int> Id;
    Maybe<ServerCommunityData> Data;
    std::optional<int> Error;
    Maybe<ServerCommunityEvents> Events;
    /// Gifts from members who have bought a pass, by the pass's type, then the buyer's uid.
    MaybeMap<std::string, OrderedMap<std::string, ServerCommunityGiftData>> Gifts;
    std::string Lid;
    MaybeMap<std::string, ServerUser> ServerUsers;
    MaybeList<int> Order;
    Maybe<ServerSocketChannel> Channel;

    MaybeList<ServerChatMessage> Chat;
    Maybe<ServerChatMessage> NewMessage, PinnedMessage;
    Maybe<ServerChatMessageNotice> NewNotice;
    MaybeList<ServerChatMessageNotification> Notifications, NewNotifications;
    Maybe<ServerChatMessageNotification> UpdateNotification;
    MaybeList<ServerChatMessageInvite> Invites;
    /// Requests for items, by the member's uid, then the request's id.
    MaybeMap<std::string, OrderedMap<int, ServerChatMessageRequest>> Requests;

    RECORD(ServerCommunity);
};
