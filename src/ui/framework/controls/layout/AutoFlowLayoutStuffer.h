#pragma once

#include "engine/data/Template.h"
#include "engine/ui/AutoFlowLayout.h"

#include <vector>

/// Adds each new object to the next one of several layouts.
class AutoFlowLayoutStuffer : public Component {
    COMPONENT(AutoFlowLayoutStuffer, Component)
public:
    std::vector<Ref<AutoFlowLayout>> layout;

    void ResetOrder() { _current = 0; }
    bool CanAdd() const { return _current < layout.size(); }
    /// Copies the object to which `original` belongs into the next layout. Null if there is no next layout.
    template <class T>
    T* Add(const T* original) {
        return CanAdd() ? Object::Copy(original->Owner(), layout[_current++]->Owner())->template Get<T>()
                        : nullptr;
    }

private:
    std::size_t _current = 0;
};
