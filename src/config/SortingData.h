#pragma once

#include "engine/core/Counted.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>

/// The panels beside the place that hold the icons of offers and events.
enum class OffersPanelType { NotShow = 0, Left = 1, Right = 2, TopRight = 3, TopCenter = 4 };
ENUM_NAMES(OffersPanelType, ENUM_NAME(NotShow), ENUM_NAME(Left), ENUM_NAME(Right), ENUM_NAME(TopRight),
           ENUM_NAME(TopCenter));

struct IconSortingData {
    std::optional<OffersPanelType> PanelType;
    int SortId = 0;

    RECORD(IconSortingData);
};

/// Where each type of icon has its place.
class SortingData : public Counted {
public:
    using Map = OrderedMap<std::string, IconSortingData>;
    explicit SortingData(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    /// Null for a type without a place.
    const IconSortingData* GetByType(const std::string& type) const { return All.Find(type); }
};
