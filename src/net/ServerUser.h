#pragma once

#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <memory>
#include <optional>
#include <string>

class Item;

// The player as the server and the saved profile describe them.

/// What the player holds, by the item's number. For timed items the value is the second at which they run
/// out.
struct ServerItems : OrderedMap<int, int> {
    int GetCount(int itemId) const { return Get(itemId); }
    int GetCount(const Item* item) const;
};

/// Lives are not counted: they come back one by one since the moment at which there were none.
struct ServerLiveInfo {
    std::int64_t TimeWhenEmpty = 0;

    /// `items` may hold something that raises the maximum.
    int Count(const ServerItems& items) const;
    static int Max(const ServerItems& items);

    RECORD(ServerLiveInfo);
};

struct ServerLevelData {
    int LevelId = 0;
    std::int64_t LevelPlayed = 0;
    std::int64_t LevelPlayedCorrected() const;

    RECORD(ServerLevelData);
};

struct ServerUserBank {
    std::optional<int> BuyWeight, BuyWeightSum, PayCount;
    std::optional<std::int64_t> LevelLastPay;

    bool IsPayer() const { return BuyWeight.value_or(0) > 0; }
    int FixedPayCount() const;
    int FixedBuyWeightSum() const;

    RECORD(ServerUserBank);
};

struct ServerUserAdvertSavedData {
    std::optional<int> BuyMovesWatched;

    RECORD(ServerUserAdvertSavedData);
};

struct ServerMarathon {
    std::int64_t LastReceiveTime = 0;

    RECORD(ServerMarathon);
};

struct ServerUser {
    std::shared_ptr<ServerUserBank> Bank;
    std::shared_ptr<ServerItems> Items;
    std::shared_ptr<ServerUserAdvertSavedData> AdvertsData;
    std::shared_ptr<ServerLevelData> LevelData;
    OrderedMap<std::string, Json> Settings;
    std::shared_ptr<ServerLiveInfo> LiveInfo;
    std::shared_ptr<ServerMarathon> Marathon;

    RECORD(ServerUser);
};
