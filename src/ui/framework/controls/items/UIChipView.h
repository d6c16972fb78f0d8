#pragma once

#include "core/ChipTypeForward.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

class Item;

/// Shows the icon of a chip, a booster or any other item inside the view's rectangle.
class UIChipView : public Component {
    COMPONENT(UIChipView, Component)
public:
    /// The kind of chip that the last call of `SetChip` has shown.
    std::optional<ChipType> CurrentType;

    /// Shows this item. Without `deletePrevious`, what the view showed before isn't removed.
    void SetItem(const ::Item* item, bool animate = false, bool deletePrevious = true);
    void SetChip(ChipType type, bool animate = false, bool deletePrevious = true);
    /// Shows a copy of `original`. With `animate`, the view grows from nothing to its size.
    void InstantiateIcon(const Object* original, bool animate, bool needRotate = false);
    /// The object of the chip or icon that the view has created last. Avatars and frames don't count.
    Object* GetContent() const { return _templateInst; }

private:
    void SetIcon(const Object* original, bool needRotate);
    void CreateItemIcon(const ::Item* item);
    void Fit(Object* made) const;

    /// True to scale the chip until it fits into `_rect`, false to give the chip the size of `_rect`.
    bool scaleTemplateToFit = true;
    Ref<Object> _rect; ///< the rectangle for the chip; by default the view's own object
    Ref<Object> _templateInst;
    Tween _pop;
};

/// A UIChipView that also shows a count, such as "x3".
class UIChipCountView : public UIChipView {
    COMPONENT(UIChipCountView, UIChipView)
public:
    enum class Prefix { None = 0, Plus = 1, X = 2 };

    void SetItemCount(const struct ItemCount& itemCount);
    /// Shows the greatest `int` as "∞".
    void SetCount(int count);
    void EnableCount(bool enable);
    class Text* GetCountText() const;

private:
    Ref<class Text> _count;
    Prefix _prefix = Prefix::X;
    bool _hideCountIfOne = false;
};
ENUM_NAMES(UIChipCountView::Prefix, ENUM_NAME(None), ENUM_NAME(Plus), ENUM_NAME(X));
