/*
 * Builds, copies, moves and ends the nodes of the scene's tree. A node in the scene is owned by
 * the child list of its parent or by the list of roots, while its pointer up to the parent is a
 * plain one. Making, copying and moving go through `Link`, which enters the node in its list, and
 * then `UpdateActive`, which settles the active flags and lets the components react. Hooks may
 * change the tree in the middle of these steps, so the code holds a Keep on what it works on, and
 * goes through lists by index or by copy where hooks can run.
 */
#include "engine/scene/Object.h"

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLists.h"

#include <algorithm>
#include <deque>

const ClassInfo& Object::StaticClass() {
    static const ClassInfo info("Object", nullptr, 0, {}, nullptr, 0);
    return info;
}

ParentRef::ParentRef(Object* object)
    : _object(object) {
    if (object && !object->Exists()) ThrowMissingObject(typeid(Object));
}
// A reference that was never set stands for the root. One that was set goes through operator->, so
// that a parent that is gone throws instead of quietly becoming the root.
ParentRef::ParentRef(const Ref<Object>& object)
    : _object(object.WasSet() ? object.operator->() : nullptr) {}
ParentRef::ParentRef(const Keep<Object>& object)
    : ParentRef(object.Get()) {}

Object::Object(std::string name)
    : _name(std::move(name)) {}
Object::~Object() = default;

// --- Making, copying and destroying objects ---

Object* Object::New(std::string name, ParentRef parent) {
    return Make(std::move(name), parent, false);
}
Object* Object::NewRect(std::string name, ParentRef parent) {
    return Make(std::move(name), parent, true);
}

Object* Object::Make(std::string name, Object* parent, bool rect) {
    const Keep<Object> object(new Object(std::move(name)));
    // Must be set before `Link`, which decides by it whether to mark the object as resized or as
    // moved.
    object->_hasRect = rect;
    object->Link(parent);
    object->UpdateActive();
    return object;
}

Keep<Object> Object::NewApart(std::string name) {
    const Keep<Object> object(new Object(std::move(name)));
    // With its own flag off, the object never counts as active, and neither does anything below
    // it. It isn't in any list either, so the returned Keep is its only owner.
    object->_activeSelf = false;
    return object;
}

Object* Object::Copy(const Object* original, ParentRef parent) {
    if (!original) throw MissingObject("A missing object cannot be copied");
    const struct Copying {
        const Object* original;
        ~Copying() { original->ForgetCopy(); } // runs even if the copying throws
    } copying{original};
    const Keep<Object> copy = original->CopyTree();
    // Needs the whole tree to be copied first, because a reference may point to an object that
    // comes later in it. It also has to precede `UpdateActive`, whose hooks would otherwise see
    // references into the original.
    original->FinishCopy();
    copy->Link(parent);
    copy->UpdateActive();
    return copy;
}

// Copies values only, and notes each twin in the original's `_copy`, by which `FinishCopy` finds
// it. No hooks of the twins are called here, since the new objects are linked directly and stay
// inactive until `Copy` activates them.
Keep<Object> Object::CopyTree() const {
    const Keep<Object> copy(new Object(_name));
    _copy = copy;
    copy->_layer = _layer;
    copy->_activeSelf = _activeSelf;
    copy->_hasRect = _hasRect;
    copy->_position = _position;
    copy->_scale = _scale;
    copy->_rotation = _rotation;
    copy->_layout = _layout;
    copy->_components.reserve(_components.size());
    for (const auto& component : _components) {
        if (component->_removed) continue;
        const ClassInfo& type = component->Class();
        const Keep<Component> twin(type.New());
        twin->_owner = copy.Get();
        twin->_enabled = component->_enabled;
        // The copy gets a number of its own, so its updates come after those of components that
        // already exist.
        twin->_serial = SceneLists::NextSerial();
        component->_copy = twin;
        for (const Field& field : type.All())
            field.kind->assign(field.In(twin.Get()), field.In(component.Get()));
        copy->_components.push_back(twin);
    }
    copy->_children.reserve(_children.size());
    for (const auto& child : _children) {
        if (child->_doomed) continue;
        copy->_children.push_back(child->CopyTree());
        copy->_children.back()->_parent = copy;
    }
    return copy;
}

// Redirects one value of a copied component in place. Example: a copied field still refers to the
// original's child "Icon", and is set to the "Icon" in the copy. A target outside the copied tree
// has no copy, so that reference stays as it is. Lists and records are searched down to the
// references within them.
void SceneLists::PointIntoCopy(const Kind& kind, void* member) {
    switch (kind.shape) {
    case Shape::Reference: {
        Counted* target = kind.getReference(member);
        if (!target) return;
        Counted* copy = CopyOf(target, &kind.target() == &Object::StaticClass());
        if (copy) kind.setReference(member, copy);
        return;
    }
    case Shape::List:
    case Shape::Map:
    case Shape::Optional:
        for (std::size_t i = 0, count = kind.count(member); i < count; ++i)
            PointIntoCopy(*kind.element, kind.at(member, i));
        return;
    case Shape::Record:
        for (const Field& field : kind.fields().All()) PointIntoCopy(*field.kind, field.In(member));
        return;
    default:
        return;
    }
}

void Object::FinishCopy() const {
    for (const auto& component : _components) {
        if (!component->_copy) continue;
        for (const Field* field : component->Class().References())
            SceneLists::PointIntoCopy(*field->kind, field->In(component->_copy));
        // By now this component's own references are redirected, but those of components later in
        // the tree may still point into the original.
        component->_copy->CopyState(*component);
    }
    for (const auto& child : _children)
        if (child->_copy) child->FinishCopy();
}

// A `_copy` that is set means that the object or component belongs to the running copy. One left
// over from an earlier run would be mistaken for that, so this visits the whole tree, including
// what `CopyTree` has left out.
void Object::ForgetCopy() const {
    _copy = nullptr;
    for (const auto& component : _components) component->_copy = nullptr;
    for (const auto& child : _children) child->ForgetCopy();
}

void Object::Destroy(float afterSeconds) {
    if (_ending || !Exists()) return;
    // Only an immediate request dooms the object. With a delay, it can still be copied along with
    // its parent until its time comes.
    if (afterSeconds <= 0) _doomed = true;
    SceneLists::DestroyLater(this, afterSeconds);
}

void Object::DestroyNow() {
    if (_ending || !Exists()) return;
    // `_ending` turns further calls from hooks into no-ops, keeps `SetParent` from moving the
    // object away, and keeps `UpdateActive` from activating it again.
    _ending = _doomed = true;
    const Keep<Object> self(this);
    std::vector<Keep<Object>> objects;
    ListObjects(objects);
    // Clears all flags before the first hook runs, so that no hook finds a part of the tree still
    // active.
    for (const auto& object : objects) object->_active = false;
    // True for an object that isn't to be destroyed any more, because a hook has moved it out of this tree.
    const auto isSaved = [this](const Keep<Object>& object) { return !object->IsBelow(this); };
    // Goes through a copy of the list, because a hook may add or remove components meanwhile.
    for (const auto& object : objects)
        for (const auto& component : std::vector(object->_components)) Scene::Refresh(*component);
    for (const auto& object : objects) {
        if (isSaved(object)) continue;
        object->_ending = true;
        for (const auto& component : std::vector(object->_components)) Scene::End(*component);
    }
    // What remains are the objects that have ended and still lie below this one. Saved objects
    // live on under their new parent.
    std::erase_if(objects, [&](const Keep<Object>& object) { return !object->_ending || isSaved(object); });
    // A hook may have put further objects below this one. They are destroyed, too.
    const auto stray = [&objects]() -> Keep<Object> {
        for (const auto& object : objects)
            for (const auto& child : object->_children)
                if (!child->_ending) return child;
        return nullptr;
    };
    while (const Keep<Object> child = stray()) child->DestroyNow();
    // Ends all these objects and their components before the first of their `Destroyed` events is raised. So
    // each listener finds that every `Ref` into the tree tests false.
    for (const auto& object : objects) {
        for (const auto& component : object->_components) component->Counted::End();
        object->Counted::End();
    }
    for (const auto& object : objects) {
        // An exception from one listener is logged, so that the remaining objects still raise
        // their events.
        try {
            if (object->_destroyedEvent) object->_destroyedEvent->Raise();
        } catch (...) {
            LogException("The end of " + object->_name, Failure::Current());
        }
    }
    // Only the top of the tree is taken out of its list; the objects below stay linked to it, and
    // are handed over with it.
    SceneLists::KeepUntilFrameEnd(Unlink());
}

Event<>& Object::Destroyed() {
    if (!_destroyedEvent) _destroyedEvent = std::make_unique<Event<>>();
    return *_destroyedEvent;
}

// Drops the owning pointers from the bottom up, without calling hooks or raising events itself.
void Object::ReleaseParts() {
    for (const auto& child : _children) child->ReleaseParts();
    _children.clear();
    _components.clear();
    _parent = nullptr;
}

void Object::ListObjects(std::vector<Keep<Object>>& list) {
    list.emplace_back(this);
    for (const auto& child : _children) child->ListObjects(list);
}

void Object::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    UpdateActive();
    TellParent();
}

void Object::UpdateActive() {
    // An object without a parent depends on its own flag alone. Below an inactive parent,
    // `SetActive(true)` changes just `_activeSelf`, and the object becomes active later, together
    // with the parent.
    const bool active = _activeSelf && !_ending && (!_parent || _parent->_active);
    if (active == _active) return;
    std::vector<Keep<Object>> changed;
    const auto mark = [&](const auto& self, Object& object) -> void {
        object._active = active;
        changed.emplace_back(&object);
        for (const auto& child : object._children)
            if (child->_activeSelf && !child->_ending && child->_active != active) self(self, *child);
    };
    // Marks the whole tree before any component reacts, so that hooks see the final flags of all
    // these objects. A child whose own flag is off is skipped with everything below it.
    mark(mark, *this);
    for (const auto& object : changed)
        for (std::size_t i = 0; i < object->_components.size(); ++i) {
            // The Keep holds the component even if its hook removes it from the list.
            const Keep<Component> component = object->_components[i];
            Scene::Refresh(*component);
        }
}

void Object::SetLayerBelow(int layer) {
    _layer = layer;
    for (const auto& child : _children) child->SetLayerBelow(layer);
}

// --- Parent and children ---

void Object::Link(Object* parent) {
    // Doesn't take the object out of a former list; the caller has to do that first. The parent's
    // hook comes last, when the object is already in its place.
    _parent = parent;
    (parent ? parent->_children : SceneLists::roots).emplace_back(this);
    if (_hasRect)
        MarkResized();
    else
        MarkMoved();
    TellParent();
}

Keep<Object> Object::Unlink() {
    // The list may hold the last Keep. `_parent` isn't cleared, so `TellParent` still reaches the
    // former parent.
    const Keep<Object> self(this);
    auto& siblings = _parent ? _parent->_children : SceneLists::roots;
    std::erase_if(siblings, [this](const Keep<Object>& o) { return o.Get() == this; });
    TellParent();
    return self;
}

std::size_t Object::Index() const {
    const auto& siblings = _parent ? _parent->_children : SceneLists::roots;
    return static_cast<std::size_t>(
        std::ranges::find_if(siblings, [this](auto& o) { return o.Get() == this; }) - siblings.begin());
}

void Object::SetIndex(std::size_t index) {
    auto& siblings = _parent ? _parent->_children : SceneLists::roots;
    const std::size_t from = Index();
    // An object that is in no list gets the list's size from `Index`, and there is nothing to
    // move.
    if (from >= siblings.size()) return;
    // Limits the index to the last place, on which `SetLast` relies. With children A B C D, moving
    // A to 2 gives B C A D, and moving D to 1 gives A D B C.
    const std::size_t to = std::min(index, siblings.size() - 1);
    const auto begin = siblings.begin();
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
    if (from != to) TellParent();
}

// An object counts as below itself. `SetParent` thereby refuses an object as its own parent, and
// `DestroyNow` never takes its own top object for a saved one.
bool Object::IsBelow(const Object* other) const {
    for (const Object* object = this; object; object = object->_parent)
        if (object == other) return true;
    return false;
}

void Object::SetParent(ParentRef below) {
    Object* const parent = below;
    if (parent == _parent || _ending || !Exists()) return;
    if (parent && parent->IsBelow(this)) throw std::logic_error("\"" + _name + "\" cannot lie below itself");
    const Keep<Object> self(this);
    // A Ref, because `Link` calls the new parent's hook, which may destroy the former parent.
    const Ref<Object> before = _parent;
    auto& siblings = _parent ? _parent->_children : SceneLists::roots;
    std::erase(siblings, self); // finds nothing if NewApart has just made the object
    Link(parent);
    // Calls the former parent's hook only after the object has its new parent, because the hook may destroy
    // any of these objects.
    if (before) before->CallHook(HookChildrenChanged);
    UpdateActive();
}

void Object::MoveTo(ParentRef below) {
    Object* const parent = below;
    // The world values must be read before the parent changes.
    const Vector3 position = Position();
    const float rotation = WorldRotation();
    const Vector3 scale = WorldScale();
    SetParent(parent);
    const Vector3 above = parent ? parent->WorldScale() : Vector3(1, 1, 1);
    // A world scale of 2 below a parent with scale 4 gives a local scale of 0.5. If the parent's
    // scale is 0 on an axis, no local scale can restore the old size, so the local one is kept.
    const auto share = [](float whole, float part, float old) { return part != 0 ? whole / part : old; };
    SetScale({share(scale.x, above.x, _scale.x), share(scale.y, above.y, _scale.y),
              share(scale.z, above.z, _scale.z)});
    SetWorldRotation(rotation);
    SetPosition(position);
}

// The object's rotation relative to its parent stays as it was.
void Object::PlaceIn(ParentRef parent) {
    SetParent(parent);
    SetLocalPosition({});
    SetScale(1);
}

Object* Object::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& child : _children)
        if (child->_name == name) {
            if (slash == std::string_view::npos) return child;
            // If the rest of the path isn't found here, the search goes on with the next child of
            // the same name.
            if (Object* found = child->Find(path.substr(slash + 1))) return found;
        }
    return nullptr;
}

Object* Object::FindBelow(std::string_view name) const {
    // Children are compared as they are queued, so a whole level is checked before the next one.
    // The starting object's own name isn't compared.
    std::deque<const Object*> queue{this};
    while (!queue.empty()) {
        const Object* object = queue.front();
        queue.pop_front();
        for (const auto& child : object->_children) {
            if (child->_name == name) return child;
            queue.push_back(child);
        }
    }
    return nullptr;
}

// --- Components ---

Component* Object::Add(const ClassInfo& type) {
    if (!type.CanBeMade()) throw std::logic_error(std::string(type.Name()) + " cannot be made by itself");
    const Keep<Component> component(type.New());
    component->_owner = this;
    component->_serial = SceneLists::NextSerial();
    _components.push_back(component);
    // On an active object this already calls OnCreated and OnEnabled, so owner, number and list
    // entry have to be in place.
    Scene::Refresh(*component);
    return component;
}

// Also finds a component that is marked as removed but still in the list; `GetOrAdd` filters those
// out.
Component* Object::Get(const ClassInfo& type) const {
    for (const auto& component : _components)
        if (component->Class().IsA(type)) return component;
    return nullptr;
}

bool Object::IsA(const Component* component, const ClassInfo& type) {
    return component->Class().IsA(type);
}

void Object::TellParent() const {
    if (_parent) _parent->CallHook(HookChildrenChanged);
}

void Object::CallHook(int hook) {
    if (!_active) return;
    // Reads the size anew each time, because a hook may add or remove components. One added at the
    // end is still reached in this pass.
    for (std::size_t i = 0; i < _components.size(); ++i) {
        if (!_components[i]->_live || !_components[i]->Class().Has(static_cast<Hook>(hook))) continue;
        const Keep<Component> component = _components[i];
        if (hook == HookRectChanged)
            SceneLists::Guard(*component, "OnRectChanged", [&] { component->OnRectChanged(); });
        else
            SceneLists::Guard(*component, "OnChildrenChanged", [&] { component->OnChildrenChanged(); });
    }
}
