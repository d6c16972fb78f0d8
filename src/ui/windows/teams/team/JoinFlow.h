#pragma once

#include "social/teams/GlobalCommunity.h"

/// The one way into a team, from whichever button: the refusals, the question about leaving the present team,
/// and then entering or asking to be let in.
class JoinFlow {
public:
    enum class Outcome { Stayed, Asked, Joined };

    /// Rejected when a request fails. After Asked the team's record has the request.
    static Promise<Outcome> TryJoinToCommunity(Keep<GlobalCommunity> community);
    /// The same, and the team's window opens for its new member.
    static Promise<Outcome> JoinAndShow(Keep<GlobalCommunity> community);

private:
    /// Tells the player why not.
    static bool Refuses(const GlobalCommunity& community);
};
