#pragma once

#include "net/records/ServerEventData.h"

/// A thing that is hidden in the sand of a field.
struct LocalTempleItem {
    int X = 0, Y = 0;
    int Rotation = 0; ///< the number of clockwise quarter turns
    int ItemIndex = 0;
    bool IsTaken = false;

    RECORD(LocalTempleItem);
};

struct LocalTempleField {
    std::vector<LocalTempleItem> Items;
    MaybeList<int> OpenedCells;
    int Width = 0, Height = 0;
    MaybeList<ItemCount> Reward; ///< empty after the player has got the reward

    int GetCellId(int x, int y) const { return x + y * Width; }
    bool IsCellOpened(int x, int y) const { return std::ranges::count(OpenedCells, GetCellId(x, y)); }
    bool IsFinished() const { return std::ranges::all_of(Items, &LocalTempleItem::IsTaken); }

    RECORD(LocalTempleField);
    static constexpr bool DropsNulls = true;
};

/// The fields of sand in which the player digs at the island party, with the player's progress.
struct LocalTempleData {
    int Picks = 0;
    std::vector<LocalTempleField> TempleFields;

    RECORD(LocalTempleData);
};

/// What the server tells of a field: its reward and its size.
struct ServerTempleField {
    MaybeList<ItemCount> Reward;
    MaybeList<int> Size;

    int Width() const { return Size.size() < 2 ? 0 : Size[0]; }
    int Height() const { return Size.size() < 2 ? 0 : Size[1]; }

    RECORD(ServerTempleField);
    static constexpr bool DropsNulls = true;
};

struct ServerTempleEventData : ServerEventData {
    std::string Type;
    MaybeList<ServerTempleField> TempleFields;
    Maybe<LocalTempleData> LocalData;
    int StartPickaxe = 0;

    /// Copies the island party's fields from the server's record, and hides things in their sand at random.
    void CreateData(const ServerTempleEventData& serverRecord);

    RECORD(ServerTempleEventData);
    static constexpr bool DropsNulls = true;
};
using ServerCaribbeanTempleData = ServerTempleEventData;

struct ServerTemples : ServerScheduleData<> {
    static constexpr const char* CARIBBEAN = "caribbean";

    Maybe<ServerCaribbeanTempleData> Caribbean;

    ServerTempleEventData* GetTempleByType(std::string_view type) {
        return type == CARIBBEAN ? Caribbean.Get() : nullptr;
    }
    void ClearTempleByType(std::string_view type) {
        if (type == CARIBBEAN) Caribbean = nullptr;
    }

    RECORD(ServerTemples);
};
