#pragma once

#include "net/records/BaseApiResponse.h"

/// What purchases are for travels in the settings of the player's record. Whoever goes on with that saved
/// game, as the page on the next computer does, can so end the unfinished ones with all that they bring; and
/// whoever goes on with another game gets there what was credited to this one: see KeptPurchases.
struct SentPurchases {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// After the player's record has been replaced by one that was sent.
    static void TakeFromUser(BaseApiResponse& profile);
    /// Of a game that the player doesn't go on with. What it was paid for is known here then.
    static void LearnFromOther(const ServerUser& sent);
};
