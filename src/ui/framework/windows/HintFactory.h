#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"

class SimpleHintView;

/// Gives the general hints: TextHint, TextItemCountsHint, ButtonHint. There is one of each at a time.
class HintFactory {
public:
    /// The present one, or a new one below `parent`, which is the HUD's top layer unless given. Null where
    /// there is nothing to put it on.
    template <class T>
    static T* Create(Object* parent = nullptr) {
        return static_cast<T*>(Create(T::StaticClass(), parent));
    }

private:
    static SimpleHintView* Create(const ClassInfo& type, Object* parent);
};
