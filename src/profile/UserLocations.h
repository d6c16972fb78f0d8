#pragma once

#include "engine/core/Counted.h"

/// The place that the player restores now.
struct UserLocation {
    int Id = 0;
    bool IsFinished = false;
};

class UserLocations : public Counted {
public:
    UserLocation Current;
};
