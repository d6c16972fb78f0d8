/*
 * Turns the object tree of a template into the shapes of buried objects. One lookup finds the
 * template's root by event type, the next picks the child for a field, and the components below
 * that child build their own lists of cells.
 */
#include "config/events/TempleItemFactory.h"

#include "engine/data/Template.h"

COMPONENT_FIELDS(FieldItemTemplate, KEY("picture", Look), FIELD(_box), FIELD(_gaps));
COMPONENT_FIELDS(TempleItemFactory);

FieldItemData FieldItemTemplate::CreateData() const {
    FieldItemData data;
    data.Size = {static_cast<int>(_box.x), static_cast<int>(_box.y)};
    // Goes row by row: a box of 2 by 2 with the gap (1, 0) yields (0, 0), (0, 1) and (1, 1).
    for (int y = 0; y < data.Size.y; ++y)
        for (int x = 0; x < data.Size.x; ++x)
            if (!std::ranges::count(_gaps, Vector2(Vector2Int{x, y}))) data.CellsMatrix.push_back({x, y});
    return data;
}

const TempleItemFactory* TempleItemFactory::Of(const std::string& eventType) {
    const Object* root = Template("Events/Temples/FieldItems_" + eventType).Get();
    return root ? root->Get<TempleItemFactory>() : nullptr;
}

std::optional<std::vector<FieldItemTemplate*>> TempleItemFactory::GetFieldItems(int fieldIndex) const {
    const Object* field = Owner()->Child(static_cast<std::size_t>(fieldIndex));
    return field ? std::optional(field->AllBelowOrInactive<FieldItemTemplate>()) : std::nullopt;
}
