#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Observable.h"
#include "engine/core/Promise.h"

/// Gives soup away for the player, and follows how much that was.
class UserSoup : public Counted {
public:
    static ItemCount PriceOf(int bowls);

    UserSoup();

    Observable<int> Bowls; ///< that the player has given away
    /// Pays for the bowls and gives them away. Opens the shop instead if the player has too few coins.
    Promise<> Give(int bowls);

private:
    void Update();
};
