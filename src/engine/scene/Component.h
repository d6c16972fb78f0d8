#pragma once

#include "engine/core/Counted.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

/// A part of a scene object: what it shows, what it does. Classes state their fields once (COMPONENT and
/// COMPONENT_FIELDS), and override the hooks they need; hooks never run from a constructor or destructor.
///
/// Order of a life: the constructor; fields set (from a template, a copy, or by whoever adds it); OnCreated,
/// once, when first active; OnEnabled; OnStart, once, before it is first updated or drawn; updates;
/// OnDisabled; OnDestroyed. The memory may outlive all that: see Counted.
class Component : public Counted {
public:
    using Self = Component;
    static const ClassInfo& StaticClass();
    virtual const ClassInfo& Class() const { return StaticClass(); }

    /// The object this belongs to; missing once that is gone.
    const Ref<Object>& Owner() const { return _owner; }

    /// The own flag; hooks run on each real change of "active and enabled".
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const { return _live; }

    /// Takes the component off its object at the frame's end. GetOrAdd no longer gives it.
    void Remove();
    bool Removed() const { return _removed; }

    /// Runs the routine now up to its first wait, then frame by frame. It ends when this object is
    /// deactivated or destroyed.
    void StartRoutine(Routine routine);
    void StopRoutines();

    template <class T>
    T* Get() const {
        return _owner->Get<T>();
    }

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnFixedStep() {}
    virtual void OnLateUpdate() {}
    virtual void OnRectChanged() {}
    /// A direct child came, went, or changed its place in the order, its activity or its size.
    virtual void OnChildrenChanged() {}
    virtual void OnDestroyed() {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationQuit() {}
    /// Takes over what a copy of a live component needs beyond its fields, such as the time of a running
    /// clip.
    virtual void CopyState(const Component& original) {}

protected:
    Component() = default;

private:
    friend class Object;
    friend class Scene;
    friend struct SceneLists;

    Ref<Object> _owner;
    std::uint64_t _serial = 0;  ///< order of creation, and so of updates
    Component* _copy = nullptr; ///< its counterpart while a tree is copied
    bool _enabled = true;
    bool _live = false;
    bool _created = false;
    bool _started = false;
    bool _removed = false;
    bool _destroyed = false;
};
