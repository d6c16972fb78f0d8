#pragma once

#include "engine/core/Counted.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

/// All scene objects, and the calling of their components' hooks. One scene is open at a time; opening
/// another destroys what is not kept.
class Scene {
public:
    static const std::vector<Keep<Object>>& Roots();
    /// The first active component of a class (or base class) in the open scene, and all of them.
    template <class T>
    static T* First() {
        for (const auto& root : Roots())
            if (T* found = root->FirstBelow<T>()) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> All() {
        std::vector<T*> all;
        for (const auto& root : Roots())
            for (T* component : root->AllBelow<T>()) all.push_back(component);
        return all;
    }
    /// The first active object of this name, at whatever depth; breadth first.
    static Object* Find(std::string_view name);

    /// The object and what is below it survive Clear.
    static void KeepAcrossScenes(Object* object);
    /// Destroys, at the frame's end, everything that is not kept.
    static void Clear();
    /// Destroys everything at once: at the program's end and between tests.
    static void DestroyAll();

    static void ApplicationPause(bool paused);
    static void ApplicationQuit();

    // --- Called by the frame, in this order ---

    static void BeginFrame();
    static void RunFixedSteps();
    /// False when nothing was waiting for its start.
    static bool RunStarts();
    static void RunUpdates();
    static void RunLateUpdates();
    /// Ends what Destroy asked for, and lets go of the memory of everything that has ended.
    static void Sweep();

private:
    friend class Object;
    friend class Component;

    static void Wake(Component& component);
    static void Stop(Component& component);
    static void End(Component& component);
    static void Refresh(Component& component);
};
