#pragma once

#include "engine/core/Counted.h"

#include <string>

class GlobalCommunity;
class UserData;

/// A member of a team, or a player who asks to join it. The game's buttons and the stand-in server both
/// decide by the functions below what a member may do.
struct CommunityParticipant {
    /// The ranks of members, from 1 for the leader. NONE is for players who ask to join, REMOVED for those
    /// who were thrown out.
    enum class Roles { REMOVED = -1, NONE = 0, LEADER = 1, COLEADER = 2, ELDER = 3, PAWN = 4 };

    Ref<GlobalCommunity> Community;
    Keep<UserData> User;
    Roles Role = Roles::NONE;
    int HelpedCount = 0;

    bool CanKick(Roles checkRole) const { return CanEditCommunity() && Role < checkRole; }
    bool CanChangeRole() const { return Role == Roles::LEADER; }
    bool CanEditCommunity() const { return Role == Roles::LEADER || Role == Roles::COLEADER; }
    bool CanPinMessages() const { return Role == Roles::LEADER; }
    /// True if this member may accept and decline players who ask to join.
    bool CanAnswerInvites() const { return CanEditCommunity() || Role == Roles::ELDER; }
    bool CanDeleteTask() const { return CanAnswerInvites(); }
    bool IsAwaitConfirm() const { return Role == Roles::NONE; }

    /// The number of the player's level.
    int Score() const;
    std::string RoleName() const;
};
