#pragma once

#include "config/events/FieldItemData.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

/// A kind of object that is buried in a field of the island party: its picture, and the cells that it covers
/// before it is rotated.
class FieldItemTemplate final : public Component {
    COMPONENT(FieldItemTemplate, Component)
public:
    Picture Look;

    FieldItemData CreateData() const;

private:
    Vector2 _box{1, 1};
    std::vector<Vector2> _gaps; ///< cells within `_box` that the object doesn't cover
};

/// The objects that are buried in the fields of an island party. This component belongs to the root of the
/// template Events/Temples/FieldItems_TYPE, which has a child for each field.
class TempleItemFactory final : public Component {
    COMPONENT(TempleItemFactory, Component)
public:
    /// The objects for this type of event; null if there is no template for it.
    static const TempleItemFactory* Of(const std::string& eventType);

    /// The kinds of objects in a field; std::nullopt if the template has no such field.
    std::optional<std::vector<FieldItemTemplate*>> GetFieldItems(int fieldIndex) const;
};
