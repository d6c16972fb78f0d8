#pragma once

#include "engine/core/Promise.h"
#include "engine/data/Json.h"

class MetaPayment;

/// The last purchases that were credited on this device, with what they were for. The store forgets them
/// then. But the player may go on with the saved game of another device that has none of them: there they are
/// given anew. Each device also knows those of the others, as far as the server has told of their games.
class CreditedPurchases {
public:
    static constexpr const char* PREFERENCE = "credited_here";

    static void Add(const std::string& transaction, int position, const MetaPayment* context);
    /// The game that goes on has its position's items.
    static bool IsCredited(const std::string& transaction);
    /// What it was for, before anything was given; null when this account has no such purchase.
    static Json ContextOf(const std::string& transaction);
    /// The game of the one account has taken the place of the other's for good, and what was bought in that
    /// comes along. It is written with the next flush of the preferences, as the device's account is.
    static void ChangeOwner(const std::string& formerUid, const std::string& uid);
    /// For the saved game that is sent to the server; null without any.
    static Json Sent();
    /// From one that the server has sent, whichever game the player goes on with.
    static void Learn(const Json& sent);
    /// As soon as the server has said which saved game goes on, and no equal purchase is in process.
    static Promise<> GiveWhatIsMissing();
    /// Without waiting. False while equal purchases are under way.
    static Promise<bool> GiveWhatCanBe();
};
