#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"

class SimpleHintView;

/// Creates the general hint bubbles: TextHint, TextItemCountsHint and ButtonHint. All callers share one
/// bubble of each class.
class HintFactory {
public:
    /// The hint bubble of class T, which is created if there is none yet. Null if it can't be created.
    template <class T>
    static T* Create(Object* parent = nullptr) {
        return static_cast<T*>(Create(T::StaticClass(), parent));
    }

private:
    static SimpleHintView* Create(const ClassInfo& type, Object* parent);
};
