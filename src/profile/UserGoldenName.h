#pragma once

#include "engine/core/Counted.h"

class UserData;

/// Whether a player's name is written in gold. The current player has a timed item for it; of others the
/// server tells until when.
class UserGoldenName : public Counted {
public:
    explicit UserGoldenName(UserData* user);

    void Update(std::int64_t until) { _timeStampByServer = until; }
    bool IsGoldenName() const;

private:
    const Ref<UserData> _user;
    std::int64_t _timeStampByServer = 0;
};
