#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"
#include "net/records/ServerItems.h"

#include <map>
#include <set>

class IServiceProvider;
class Operation;
struct BaseResponse;

/// Checks that the player gets each purchase, and none twice, also on another device, after a new
/// installation and under another account. A purchase may be lost together with a saved game that the player
/// has given up, for example by deleting the account.
///
/// The watch compares each payment with what the profile has really gained. It notes in the saved game itself
/// which goods have come, because another saved game may lack them.
class PurchaseWatch : public Watch {
public:
    explicit PurchaseWatch(Walk& walk);

    void AfterStep() override;
    void AtRest() override;
    void AtEnd() override;

private:
    struct Charge {
        std::string product, transaction;
        Json context;             ///< what was bought: a saved `MetaPayment`
        std::string owner;        ///< uid of the account whose saved game has the goods, or is to get them
        std::string install;      ///< id of the installation that got the goods, or is to get them
        int season = 0;           ///< season of the Café Pass in which the goods came
        bool hasCome = false;     ///< true if the owner's saved game has got all goods
        bool isLeftThere = false; ///< true if only the installation `install` can still deliver the goods
        bool isToldNow = true;    ///< true if the payment was reported since the game's last start
        bool isClosed = false;    ///< true if the finished payment was checked since the game's last start
        /// The `Game::ServiceProvider` that was last told that this payment is another player's.
        Ref<IServiceProvider> refusedTo;
        bool isForgone = false; ///< true if the goods needn't come any more
    };

    static bool IsOpen(const Charge& charge);
    Charge* Find(const std::string& transaction);
    Charge* LastCreditedFor(const std::string& product);

    void OnCharged(const std::string& product, const std::string& transaction);
    void OnLogLine(const LogLine& line);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void CountIfGained(Charge& charge, const std::vector<ItemCount>& goods, const char* parcel);
    void CloseBooks(Charge& charge);
    /// Called when the game removes a deleted account from the device. Purchases that no other saved game has
    /// are then no longer expected.
    void ForgoAccount();
    /// Called when the game doesn't restore the earlier saved game that the server has offered. The purchases
    /// in that saved game are then no longer expected.
    void ForgoEarlierGame();
    bool IsInAnotherGame(const Charge& charge) const;
    bool IsBroughtAlong(const Charge& charge) const;
    void OnRefused();
    void Fail(const Charge& charge, const std::string& fault);

    std::vector<Charge> _charges;         ///< the payments that were reported in this run
    std::map<std::string, Json> _started; ///< last purchase that the player seems to have begun, by product
    /// The purchase that the device has stored last, by product. It may be an earlier purchase that the
    /// device has only restored.
    std::map<std::string, Json> _announced;
    /// The `bank_id` of the purchase that the player has just begun; null once a purchase is stored.
    Json _pressed;
    std::set<std::string> _ended; ///< products whose last purchase was given up or is complete
    ServerItems _before;          ///< the player's items before the operation that is being answered
    std::string _account;         ///< uid of the present account
    std::set<std::string> _wiped; ///< uids of accounts that were in use when the game was reinstalled
    /// True if the device has received the server's saved game.
    bool _hasHeardOfOtherGame = false;
    /// The value of `Game::ServiceProvider` after the last step. Each load of the game creates a new
    /// provider.
    Ref<IServiceProvider> _gateway;
    /// The values of `Walk::Seconds` when the device connected, and when it was decided which saved game goes
    /// on. Both are empty while the device isn't connected.
    std::optional<double> _connectedSince, _settledSince;
};
