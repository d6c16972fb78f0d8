#pragma once

#include "engine/core/Counted.h"

class UserData;

/// Tells whether a player's name is shown in gold. The current player has a timed item for that. For other
/// players, the server sends the time at which the gold ends.
class UserGoldenName : public Counted {
public:
    explicit UserGoldenName(UserData* user);

    void Update(std::int64_t until) { _timeStampByServer = until; }
    bool IsGoldenName() const;

private:
    const Ref<UserData> _user;
    std::int64_t _timeStampByServer = 0;
};
