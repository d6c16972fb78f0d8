#pragma once

#include "net/operations/TeamOperations.h"
#include "social/teams/CommunityParticipant.h"

// What the stand-in server keeps of teams.

struct SavedMember {
    CommunityParticipant::Roles Role = CommunityParticipant::Roles::PAWN;
    std::int64_t Since = 0;
    int Helped = 0;
    std::string ToldLook; ///< of whom the others have last heard

    /// To be asked what this member may do.
    CommunityParticipant Rights() const { return {.Role = Role}; }

    RECORD(SavedMember);
};

/// Something that an invented player is about to do.
struct PlannedDeed {
    enum class What { Whim, Greet, Reply, Thank, Help, Admit, Come, FollowInvitation, Cheer, Wish, Promote };

    std::int64_t Time = 0;
    What Deed = What::Whim;
    std::string Actor, About;
    int RequestId = 0;

    RECORD(PlannedDeed);
};

struct SavedTeam : CommunitySettings {
    int Id = 0;
    OrderedMap<std::string, SavedMember> Members; ///< by uid, as they came
    OrderedMap<std::string, std::int64_t> Applicants;
    std::vector<ServerChatMessage> Chat;
    OrderedMap<std::string, OrderedMap<int, ServerChatMessageRequest>> Requests;
    std::vector<ServerChatMessageNotification> Treats;
    OrderedMap<std::string, OrderedMap<std::string, ServerCommunityGiftData>> Gifts;

    std::vector<PlannedDeed> Plans;
    OrderedMap<std::string, std::int64_t> TurnedAway; ///< invented players who don't come by themselves soon

    ServerCommunityBySearch Summary() const;

    RECORD(SavedTeam);
};

struct SavedTeams {
    static constexpr const char* Key = "teams";

    std::vector<SavedTeam> All;
    int LastId = 0;

    RECORD(SavedTeams);
};

/// Of a real player; it outlasts their teams.
struct SavedMembership {
    static constexpr const char* Key = "membership";

    /// All but the team, the time of entering and the channel: waits, invitations, events joined.
    ServerUserCommunity Record;
    /// The last ones. The device may have been off, so it is told at each start, and knows what was read.
    std::vector<ServerChatMessageNotice> Notices;

    RECORD(SavedMembership);
};
