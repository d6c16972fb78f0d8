#pragma once

#include <string>

struct SavedTeam;
struct ServerCommunity;
struct StandInCall;
class StandInServer;

/// The stand-in server's team chest, from Monday to Thursday, and its team battle, from Thursday to Sunday.
class TeamEvents {
public:
    /// Writes the team events that this player is to see into the record. Also notes in the player's
    /// membership which of them the player has joined.
    static void Tell(StandInCall& call, ServerCommunity& record);
    /// Must be called before a member leaves the team or is removed. The member's points stay with the team.
    /// A real player is given the chests and prizes that they can still take.
    static void PrepareLeaving(StandInServer& server, const SavedTeam& team, const std::string& uid);
};
