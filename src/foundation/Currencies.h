#pragma once

#include "engine/core/OrderedMap.h"

#include <string>

/// The signs of currencies by their three-letter codes.
class Currencies {
public:
    struct Sign {
        std::string text;
        bool before = false; ///< true if the sign stands before the amount
    };
    static const OrderedMap<std::string, Sign>& Info();
};
