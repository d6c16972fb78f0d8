#pragma once

#include "engine/core/Counted.h"

#include <string>

class GlobalCommunity;
class UserData;

/// A member of a team, or somebody who has asked to become one. The rights are told here for the game's
/// buttons and for the stand-in server alike.
struct CommunityParticipant {
    /// A smaller number is a higher rank.
    enum class Roles { REMOVED = -1, NONE = 0, LEADER = 1, COLEADER = 2, ELDER = 3, PAWN = 4 };

    Ref<GlobalCommunity> Community;
    Keep<UserData> User;
    Roles Role = Roles::NONE;
    int HelpedCount = 0;

    bool CanKick(Roles checkRole) const { return CanEditCommunity() && Role < checkRole; }
    bool CanChangeRole() const { return Role == Roles::LEADER; }
    bool CanEditCommunity() const { return Role == Roles::LEADER || Role == Roles::COLEADER; }
    bool CanPinMessages() const { return Role == Roles::LEADER; }
    /// Those who ask to join.
    bool CanAnswerInvites() const { return CanEditCommunity() || Role == Roles::ELDER; }
    bool CanDeleteTask() const { return CanAnswerInvites(); }
    bool IsAwaitConfirm() const { return Role == Roles::NONE; }

    /// The level.
    int Score() const;
    std::string RoleName() const;
};
