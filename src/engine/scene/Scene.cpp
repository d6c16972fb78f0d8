/*
 * Drives components through their life and through the steps of a frame, using lists that are
 * shared by the whole file. Refresh compares whether a component should be live with whether it
 * is, and calls Wake or Stop on a change; these enter it in the hook lists or take it out.
 * BeginFrame must run before newly enabled components get updates or fixed steps, while
 * RunLateUpdates admits its own. Destruction is mostly put off: requests gather in lists until
 * Sweep carries them out, so hooks can ask for it while other hooks are running.
 */
#include "engine/scene/Scene.h"

#include "engine/data/Preferences.h"
#include "engine/scene/SceneLists.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <deque>

namespace {
/// The enabled components whose class overrides one certain hook, such as OnUpdate, in the order in which the
/// components were made. Newly enabled components wait in a second list until Admit is called.
class HookList {
public:
    void Add(Component* component, std::uint64_t serial) { _coming.push_back({serial, component}); }
    void Remove(const Component* component, std::uint64_t serial) {
        // A component that is disabled again before Admit is still in this list.
        std::erase_if(_coming, [=](const Entry& e) { return e.component == component; });
        // The binary search relies on `_entries` being sorted by serial, which Admit keeps up.
        const auto found = std::lower_bound(_entries.begin(), _entries.end(), serial,
                                            [](const Entry& e, std::uint64_t s) { return e.serial < s; });
        if (found == _entries.end() || found->component != component) return;
        // The entry is emptied, not erased, because Each may be going through the list and erasing
        // would shift the entries after it.
        found->component = nullptr;
        _holes = true;
    }
    /// Adds the components that were enabled after the last call.
    void Admit() {
        // Erasing moves entries, so Admit must not be called from within Each.
        if (_holes) std::erase_if(_entries, [](const Entry& e) { return !e.component; });
        _holes = false;
        if (_coming.empty()) return;
        const auto middle = static_cast<std::ptrdiff_t>(_entries.size());
        std::sort(_coming.begin(), _coming.end());
        _entries.insert(_entries.end(), _coming.begin(), _coming.end());
        // Both parts are sorted by now, so merging restores the order: 2, 5, 9 and a new 4 become
        // 2, 4, 5, 9.
        std::inplace_merge(_entries.begin(), _entries.begin() + middle, _entries.end());
        _coming.clear();
    }
    template <class F>
    void Each(F&& call) {
        // Add never touches `_entries`, so the list can't grow during the loop. A component that
        // an earlier one disabled is skipped in the same pass.
        for (std::size_t i = 0; i < _entries.size(); ++i)
            if (Component* component = _entries[i].component) call(*component);
    }

private:
    struct Entry {
        std::uint64_t serial;
        Component* component;
        bool operator<(const Entry& other) const { return serial < other.serial; }
    };
    std::vector<Entry> _entries;
    std::vector<Entry> _coming;
    bool _holes = false;
};

struct ToDestroy {
    Ref<Object> object;
    // The clock time from which Sweep may destroy the object; -1 if there is no delay.
    double time;
};

HookList updates, fixedSteps, lateUpdates;
// May hold a component twice if it was disabled and enabled again before its start; RunStarts
// checks `_started` for that.
std::vector<Ref<Component>> starts;
std::vector<ToDestroy> toDestroy;
std::vector<Ref<Component>> removed;
std::vector<Keep<Object>> endedThisFrame;
} // namespace

std::uint64_t SceneLists::NextSerial() {
    // The first serial is 1. Serials decide the order of calls in each HookList.
    static std::uint64_t serial = 0;
    return ++serial;
}

void SceneLists::DestroyLater(Object* object, float afterSeconds) {
    // A delay of 2 at time 10 is stored as 12; zero or less becomes -1, which is due at the next
    // Sweep.
    toDestroy.push_back({object, afterSeconds > 0 ? Clock::Time() + afterSeconds : -1});
}

void SceneLists::KeepUntilFrameEnd(Keep<Object> object) {
    endedThisFrame.push_back(std::move(object));
}

const std::vector<Keep<Object>>& Scene::Roots() {
    return SceneLists::roots;
}

Object* Scene::Find(std::string_view name) {
    std::deque<Object*> queue;
    for (const auto& root : Roots()) queue.push_back(root);
    while (!queue.empty()) {
        Object* object = queue.front();
        queue.pop_front();
        // Its children aren't queued either, so nothing below an inactive object is found.
        if (!object->Active()) continue;
        if (object->Name() == name) return object;
        for (const auto& child : object->Children()) queue.push_back(child);
    }
    return nullptr;
}

void Scene::KeepAcrossScenes(Object* object) {
    object->_keptAcrossScenes = true;
}

void Scene::Clear() {
    for (const auto& root : Roots())
        if (!root->_keptAcrossScenes) root->Destroy();
}

// Reads the list of roots anew each time, so that roots made by hooks during the destruction go
// too. The loop relies on DestroyNow taking the root out of the list; the temporary Keep holds the
// object meanwhile.
void Scene::DestroyAll() {
    while (!SceneLists::roots.empty()) Keep<Object>(SceneLists::roots.back())->DestroyNow();
    // Must come before the lists are cleared, as it still carries out what is due. What remains
    // after it, such as delayed destruction, is dropped.
    Sweep();
    starts.clear();
    toDestroy.clear();
}

// --- The life of a component ---

void Scene::Refresh(Component& component) {
    Object* owner = component._owner;
    if (!owner || component._destroyed) return;
    // Routines stop with the object, not with the component: merely disabling a component lets
    // them go on.
    if (!owner->_active) Routines::Stop(component);
    if (owner->_active && !component._created) {
        // Set before the hook, so that a nested Refresh doesn't call OnCreated again. The hook
        // runs even if the component itself is disabled.
        component._created = true;
        SceneLists::Guard(component, "OnCreated", [&] { component.OnCreated(); });
    }
    // Worked out only after OnCreated, because that hook may disable or destroy the component.
    const bool live = component._created && component._enabled && component._owner && owner->_active &&
                      !component._destroyed;
    if (live == component._live) return;
    if (live)
        Wake(component);
    else
        Stop(component);
}

void Scene::Wake(Component& component) {
    // Set before any hook, so that a nested Refresh sees the new state and can stop the component
    // again.
    component._live = true;
    const ClassInfo& type = component.Class();
    if (type.Has(HookUpdate)) updates.Add(&component, component._serial);
    if (type.Has(HookFixedStep)) fixedSteps.Add(&component, component._serial);
    if (type.Has(HookLateUpdate)) lateUpdates.Add(&component, component._serial);
    SceneLists::Guard(component, "OnEnabled", [&] { component.OnEnabled(); });
    // If OnEnabled has just disabled the component, it is queued all the same, and RunStarts
    // passes over it.
    if (!component._started) starts.push_back(&component);
}

void Scene::Stop(Component& component) {
    if (!component._live) return;
    component._live = false;
    const ClassInfo& type = component.Class();
    if (type.Has(HookUpdate)) updates.Remove(&component, component._serial);
    if (type.Has(HookFixedStep)) fixedSteps.Remove(&component, component._serial);
    if (type.Has(HookLateUpdate)) lateUpdates.Remove(&component, component._serial);
    SceneLists::Guard(component, "OnDisabled", [&] { component.OnDisabled(); });
}

// Calls OnDisabled if the component was live, then stops its routines, then calls OnDestroyed. A
// second call does nothing.
void Scene::End(Component& component) {
    if (component._destroyed) return;
    component._destroyed = true; // set first, so that the component's own hooks can't enable it again
    Stop(component);
    Routines::Stop(component);
    // A component that never got OnCreated gets no OnDestroyed either.
    if (component._created) SceneLists::Guard(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

// --- The steps of a frame ---

void Scene::BeginFrame() {
    // Components that are enabled after this wait for the next call before their first OnUpdate or
    // OnFixedStep.
    updates.Admit();
    fixedSteps.Admit();
}

void Scene::RunFixedSteps() {
    fixedSteps.Each([](Component& c) { SceneLists::Guard(c, "OnFixedStep", [&] { c.OnFixedStep(); }); });
}

bool Scene::RunStarts() {
    if (starts.empty()) return false;
    while (!starts.empty()) {
        // Takes the list away first, because OnStart may enable components that join the queue.
        // The outer loop starts those in the same call.
        const auto batch = std::exchange(starts, {});
        for (const auto& component : batch) {
            // A component that is no longer live loses its place here, but Wake queues it again
            // when it is next enabled.
            if (!component || !component->_live || component->_started) continue;
            // Set before the hook, so that OnStart isn't repeated even if it throws.
            component->_started = true;
            SceneLists::Guard(*component, "OnStart", [&] { component->OnStart(); });
        }
    }
    return true;
}

void Scene::RunUpdates() {
    updates.Each([](Component& c) { SceneLists::Guard(c, "OnUpdate", [&] { c.OnUpdate(); }); });
}

void Scene::RunLateUpdates() {
    // Admitted here and not in BeginFrame, so components enabled during the updates get
    // OnLateUpdate in the same frame.
    lateUpdates.Admit();
    lateUpdates.Each([](Component& c) { SceneLists::Guard(c, "OnLateUpdate", [&] { c.OnLateUpdate(); }); });
}

void Scene::Sweep() {
    // A hook may destroy further objects, which are added to this list and destroyed in the same loop.
    // Objects with a delay wait until their time has come.
    for (std::size_t i = 0; i < toDestroy.size(); ++i) {
        if (toDestroy[i].time > Clock::Time()) continue;
        if (Object* object = toDestroy[i].object) object->DestroyNow();
        // Looks the entry up again by index, since DestroyNow may have made the list grow and
        // move.
        toDestroy[i].object = nullptr;
    }
    std::erase_if(toDestroy, [](const ToDestroy& d) { return !d.object; });
    for (std::size_t i = 0; i < removed.size(); ++i) {
        Component* component = removed[i];
        if (!component) continue;
        // Keeps the component in memory after its owner's list lets go of it, because it is still
        // used below.
        const Keep<Component> keep(component);
        End(*component);
        if (Object* owner = component->_owner)
            std::erase_if(owner->_components, [=](const Keep<Component>& c) { return c.Get() == component; });
        component->Counted::End();
    }
    removed.clear();
    // Comes last, after the hooks above have run. The list is taken away first, so anything added
    // meanwhile waits for the next Sweep.
    for (const auto& object : std::exchange(endedThisFrame, {})) object->ReleaseParts();
}

void Scene::ApplicationPause(bool paused) {
    // A `Ref`, because one component may destroy another.
    for (const Ref<Component> component : All<Component>())
        if (component)
            SceneLists::Guard(*component, "OnApplicationPause",
                              [&] { component->OnApplicationPause(paused); });
    // Comes after the hooks, so that what they stored is written too. The system may end a paused
    // application without a further call.
    if (paused) Preferences::Flush();
}

void Scene::ApplicationQuit() {
    for (const Ref<Component> component : All<Component>())
        if (component)
            SceneLists::Guard(*component, "OnApplicationQuit", [&] { component->OnApplicationQuit(); });
    Preferences::Flush();
}

// --- Functions of Component ---

const ClassInfo& Component::StaticClass() {
    static const ClassInfo info("Component", nullptr, 0, {}, nullptr, 0);
    return info;
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    // A hook called by Refresh may drop the last other hold on this component.
    const Keep<Component> self(this);
    Scene::Refresh(*this);
}

// Only queues the component: until the next Sweep it stays live and keeps getting its hooks. The
// flag keeps it from being queued twice.
void Component::Remove() {
    if (_removed || !Exists()) return;
    _removed = true;
    removed.emplace_back(this);
}

void Component::StartRoutine(Routine routine) {
    // On an inactive object the routine is dropped, not kept for later. The component itself may
    // be disabled.
    if (_owner && _owner->Active()) Routines::Start(*this, std::move(routine));
}

void Component::StopRoutines() {
    Routines::Stop(*this);
}

Counted* SceneLists::CopyOf(Counted* original, bool isObject) {
    // The casts are unchecked, so `isObject` must match the real class of `original`.
    return isObject ? static_cast<Counted*>(static_cast<Object*>(original)->_copy)
                    : static_cast<Counted*>(static_cast<Component*>(original)->_copy);
}
