#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>

/// Something that the game asks a social network to do, such as a payment (see `SocialNetwork::Request`). The
/// adapter rejects actions that its network can't do.
struct ISocialAction {
    virtual ~ISocialAction() = default;
};

/// Something that the web page of a social network sells. The answer is false if the player has left the
/// page's dialog without paying. The player gets the goods when the server reports the payment.
struct SocialSale : ISocialAction {
    std::string Pname, Pdesc;
    std::string Pid; ///< the bank position that is sold, a row of `bank.json`
    double Amt;      ///< the price on the network's page
    std::optional<std::string> Xbank;
    Json OtherParams;

    SocialSale(std::string pname, std::string pdesc, std::string pid, double amt, Json otherParams = {})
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

/// A message from the player to friends in the social network.
struct SocialRequest : ISocialAction {
    std::string Message;
    std::string Uid;        ///< the ids of the friends, separated by commas
    std::string RequestKey; ///< a value that is sent along with the message
    std::string Url;        ///< the address of a picture for the message
    std::string Title;

    SocialRequest(std::string message, std::string uid, std::string requestKey = "", std::string url = "",
                  std::string title = "")
        : Message(std::move(message))
        , Uid(std::move(uid))
        , RequestKey(std::move(requestKey))
        , Url(std::move(url))
        , Title(std::move(title)) {}
};

/// A post about the game for the player's wall in the social network.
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

/// Asks for an advert (`PREPARE`), or shows it (`SHOW`). The answer is true if that succeeds.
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

/// A payment in a social network, which the network has reported to the game's server.
struct TransactionQueueData {
    int PositionId = 0;
    std::string Signature;
};
