#pragma once

#include "net/records/BaseApiResponse.h"

/// Writes the player's unfinished and credited purchases into the settings of the saved game that is
/// uploaded. So another device can finish the open ones, or credit what was paid for: see CreditedPurchases.
struct PurchasesInSavedGame {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// Moves the purchases from the settings of a downloaded game to where the device keeps them. Called when
    /// that game has replaced `profile.User`.
    static void TakeFromUser(BaseApiResponse& profile);
    /// Takes over the purchases of a downloaded game that the player doesn't go on with.
    static void LearnFromOther(const ServerUser& sent);
};
