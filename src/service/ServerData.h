#pragma once

#include "engine/core/Event.h"
#include "net/records/BaseApiResponse.h"

/// Carries out what an answer says to this player in particular, such as gifts, new offers, or a profile that
/// replaces the saved one.
class ServerData : public Counted {
public:
    /// Applies what the answer says to this player. `byServer` is false if the device has made the answer.
    /// With `isSync`, a profile in the answer is taken over without a reload.
    void Update(const OrderedMap<std::string, ServerServer>& serverData, bool byServer, bool isSync);

    /// Returns the name, picture and on/off settings that the player has changed on this device, and that the
    /// server doesn't know yet.
    static Json::Map UnheardLook();

    /// Raised after the running game has taken over a profile from the server without a reload.
    Event<> ProfileUpdated;

private:
    Promise<> TakeProfile(Maybe<ServerUser> profile, Maybe<ServerGlobalData> global, bool isSync);
    static void TakeLook(const Json::Map& look);
    bool IsReplaced() const;
    static void ClearAndApply(const ServerItems& formerItems);
    static void SendGameLogs();
    static void UpdateOffers(const OrderedMap<int, Json>& offers);
};
