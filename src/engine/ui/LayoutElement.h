#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/LayoutTypes.h"

/// Overrides the size that an object asks of the layout group around it, or makes the group ignore the
/// object. Negative values override nothing.
class LayoutElement : public Component {
    COMPONENT(LayoutElement, Component)
public:
    bool IgnoresLayout() const { return _ignoreLayout; }
    void SetIgnoresLayout(bool ignores);

    void SetLeast(Vector2 size) { Set(_least, size); }
    void SetPreferred(Vector2 size) { Set(_preferred, size); }
    void SetFlexible(Vector2 share) { Set(_flexible, share); }
    Vector2 Least() const { return _least; }
    Vector2 Preferred() const { return _preferred; }
    Vector2 Flexible() const { return _flexible; }
    Vector2 Greatest() const { return _greatest; }

    void Override(WantedSize& wanted, Axis axis) const;

    void OnEnabled() override { MarkLayout(); }
    void OnDisabled() override { MarkLayout(); }

private:
    void Set(Vector2& member, Vector2 value);
    void MarkLayout();

    Vector2 _least{-1, -1};
    Vector2 _preferred{-1, -1};
    Vector2 _flexible{-1, -1};
    Vector2 _greatest{-1, -1};
    bool _ignoreLayout = false;
};
