#pragma once

#include "engine/core/Counted.h"

struct ServerUserAdvertSavedData;

/// How many adverts the player has watched for more moves. How hard levels are hangs on it.
class UserAdvertSavedData : public Counted {
public:
    int BuyMovesWatched = 0;

    /// What the server says goes into the saved profile too.
    void Update(const ServerUserAdvertSavedData* record, bool byServer);
};
