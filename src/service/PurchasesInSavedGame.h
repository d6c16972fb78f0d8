#pragma once

#include "net/records/BaseApiResponse.h"

/// The saved game that goes to the server also says, in its settings, what the player's purchases are for. A
/// device that takes this game, as a page on another computer does, can then finish the open purchases. A
/// device that keeps another game credits there what was paid for in this one: see CreditedPurchases.
struct PurchasesInSavedGame {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// After the player's record has been replaced by one that was sent.
    static void TakeFromUser(BaseApiResponse& profile);
    /// Of a game that the player doesn't go on with. What it was paid for is known here then.
    static void LearnFromOther(const ServerUser& sent);
};
