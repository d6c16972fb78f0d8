#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>

/// An action that the game asks of the social platform: see SocialNetwork::Request. The platform's adapter
/// rejects those that the platform can't do.
struct ISocialAction {
    virtual ~ISocialAction() = default;
};

/// What a hosting page is to sell. The answer says only that its dialog is over: the goods come by the
/// server.
struct SocialSale : ISocialAction {
    std::string Pname, Pdesc;
    std::string Pid; ///< the position in the bank
    float Amt;       ///< in the network's own currency
    std::optional<std::string> Xbank;
    Json OtherParams;

    SocialSale(std::string pname, std::string pdesc, std::string pid, float amt, Json otherParams = {})
        : Pname(std::move(pname))
        , Pdesc(std::move(pdesc))
        , Pid(std::move(pid))
        , Amt(amt)
        , OtherParams(std::move(otherParams)) {}
};
struct Payment : SocialSale {
    using SocialSale::SocialSale;
};
struct SocialSubscription : SocialSale {
    using SocialSale::SocialSale;
};

/// A message to friends.
struct SocialRequest : ISocialAction {
    std::string Message;
    std::string Uid;        ///< several are separated by commas
    std::string RequestKey; ///< comes back to the game with the request
    std::string Url;        ///< of a picture
    std::string Title;

    SocialRequest(std::string message, std::string uid, std::string requestKey = "", std::string url = "",
                  std::string title = "")
        : Message(std::move(message))
        , Uid(std::move(uid))
        , RequestKey(std::move(requestKey))
        , Url(std::move(url))
        , Title(std::move(title)) {}
};

/// A story for the player's wall.
struct FBViralGraph : ISocialAction {
    std::string Action, Obj;
    int Id;
    Json ExtraParams;
    std::string Mess;

    FBViralGraph(std::string action, std::string obj, int id, Json extraParams, std::string message)
        : Action(std::move(action))
        , Obj(std::move(obj))
        , Id(id)
        , ExtraParams(std::move(extraParams))
        , Mess(std::move(message)) {}
};

/// Answered by a flag: there is an advert, or it was watched to its end.
struct Advertising : ISocialAction {
    static constexpr const char *PREPARE = "prepareMidroll", *SHOW = "showMidroll";

    std::string State;
    Json OtherParams;

    explicit Advertising(std::string state, Json otherParams = {})
        : State(std::move(state))
        , OtherParams(std::move(otherParams)) {}
};

struct AdvertisingPreroll : ISocialAction {
    Json OtherParams;
};

struct ReloadPage : ISocialAction {};

/// A payment at a hosting page that the game's server has heard of.
struct TransactionQueueData {
    int PositionId = 0;
    std::string Signature;
};
