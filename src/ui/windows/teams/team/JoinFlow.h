#pragma once

#include "social/teams/GlobalCommunity.h"

/// Lets the player join a team, or ask it to accept them. Tells the player why a team can't be joined, and
/// asks before the player leaves their present team.
class JoinFlow {
public:
    enum class Outcome { Stayed, Asked, Joined };

    /// Joins the team, or asks it to accept the player. Rejected if a request to the server fails.
    static Promise<Outcome> TryJoinToCommunity(Keep<GlobalCommunity> community);
    /// Does the same as TryJoinToCommunity(), and then opens the window about the team if the player has
    /// joined it.
    static Promise<Outcome> JoinAndShow(Keep<GlobalCommunity> community);

private:
    /// True if the player can neither join this team nor send it a request.
    static bool Refuses(const GlobalCommunity& community);
};
