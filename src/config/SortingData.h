#pragma once

#include "engine/core/Counted.h"
#include "engine/core/FieldTable.h"
#include "engine/core/OrderedMap.h"

#include <optional>
#include <string>

/// The panels at the edges of the menu's screen that hold the icons of offers and events.
enum class OffersPanelType { NotShow = 0, Left = 1, Right = 2, TopRight = 3, TopCenter = 4 };
ENUM_NAMES(OffersPanelType, ENUM_NAME(NotShow), ENUM_NAME(Left), ENUM_NAME(Right), ENUM_NAME(TopRight),
           ENUM_NAME(TopCenter));

struct IconSortingData {
    std::optional<OffersPanelType> PanelType;
    int SortId = 0;

    RECORD(IconSortingData);
};

/// The sort order of the icons at the edges of the menu's screen, by the type of the offer or event. The
/// panel of an icon comes from `IOfferData::MainPanelType`, not from `IconSortingData::PanelType`.
class SortingData : public Counted {
public:
    using Map = OrderedMap<std::string, IconSortingData>;
    explicit SortingData(Map all = {})
        : All(std::move(all)) {}

    const Map All;

    /// The entry for this type of offer or event; null if there is none.
    const IconSortingData* GetByType(const std::string& type) const { return All.Find(type); }
};
