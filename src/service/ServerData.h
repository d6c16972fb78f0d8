#pragma once

#include "engine/core/Event.h"
#include "net/records/BaseApiResponse.h"

/// Obeys what the server says to this player beside an answer: gifts, a profile that replaces the saved one,
/// requests for the log, new offers, what was paid on a hosting page.
class ServerData : public Counted {
public:
    /// `byServer` is false for answers of the device. With `isSync` a profile is the player's own progress,
    /// and the game goes on with it; any other profile loads the game anew.
    void Update(const OrderedMap<std::string, ServerServer>& serverData, bool byServer, bool isSync);

    /// What the player has changed here of their name, picture and switches, and the server hasn't heard yet.
    /// That stays when the device takes the server's game.
    static Json::Map UnheardLook();

    /// After a profile of the player's own progress was applied.
    Event<> ProfileUpdated;

private:
    Promise<> TakeProfile(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global, bool isSync);
    static void TakeLook(const Json::Map& look);
    bool IsReplaced() const;
    static void ClearAndApply(const ServerItems& formerItems);
    static void SendGameLogs();
    static void UpdateOffers(const OrderedMap<int, Json>& offers);
};
