#pragma once

#include "config/events/FieldItemData.h"
#include "net/records/ServerTemples.h"

/// Hides things in the fields of the island party. Each thing gets a random position and rotation among those
/// that are still free. If none is free, the field is laid out again from the beginning.
class TempleFieldGenerator {
public:
    static constexpr int MostAttempts = 1000;

    /// Lays out all fields of the server's record. Logs an error and returns nothing if the record's type is
    /// unknown, or if one of the fields can't be laid out.
    static Maybe<LocalTempleData> Create(const ServerTempleEventData& record);
    /// Lays out one field. The result has the items in the order of `shapes`, or nothing if too many attempts
    /// have failed.
    static std::optional<std::vector<LocalTempleItem>> Generate(Vector2Int size,
                                                                const std::vector<FieldItemData>& shapes);
};
