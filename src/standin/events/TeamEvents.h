#pragma once

#include <string>

struct SavedTeam;
struct ServerCommunity;
struct StandInCall;
class StandInServer;

/// The stand-in server's team chest, from Tuesday to Thursday, and its team battle, from Friday to Sunday.
class TeamEvents {
public:
    /// As this player is to see them. Also brings their membership up to date.
    static void Tell(StandInCall& call, ServerCommunity& record);
    /// Before a member, real or invented, leaves the team or is removed: what they have earned stays with it,
    /// and what is left for them to take they are given.
    static void PrepareLeaving(StandInServer& server, const SavedTeam& team, const std::string& uid);
};
