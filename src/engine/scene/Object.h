#pragma once

#include "engine/core/Counted.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class ClassInfo;
class Component;
class Object;

/// What an object counts as when something asks what lies under the pointer.
enum Layers : int { LayerDefault = 0, LayerUI = 5, LayerNotBlocking = 8 };

/// How an interface object lies in its parent's rectangle, in canvas units.
struct Layout2D {
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 position;             ///< of the pivot, from where the anchors put it
    Vector2 sizeOffset{100, 100}; ///< the size, beyond what the anchors span
    bool operator==(const Layout2D&) const = default;
};

/// Below what an object is put: nothing means the scene's root. What is gone throws MissingObject, or else
/// the late step of a closed window would leave things in the scene that nobody takes away.
class ParentRef {
public:
    ParentRef() = default;
    ParentRef(std::nullptr_t) {}
    ParentRef(Object* object);
    ParentRef(const Ref<Object>& object);
    ParentRef(const Keep<Object>& object);
    operator Object*() const { return _object; }

private:
    Object* _object = nullptr;
};

/// A node of the scene: a name, a place, children in order, and components that make it something. Scene and
/// interface share one world; objects with a rectangle are interface ones.
///
/// Objects are made by New or Copy and owned by the scene. Destroy takes effect at the end of the frame,
/// DestroyNow at once; in both cases every Ref to the object, its components and its descendants then tests
/// false, while memory that callbacks hold stays.
class Object final : public Counted {
public:
    static const ClassInfo& StaticClass();

    static Object* New(std::string name, ParentRef parent = {});
    /// An interface object, with a rectangle.
    static Object* NewRect(std::string name, ParentRef parent = {});
    /// An object outside of the scene that is never active: nothing below it runs a hook or is found by a
    /// search. Templates lie below one.
    static Keep<Object> NewApart(std::string name);
    /// Copies a template or a live object with its components' present values and its children. References
    /// inside the copied tree point into the copy; the active flag is taken over.
    static Object* Copy(const Object* original, ParentRef parent = {});

    void Destroy(float afterSeconds = 0);
    void DestroyNow();
    /// Destroy was asked for; until the frame's end the object is still found and counted.
    bool Doomed() const { return _doomed; }
    /// Raised when the object ends.
    Event<>& Destroyed();

    const std::string& Name() const { return _name; }
    void SetName(std::string_view name) { _name = name; }

    bool ActiveSelf() const { return _activeSelf; }
    /// By itself and all its parents.
    bool Active() const { return _active; }
    void SetActive(bool active);

    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerBelow(int layer); ///< with all descendants

    // --- The tree ---

    Object* Parent() const { return _parent; }
    std::size_t ChildCount() const { return _children.size(); }
    Object* Child(std::size_t i) const { return i < _children.size() ? _children[i].Get() : nullptr; }
    const std::vector<Keep<Object>>& Children() const { return _children; }
    std::size_t Index() const;
    void SetIndex(std::size_t index);
    void SetFirst() { SetIndex(0); }
    void SetLast() { SetIndex(~std::size_t(0)); }
    bool IsBelow(const Object* other) const;

    /// Keeps the local placement, so that the object may jump on the screen. No parent: the scene's root.
    void SetParent(ParentRef parent);
    /// Keeps the place on the screen.
    void MoveTo(ParentRef parent);
    /// Local position 0 and scale 1 under the new parent.
    void PlaceIn(ParentRef parent);

    /// A child by its name, or by names joined with "/".
    Object* Find(std::string_view path) const;
    /// The nearest descendant of this name, breadth first.
    Object* FindBelow(std::string_view name) const;

    // --- Components ---

    template <class T>
    T* Add() {
        return static_cast<T*>(Add(T::StaticClass()));
    }
    /// By class, base class, or interface: the first that fits, null if none does.
    template <class T>
    T* Get() const {
        if constexpr (requires { T::StaticClass(); })
            return static_cast<T*>(Get(T::StaticClass()));
        else
            for (const auto& component : _components)
                if (T* fitting = dynamic_cast<T*>(component.Get())) return fitting;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd() {
        for (T* component : GetAll<T>())
            if (!component->Removed()) return component;
        return Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    /// Own ones first, then depth first in the children's order.
    template <class T>
    T* FirstBelow() const {
        return FirstBelow<T>(false);
    }
    template <class T>
    T* FirstBelowOrInactive() const {
        return FirstBelow<T>(true);
    }
    template <class T>
    std::vector<T*> AllBelow() const {
        std::vector<T*> found;
        if (_active) CollectBelow(found, false);
        return found;
    }
    template <class T>
    std::vector<T*> AllBelowOrInactive() const {
        std::vector<T*> found;
        CollectBelow(found, true);
        return found;
    }
    /// On this object or the nearest parent that has one.
    template <class T>
    T* NearestAbove() const {
        for (const Object* object = this; object; object = object->_parent)
            if (T* component = object->Get<T>()) return component;
        return nullptr;
    }

    Component* Add(const ClassInfo& type);
    Component* Get(const ClassInfo& type) const;
    const std::vector<Keep<Component>>& Components() const { return _components; }

    // --- Space ---

    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    float Rotation() const; ///< local, from 0 up to 360 degrees; positive turns x towards y
    void SetRotation(float degrees);
    Vector3 Scale() const { return _scale; }
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale({scale, scale, scale}); }

    Vector3 Position() const; ///< in the world
    void SetPosition(Vector3 world);
    float WorldRotation() const;
    void SetWorldRotation(float degrees);
    Vector3 WorldScale() const; ///< all scales up to the root multiplied
    const Affine& ToWorld() const;
    Vector3 ToWorld(Vector3 local) const;
    Vector3 ToLocal(Vector3 world) const;

    // --- Rectangle; in the object's own units, around its pivot ---

    bool HasRect() const { return _hasRect; }
    const Layout2D& Layout() const { return _layout; }
    void SetLayout(const Layout2D& layout);
    Vector2 AnchoredPosition() const { return _layout.position; }
    void SetAnchoredPosition(Vector2 position);
    Vector2 SizeOffset() const { return _layout.sizeOffset; }
    void SetSizeOffset(Vector2 size);
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetPivotInPlace(Vector2 pivot); ///< without moving the rectangle
    Vector2 Size() const;
    void SetSize(Vector2 size); ///< with the anchors kept
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    /// Of the lower left corner from the lower left anchor, and of the upper right one from the upper right.
    void SetOffsets(Vector2 lower, Vector2 upper);
    Rect OwnRect() const;
    /// Bottom left, top left, top right, bottom right; in the world.
    void Corners(Vector3 (&corners)[4]) const;

    /// Moved, turned, scaled or resized since ClearMoved, by itself or with a parent.
    bool Moved() const { return _moved; }
    void ClearMoved() { _moved = false; }

private:
    friend class Scene;
    friend struct SceneLists;
    friend class Component;

    explicit Object(std::string name);
    ~Object() override;

    template <class T>
    void Collect(std::vector<T*>& found) const {
        for (const auto& component : _components)
            if (T* fitting = Cast<T>(component.Get())) found.push_back(fitting);
    }
    template <class T>
    void CollectBelow(std::vector<T*>& found, bool inactiveToo) const {
        Collect(found);
        for (const auto& child : _children)
            if (inactiveToo || child->_active) child->CollectBelow(found, inactiveToo);
    }
    template <class T>
    T* FirstBelow(bool inactiveToo) const {
        if (!inactiveToo && !_active) return nullptr;
        if (T* own = Get<T>()) return own;
        for (const auto& child : _children)
            if (T* found = child->FirstBelow<T>(inactiveToo)) return found;
        return nullptr;
    }
    template <class T>
    static T* Cast(Component* component) {
        if constexpr (requires { T::StaticClass(); })
            return IsA(component, T::StaticClass()) ? static_cast<T*>(component) : nullptr;
        else
            return dynamic_cast<T*>(component);
    }
    static bool IsA(const Component* component, const ClassInfo& type);

    static Object* Make(std::string name, Object* parent, bool rect);
    Keep<Object> CopyTree() const;
    void FinishCopy() const;
    void ForgetCopy() const;
    void ListObjects(std::vector<Keep<Object>>& list);
    void UpdateActive();
    void Link(Object* parent);
    Keep<Object> Unlink();
    void ReleaseParts();

    void MarkMoved();
    void MarkResized();
    void TellParent() const;
    void CallHook(int hook);
    Vector2 AnchorPoint() const;
    Vector2 ParentSize() const;

    std::string _name;
    Object* _parent = nullptr;
    std::vector<Keep<Object>> _children;
    std::vector<Keep<Component>> _components;
    std::unique_ptr<Event<>> _destroyedEvent;
    mutable Object* _copy = nullptr;
    int _layer = LayerDefault;
    bool _activeSelf = true;
    bool _active = false;
    bool _doomed = false;
    bool _ending = false;
    bool _hasRect = false;
    bool _moved = true;
    bool _keptAcrossScenes = false;

    Vector3 _position;
    Vector3 _scale{1, 1, 1};
    float _rotation = 0;
    Layout2D _layout;
    mutable Affine _toWorld;
    mutable float _depth = 0;
    mutable bool _placeKnown = false;
};

// Whoever uses objects uses components; Object.h comes first because components hold handles to objects.
#include "engine/scene/Component.h"
