#pragma once

#include "engine/core/Failure.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

#include <vector>

/// Data and functions that several sources of the engine share, such as Scene.cpp and Object.cpp.
struct SceneLists {
    static inline std::vector<Keep<Object>> roots;

    static std::uint64_t NextSerial();
    static void DestroyLater(Object* object, float afterSeconds);
    /// Keeps the memory of a destroyed tree until the end of the frame, because a function of one of its
    /// components may be running right now.
    static void KeepUntilFrameEnd(Keep<Object> object);
    static void PointIntoCopy(const Kind& kind, void* member);
    /// The copy of an object or component while its tree is being copied. Null if there is none.
    static Counted* CopyOf(Counted* original, bool isObject);

    /// Runs `call`. If it throws, logs the error instead of passing it on.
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

/// Calls `call` with each enabled component of an object that implements `Handler`, such as PressHandler. The
/// list of components is copied first, because a handler may change it.
template <class Handler, class F>
void Tell(Object* object, const char* hook, F&& call) {
    if (!object) return;
    for (const auto& component : std::vector(object->Components())) {
        auto* handler = component->ActiveAndEnabled() ? dynamic_cast<Handler*>(component.Get()) : nullptr;
        if (handler) SceneLists::Guard(*component, hook, [&] { call(*handler); });
    }
}
