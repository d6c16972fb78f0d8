#pragma once

#include "net/records/BaseApiResponse.h"

/// Saves news that the server sends while the game loads: gifts, payments, offers or another profile. The
/// server doesn't always send them again. So the news stays on the disk until it has been applied.
class WaitingNews {
public:
    struct Gift {
        std::string Id; ///< saved in the profile together with the items, so that no gift is credited twice
        ServerDrop Drop;

        RECORD(Gift);
    };

    /// Makes a gift of items that the player has paid for. The gift is credited without an animation.
    static ServerDrop OfPayment(std::vector<ItemCount> items);

    /// Moves gifts, payments, offers and another profile from the answer to the disk.
    static void TakeFrom(BaseApiResponse& answer);
    /// Applies all saved news except the gifts, then deletes it.
    static void Apply();

    static void AddGifts(const std::vector<ServerDrop>& drops);
    /// The saved gifts, oldest first. Each stays saved until `RemoveGift` is called.
    static std::vector<Gift> Gifts();
    static void RemoveGift(const std::string& id);
};
