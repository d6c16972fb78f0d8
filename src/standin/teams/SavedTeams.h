#pragma once

#include "net/operations/TeamOperations.h"
#include "social/teams/CommunityParticipant.h"

// The records in which the stand-in server saves teams and their members.

struct SavedMember {
    CommunityParticipant::Roles Role = CommunityParticipant::Roles::PAWN;
    std::int64_t Since = 0;
    int Helped = 0;
    std::string ToldLook; ///< the member's level, picture, frame and name, as last told to the team

    /// Tells what the member's role allows, as in `member.Rights().CanKick(role)`.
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
    OrderedMap<std::string, SavedMember> Members; ///< by uid, in the order in which they joined
    OrderedMap<std::string, std::int64_t> Applicants;
    std::vector<ServerChatMessage> Chat;
    OrderedMap<std::string, OrderedMap<int, ServerChatMessageRequest>> Requests;
    std::vector<ServerChatMessageNotification> Treats;
    OrderedMap<std::string, OrderedMap<std::string, ServerCommunityGiftData>> Gifts;

    std::vector<PlannedDeed> Plans;
    /// When invented players left, were removed or were refused. For a month, they don't come again by
    /// themselves.
    OrderedMap<std::string, std::int64_t> TurnedAway;

    ServerCommunityBySearch Summary() const;

    RECORD(SavedTeam);
};

struct SavedTeams {
    static constexpr const char* Key = "teams";

    std::vector<SavedTeam> All;
    int LastId = 0;

    RECORD(SavedTeams);
};

/// What the server saves of a real player as a member of teams. It stays when the player joins another team.
struct SavedMembership {
    static constexpr const char* Key = "membership";

    /// Data such as the player's invitations. StandInTeams::MembershipOf adds the id of the player's team.
    ServerUserCommunity Record;
    /// The player's last notices, such as "You were removed from the team". They are sent again at each
    /// start, because the device may have been off.
    std::vector<ServerChatMessageNotice> Notices;

    RECORD(SavedMembership);
};
