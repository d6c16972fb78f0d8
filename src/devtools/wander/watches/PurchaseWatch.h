#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"
#include "net/records/ServerItems.h"

#include <map>
#include <set>

class IServiceProvider;
class Operation;
struct BaseResponse;

/// Checks that the player gets each purchase exactly once, in the saved game with which they go on. That must
/// also hold on another device, after a new installation and under another account. A purchase may be lost
/// only together with a saved game
/// - whose account the player has deleted,
/// - that the player has refused to restore,
/// - that belongs to a deleted installation, if the server doesn't offer it to the new one.
///
/// The watch compares each payment with what the profile has really gained, and notes in the saved game
/// itself which goods have come. If that saved game is lost with a disk, or replaced by another device's, the
/// goods are due again.
class PurchaseWatch : public Watch {
public:
    explicit PurchaseWatch(Walk& walk);

    void AfterStep() override;
    void AtRest() override;
    void AtEnd() override;

private:
    struct Charge {
        std::string product, transaction;
        Json context;             ///< the goods that the player has bought, as the device has stored them
        std::string owner;        ///< uid of the account whose saved game has the goods, or is to get them
        std::string install;      ///< id of the installation that has the goods, or is to get them
        int season = 0;           ///< season of the Café Pass in which the goods came
        bool hasCome = false;     ///< true if the owner's saved game has got all goods
        bool isLeftThere = false; ///< true if no other installation can give the goods
        bool isToldNow = true;    ///< true if the payment was reported since the game's last start
        bool isClosed = false;    ///< true if the payment was finished since the game's last start
        /// The load in which the server has said that the payment is another player's.
        Ref<IServiceProvider> refusedTo;
        bool isForgone = false; ///< true if the player has given up the saved game with the goods
    };

    static bool IsOpen(const Charge& charge);
    Charge* Find(const std::string& transaction);
    Charge* LastCreditedFor(const std::string& product);

    void OnCharged(const std::string& product, const std::string& transaction);
    void OnLogLine(const LogLine& line);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void CountIfGained(Charge& charge, const std::vector<ItemCount>& goods, const char* parcel);
    void CloseBooks(Charge& charge);
    /// Called when the player deletes the account. From then on, the watch doesn't expect purchases that only
    /// this account's saved game has.
    void ForgoAccount();
    /// Called when the player refuses to restore an earlier saved game. Its purchases needn't come any more.
    void ForgoEarlierGame();
    bool IsInAnotherGame(const Charge& charge) const;
    bool IsBroughtAlong(const Charge& charge) const;
    void OnRefused();
    void Fail(const Charge& charge, const std::string& fault);

    std::vector<Charge> _charges;         ///< all payments in this run
    std::map<std::string, Json> _started; ///< the purchase that the player has begun last, by product
    /// The purchase that the device has stored last, by product. Unlike `_started`, this includes purchases
    /// that the device has only restored.
    std::map<std::string, Json> _announced;
    Json _pressed; ///< number of the pack that the player is about to buy; null once the purchase is stored
    std::set<std::string> _ended; ///< products whose last purchase was given up or is complete
    ServerItems _before;          ///< the player's items before the operation that is being answered
    std::string _account;         ///< uid of the present account
    std::set<std::string> _wiped; ///< uids of accounts whose installation was replaced by a new one
    /// True if the device has received the server's saved game, which the player may refuse.
    bool _hasHeardOfOtherGame = false;
    /// The service provider of the present load, because each load makes a new one.
    Ref<IServiceProvider> _gateway;
    /// The times at which the device has connected, and at which it was decided which saved game goes on, as
    /// given by `Walk::Seconds`. Nothing while that isn't so.
    std::optional<double> _connectedSince, _settledSince;
};
