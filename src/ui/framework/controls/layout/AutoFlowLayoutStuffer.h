#pragma once

#include "engine/data/Template.h"
#include "engine/ui/AutoFlowLayout.h"

#include <vector>

/// Deals new things out to several layouts, one to each.
class AutoFlowLayoutStuffer : public Component {
    COMPONENT(AutoFlowLayoutStuffer, Component)
public:
    std::vector<Ref<AutoFlowLayout>> layout;

    void ResetOrder() { _current = 0; }
    bool CanAdd() const { return _current < layout.size(); }
    /// A copy of what the component sits on; null when every layout has got its own.
    template <class T>
    T* Add(const T* original) {
        return CanAdd() ? Object::Copy(original->Owner(), layout[_current++]->Owner())->template Get<T>()
                        : nullptr;
    }

private:
    std::size_t _current = 0;
};
