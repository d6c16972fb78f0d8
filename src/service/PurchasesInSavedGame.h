#pragma once

#include "net/records/BaseApiResponse.h"

/// Shares the player's unfinished and credited purchases among the player's devices, in the settings of the
/// uploaded saved game. So another device can complete the unfinished ones, and credit what its saved game
/// lacks: see CreditedPurchases.
struct PurchasesInSavedGame {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// Moves the purchases from the settings of a downloaded game to where the device keeps them. Called when
    /// that game has replaced `profile.User`.
    static void TakeFromUser(BaseApiResponse& profile);
    /// Takes over the purchases in a downloaded saved game that doesn't replace the device's own.
    static void LearnFromOther(const ServerUser& sent);
};
