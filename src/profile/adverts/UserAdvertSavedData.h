#pragma once

#include "engine/core/Counted.h"

struct ServerUserAdvertSavedData;

/// The number of adverts that the player has watched to get more moves. The difficulty of levels depends on
/// it.
class UserAdvertSavedData : public Counted {
public:
    int BuyMovesWatched = 0;

    /// Takes over the record. If it comes from the server, it is also saved in the profile.
    void Update(const ServerUserAdvertSavedData* record, bool byServer);
};
