#pragma once

#include "engine/core/Counted.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

/// Holds the scene's objects, and calls most hooks of their components. Only one scene is open at a time.
class Scene {
public:
    static const std::vector<Keep<Object>>& Roots();
    /// The first component of this class on an active object of the scene; null if there is none. `All` gives
    /// all of them.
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
    /// The first active object with this name in the whole scene, by a breadth-first search. Null if there is
    /// none.
    static Object* Find(std::string_view name);

    /// Makes Clear leave out this object, with all objects below it. Only has an effect on an object at the
    /// scene's root.
    static void KeepAcrossScenes(Object* object);
    /// Destroys all objects at the end of the frame, except those that are kept across scenes.
    static void Clear();
    /// Destroys all objects at once, also those that are kept across scenes.
    static void DestroyAll();

    static void ApplicationPause(bool paused);
    static void ApplicationQuit();

    // --- Steps of a frame, called by Engine::Frame ---

    static void BeginFrame();
    static void RunFixedSteps();
    /// Calls OnStart of the enabled components for which it hasn't been called yet. False if none were
    /// waiting for it.
    static bool RunStarts();
    static void RunUpdates();
    static void RunLateUpdates();
    /// Destroys the objects and components for which Destroy or Remove was called, if their time has come.
    /// Then frees the memory of destroyed objects, unless something else still holds it.
    static void Sweep();

private:
    friend class Object;
    friend class Component;

    static void Wake(Component& component);
    static void Stop(Component& component);
    static void End(Component& component);
    static void Refresh(Component& component);
};
