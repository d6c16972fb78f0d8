#pragma once

#include "config/events/FieldItemData.h"
#include "net/records/ServerTemples.h"

/// Hides things in the fields of a dig. Each in turn gets one of the places and turns that are still free,
/// all equally likely; when one finds none, the field is begun again.
class TempleFieldGenerator {
public:
    static constexpr int MostAttempts = 1000;

    /// All fields that the server names; nothing, and an error in the log, unless each can be laid out.
    static Maybe<LocalTempleData> Create(const ServerTempleEventData& record);
    /// In the order of the shapes.
    static std::optional<std::vector<LocalTempleItem>> Generate(Vector2Int size,
                                                                const std::vector<FieldItemData>& shapes);
};
