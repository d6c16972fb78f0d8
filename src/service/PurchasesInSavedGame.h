#pragma once

#include "net/records/BaseApiResponse.h"

/// Writes the player's purchases into the settings of the saved game that is uploaded: those that aren't
/// finished, and those that were credited. A device that loads this game can then finish the open purchases.
/// A device that keeps its own game can credit what was paid for in this one: see CreditedPurchases.
struct PurchasesInSavedGame {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// Moves the purchases from the settings of a downloaded game to where the device keeps them. Called when
    /// that game has replaced `profile.User`.
    static void TakeFromUser(BaseApiResponse& profile);
    /// Takes over the purchases of a downloaded game that the player doesn't go on with.
    static void LearnFromOther(const ServerUser& sent);
};
