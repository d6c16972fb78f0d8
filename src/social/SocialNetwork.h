#pragma once

#include "engine/core/Counted.h"

#include <string>

/// The social network that the player comes from.
class SocialNetwork : public Counted {
public:
    /// Its code; contents of the bank differ by it.
    static inline std::string Network = "and_ru";
};
