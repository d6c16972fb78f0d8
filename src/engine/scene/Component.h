#pragma once

#include "engine/core/Counted.h"
#include "engine/scene/ClassInfo.h"
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

/// A part of a scene object, which gives the object something to show or to do. A derived class lists its
/// fields by COMPONENT and COMPONENT_FIELDS, and overrides the hooks (On…) that it needs.
///
/// A component's life has this order: its constructor; its fields are set by a template or a copy; OnCreated,
/// when its object is active for the first time; OnEnabled; OnStart, before the first update; updates;
/// OnDisabled; OnDestroyed. If code adds a component to an active object, OnCreated and OnEnabled are called
/// before the code can set any fields.
class Component : public Counted {
public:
    using Self = Component;
    static const ClassInfo& StaticClass();
    virtual const ClassInfo& Class() const { return StaticClass(); }

    /// The object that has this component. Tests false once the object is gone.
    const Ref<Object>& Owner() const { return _owner; }

    /// The component's own flag. OnEnabled and OnDisabled are called when `ActiveAndEnabled` changes.
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const { return _live; }

    /// Removes the component from its object at the end of the frame. Until then, GetOrAdd ignores the
    /// component.
    void Remove();
    bool Removed() const { return _removed; }

    /// Runs a routine up to its first wait, and resumes it whenever a wait is over. Does nothing if the
    /// component's object isn't active. The routine ends at the latest when the object is deactivated or
    /// destroyed.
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
    /// Called when a direct child of the object was added or removed, or when code has changed the child's
    /// index, active flag or size.
    virtual void OnChildrenChanged() {}
    virtual void OnDestroyed() {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationQuit() {}
    /// Called on the copy of a component, to take over what isn't in the fields, such as the time of a
    /// running clip.
    virtual void CopyState(const Component& original) {}

protected:
    Component() = default;

private:
    friend class Object;
    friend class Scene;
    friend struct SceneLists;

    Ref<Object> _owner;
    /// A number that grows with each new component. Each of OnUpdate, OnFixedStep and OnLateUpdate is called
    /// in the order of these numbers.
    std::uint64_t _serial = 0;
    Component* _copy = nullptr; ///< the copy of this component, while a tree is copied
    bool _enabled = true;
    bool _live = false;
    bool _created = false;
    bool _started = false;
    bool _removed = false;
    bool _destroyed = false;
};
