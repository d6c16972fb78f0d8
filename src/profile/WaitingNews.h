#pragma once

#include "net/records/BaseApiResponse.h"

/// News from the server while the game still loads: gifts, offers, another profile. The server sends each of
/// them only once, so the game keeps them on the disk until the saved profile has them, even over a reload or
/// the end of the program. Each account has its own.
class WaitingNews {
public:
    struct Gift {
        std::string Id; ///< the profile notes it with the items, and takes no gift twice
        ServerDrop Drop;

        RECORD(Gift);
    };

    /// What the server says was paid for, as a gift of which no more is made.
    static ServerDrop OfPayment(std::vector<ItemCount> items);

    /// The answer no longer has it afterwards.
    static void TakeFrom(BaseApiResponse& answer);
    /// All but the gifts. Should the game end in the middle, hearing it again does no harm.
    static void Apply();

    static void AddGifts(const std::vector<ServerDrop>& drops);
    /// In the order they came. Each stays until it is removed.
    static std::vector<Gift> Gifts();
    static void RemoveGift(const std::string& id);
};
