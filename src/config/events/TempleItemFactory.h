#pragma once

#include "config/events/FieldItemData.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

/// One kind of thing that can be dug out: its picture, and the cells that it covers before it is turned.
class FieldItemTemplate final : public Component {
    COMPONENT(FieldItemTemplate, Component)
public:
    Picture Look;

    FieldItemData CreateData() const;

private:
    Vector2 _box{1, 1};
    std::vector<Vector2> _gaps; ///< cells of the box that stay free
};

/// What the fields of a dig hide. It is the root of the template Events/Temples/FieldItems_TYPE, with a child
/// for each field, and is only read, never copied.
class TempleItemFactory final : public Component {
    COMPONENT(TempleItemFactory, Component)
public:
    /// Null for a dig that has none.
    static const TempleItemFactory* Of(const std::string& eventType);

    /// Nothing for a field that it doesn't know.
    std::optional<std::vector<FieldItemTemplate*>> GetFieldItems(int fieldIndex) const;
};
