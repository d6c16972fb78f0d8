#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class MetaPayment;

/// Remembers the last credited purchases, with their contexts. If the player goes on with a saved game that
/// lacks them, their goods are given again.
class CreditedPurchases {
public:
    static constexpr const char* PREFERENCE = "credited_here";

    static void Add(const std::string& transaction, int position, const MetaPayment* context);
    /// True if the current saved game notes this transaction as credited.
    static bool IsCredited(const std::string& transaction);
    /// The context (see MetaPayment) that this transaction had before its goods were given. Null if this
    /// device remembers no such purchase of the account.
    static Json ContextOf(const std::string& transaction);
    /// Moves the remembered purchases of one account to another. They are written by the next
    /// Preferences::Flush.
    static void ChangeOwner(const std::string& formerUid, const std::string& uid);
    /// The account's purchases, which are sent to the server with the saved game; null if there are none.
    static Json Sent();
    /// Adds the purchases that came with a saved game from the server.
    static void Learn(const Json& sent);
    /// Gives the goods of purchases that the current saved game lacks. Waits until it is certain which saved
    /// game goes on, and until no purchase of the same product is in process. Does nothing on a web page that
    /// takes payments.
    static Promise<> GiveWhatIsMissing();
    /// Gives missing goods without waiting for other purchases. False if some must wait, because a purchase
    /// of the same product is in process.
    static Promise<bool> GiveWhatCanBe();
};
