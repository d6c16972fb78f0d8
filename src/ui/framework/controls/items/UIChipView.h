#pragma once

#include "core/ChipTypeForward.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

class Item;

/// A chip or a booster as it looks on the board, or the icon of any other item, in the view's rectangle.
class UIChipView : public Component {
    COMPONENT(UIChipView, Component)
public:
    /// The kind last set by SetChip.
    std::optional<ChipType> CurrentType;

    /// Without `deletePrevious` what was shown stays beside it.
    void SetItem(const ::Item* item, bool animate = false, bool deletePrevious = true);
    void SetChip(ChipType type, bool animate = false, bool deletePrevious = true);
    /// Shows a copy; with `animate` the view pops up.
    void InstantiateIcon(const Object* original, bool animate, bool needRotate = false);
    /// What is shown now.
    Object* GetContent() const { return _templateInst; }

private:
    void SetIcon(const Object* original, bool needRotate);
    void CreateItemIcon(const ::Item* item);
    void Fit(Object* made) const;

    bool scaleTemplateToFit = true; ///< otherwise it is given the view's size
    Ref<Object> _rect;              ///< the view's own object when not set
    Ref<Object> _templateInst;
    Tween _pop;
};

/// With a number.
class UIChipCountView : public UIChipView {
    COMPONENT(UIChipCountView, UIChipView)
public:
    enum class Prefix { None = 0, Plus = 1, X = 2 };

    void SetItemCount(const struct ItemCount& itemCount);
    /// The greatest number there is stands for "without end".
    void SetCount(int count);
    void EnableCount(bool enable);
    class Text* GetCountText() const;

private:
    Ref<class Text> _count;
    Prefix _prefix = Prefix::X;
    bool _hideCountIfOne = false;
};
ENUM_NAMES(UIChipCountView::Prefix, ENUM_NAME(None), ENUM_NAME(Plus), ENUM_NAME(X));
