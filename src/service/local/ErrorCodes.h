#pragma once

#include "foundation/Format.h"

/// Error texts of refused operations. The journal may take them to the server, so their spelling must not
/// change.
struct ErrorCodes {
    static constexpr const char *NO_ADV = "Advert wasn't watched", *TIME_WRONG = "Wrong time",
                                *MARATHON_ALREADY_GET = "Marathon already get";

    static std::string NO_ITEM(int itemId) { return Format("Not enough item {}", itemId); }
    static std::string HAS_ITEM(int itemId) { return Format("Already has item {}", itemId); }
    static std::string WRONG_WHEEL_SECTOR(int sector) {
        return Format("Wheel sector out of range {}", sector);
    }
    static std::string COUNT(int need, int has) {
        return Format("Wrong count. Need = {}, has = {}", need, has);
    }
    static std::string NO_REWARD(std::string_view type) { return Format("No reward for {}", type); }
    static std::string CARD_COL_OPPENED(int id) { return Format("Card collection {} already oppened", id); }
};
