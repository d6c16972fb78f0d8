#pragma once

#include "engine/core/Failure.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

#include <vector>

/// What Scene, Object and Component share behind their headers.
struct SceneLists {
    static inline std::vector<Keep<Object>> roots;

    static std::uint64_t NextSerial();
    static void Doom(Object* object, float afterSeconds);
    /// Keeps the memory of an ended tree until the frame's end: its code may be running right now.
    static void Bury(Keep<Object> object);
    static void PointIntoCopy(const Kind& kind, void* member);
    /// The counterpart that a tree being copied has for this object or component, null if it lies outside.
    static Counted* CopyOf(Counted* original, bool isObject);

    /// What a hook throws is logged with its component, and the frame goes on.
    template <class F>
    static void Guard(const Component& component, const char* hook, F&& call) {
        try {
            call();
        } catch (...) {
            const Object* owner = component.Owner();
            LogException(std::string(component.Class().Name()) + "." + hook + " of \"" +
                             (owner ? owner->Name() : "") + "\"",
                         Failure::Current());
        }
    }
};

/// Calls each component of an object that is a handler of this kind. They may change or end anything, so
/// those who hear are settled first.
template <class Handler, class F>
void Tell(Object* object, const char* hook, F&& call) {
    if (!object) return;
    for (const auto& component : std::vector(object->Components())) {
        auto* handler = component->ActiveAndEnabled() ? dynamic_cast<Handler*>(component.Get()) : nullptr;
        if (handler) SceneLists::Guard(*component, hook, [&] { call(*handler); });
    }
}
