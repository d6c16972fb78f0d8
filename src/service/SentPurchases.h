#pragma once

#include "net/records/BaseApiResponse.h"

/// What unfinished purchases are for travels in the settings of the player's record. Whoever goes on with
/// that saved game, as the page on the next computer does, can so end them with all that they bring.
struct SentPurchases {
    static void AddTo(ServerUser& sent, const BaseApiResponse& profile);
    /// After the player's record has been replaced by one that was sent.
    static void TakeFromUser(BaseApiResponse& profile);
};
