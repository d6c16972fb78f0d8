#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Template.h"

class SimpleHintView;

/// Creates the general hint bubbles: TextHint, TextItemCountsHint and ButtonHint. There is at most one bubble
/// of each class, which is used again and again.
class HintFactory {
public:
    /// The hint bubble of class T. If there is none yet, it is created below `parent`, or else on the HUD's
    /// top layer, or without a HUD on the main canvas. Null if it has no template or no parent.
    template <class T>
    static T* Create(Object* parent = nullptr) {
        return static_cast<T*>(Create(T::StaticClass(), parent));
    }

private:
    static SimpleHintView* Create(const ClassInfo& type, Object* parent);
};
