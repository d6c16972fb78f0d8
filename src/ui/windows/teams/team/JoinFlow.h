#pragma once

#include "social/teams/GlobalCommunity.h"

/// Lets the player join a team, for every button that offers this. It tells the player why a team can't be
/// joined, and asks before the present team is left. Then the player joins the team, or asks to be accepted.
class JoinFlow {
public:
    enum class Outcome { Stayed, Asked, Joined };

    /// Joins the team, or asks it to accept the player. Rejected if a request to the server fails. After
    /// `Outcome::Asked`, `community` contains the player's request.
    static Promise<Outcome> TryJoinToCommunity(Keep<GlobalCommunity> community);
    /// Does the same as TryJoinToCommunity(). If the player has joined the team, the window about the team
    /// opens.
    static Promise<Outcome> JoinAndShow(Keep<GlobalCommunity> community);

private:
    /// True if the player can't join this team. A window then tells the player why, unless the team's type is
    /// unknown.
    static bool Refuses(const GlobalCommunity& community);
};
