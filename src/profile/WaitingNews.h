#pragma once

#include "net/records/BaseApiResponse.h"

/// Saves news that the server sends while the game loads: gifts, payments, offers or another profile. The
/// server doesn't always send them again. So the news stays on the disk until it has been applied, even if
/// the game loads again or the program ends before that. Each account has lists of its own.
class WaitingNews {
public:
    struct Gift {
        std::string Id; ///< saved in the profile together with the items, so that no gift is credited twice
        ServerDrop Drop;

        RECORD(Gift);
    };

    /// Makes a gift of items that the player has paid for, as the server reports. The gift is credited
    /// without an animation.
    static ServerDrop OfPayment(std::vector<ItemCount> items);

    /// Moves gifts, payments, offers and another profile from the answer to the disk.
    static void TakeFrom(BaseApiResponse& answer);
    /// Applies all saved news except the gifts, then deletes it. If the program ends in between, the next
    /// start applies the news again, which does no harm.
    static void Apply();

    static void AddGifts(const std::vector<ServerDrop>& drops);
    /// The saved gifts, oldest first. Each stays saved until `RemoveGift` is called.
    static std::vector<Gift> Gifts();
    static void RemoveGift(const std::string& id);
};
