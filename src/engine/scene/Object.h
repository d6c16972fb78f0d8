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

/// Layers of objects. `Pointer::OverBlockingInterface` ignores the objects in LayerNotBlocking.
enum Layers : int { LayerDefault = 0, LayerUI = 5, LayerNotBlocking = 8 };

/// The position and size of an interface object, relative to its parent's rectangle. `position` is in the
/// parent's units, `sizeOffset` in the object's own. The anchors are shares of the parent's rectangle, and
/// the pivot is a share of the object's own: 0 is the left or lower edge, 1 the right or upper edge.
struct Layout2D {
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Vector2 position; ///< the pivot's position relative to the anchors (see `Object::AnchorPoint`)
    Vector2 sizeOffset{100, 100}; ///< how much larger the object is than the area between its anchors
    bool operator==(const Layout2D&) const = default;
};

/// The parent for an object that is made or moved; null stands for the scene's root. A parent that no longer
/// exists throws MissingObject. Otherwise, a late callback of a closed window could put objects into the
/// scene that nobody removes.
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

/// A node of the scene's tree, with a name, a position, a list of children, and components that define what
/// it shows and does. World objects and interface objects are in the same tree; interface objects are those
/// with a rectangle.
///
/// New and Copy make objects, which their parent or the scene owns. Destroy ends an object at the end of a
/// frame, and DestroyNow at once. Then every Ref to the object, to its components and to the objects below it
/// tests false. Their memory may stay longer: see Counted.
class Object final : public Counted {
public:
    static const ClassInfo& StaticClass();

    static Object* New(std::string name, ParentRef parent = {});
    /// Makes an interface object, which has a rectangle.
    static Object* NewRect(std::string name, ParentRef parent = {});
    /// Makes an inactive object outside of the scene: no hooks are called for it and the objects below it,
    /// and no search in the scene finds them. Templates are kept below such objects.
    static Keep<Object> NewApart(std::string name);
    /// Copies an object with its components and the objects below it. References within the copied tree point
    /// into the copy. The copy also gets the original's own active flag.
    static Object* Copy(const Object* original, ParentRef parent = {});

    void Destroy(float afterSeconds = 0);
    void DestroyNow();
    /// True once `Destroy` was called for the object itself, without a delay.
    bool Doomed() const { return _doomed; }
    /// Raised when the object is destroyed.
    Event<>& Destroyed();

    const std::string& Name() const { return _name; }
    void SetName(std::string_view name) { _name = name; }

    bool ActiveSelf() const { return _activeSelf; }
    /// True if the object's own flag and those of all its parents are set.
    bool Active() const { return _active; }
    void SetActive(bool active);

    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerBelow(int layer); ///< sets the layer of this object and of all objects below it

    // --- Parent and children ---

    Object* Parent() const { return _parent; }
    std::size_t ChildCount() const { return _children.size(); }
    Object* Child(std::size_t i) const { return i < _children.size() ? _children[i].Get() : nullptr; }
    const std::vector<Keep<Object>>& Children() const { return _children; }
    std::size_t Index() const;
    void SetIndex(std::size_t index);
    void SetFirst() { SetIndex(0); }
    void SetLast() { SetIndex(~std::size_t(0)); }
    bool IsBelow(const Object* other) const;

    /// Changes the parent, but doesn't convert the position, so the object may jump on the screen. Null means
    /// the scene's root.
    void SetParent(ParentRef parent);
    /// Changes the parent, and keeps the object's position, rotation and scale in the world.
    void MoveTo(ParentRef parent);
    /// Changes the parent, and sets the local position to 0 and the scale to 1.
    void PlaceIn(ParentRef parent);

    /// Finds a child by its name, or an object further below by a path such as "Panel/Title". Null if there
    /// is none.
    Object* Find(std::string_view path) const;
    /// The nearest object below this one with this name, by a breadth-first search. Null if there is none.
    Object* FindBelow(std::string_view name) const;

    // --- Components ---

    template <class T>
    T* Add() {
        return static_cast<T*>(Add(T::StaticClass()));
    }
    /// The object's first component of this class, of a derived class, or with this interface. Null if there
    /// is none.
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
    /// The first component of this class on this object or below it, depth first in the order of the
    /// children. Objects that aren't active are left out.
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
    /// The component of this class on this object, or else on the nearest parent that has one. Null if there
    /// is none.
    template <class T>
    T* NearestAbove() const {
        for (const Object* object = this; object; object = object->_parent)
            if (T* component = object->Get<T>()) return component;
        return nullptr;
    }

    Component* Add(const ClassInfo& type);
    Component* Get(const ClassInfo& type) const;
    const std::vector<Keep<Component>>& Components() const { return _components; }

    // --- Position, rotation and scale ---

    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    /// The rotation relative to the parent, counter-clockwise, from 0 up to 360 degrees.
    float Rotation() const;
    void SetRotation(float degrees);
    Vector3 Scale() const { return _scale; }
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale({scale, scale, scale}); }

    Vector3 Position() const; ///< the position in the world
    void SetPosition(Vector3 world);
    float WorldRotation() const;
    void SetWorldRotation(float degrees);
    Vector3 WorldScale() const; ///< the product of this object's scale and those of all its parents
    const Affine& ToWorld() const;
    Vector3 ToWorld(Vector3 local) const;
    Vector3 ToLocal(Vector3 world) const;

    // --- Rectangle ---

    bool HasRect() const { return _hasRect; }
    const Layout2D& Layout() const { return _layout; }
    void SetLayout(const Layout2D& layout);
    Vector2 AnchoredPosition() const { return _layout.position; }
    void SetAnchoredPosition(Vector2 position);
    Vector2 SizeOffset() const { return _layout.sizeOffset; }
    void SetSizeOffset(Vector2 size);
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetPivotInPlace(Vector2 pivot); ///< changes the pivot, but doesn't move the rectangle
    Vector2 Size() const;
    void SetSize(Vector2 size); ///< changes the size, but not the anchors
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    /// Sets the distance of the lower left corner from the lower left anchor, and of the upper right corner
    /// from the upper right anchor.
    void SetOffsets(Vector2 lower, Vector2 upper);
    /// The rectangle in the object's own units, relative to its pivot.
    Rect OwnRect() const;
    /// The rectangle's corners in world coordinates: bottom left, top left, top right, bottom right.
    void Corners(Vector3 (&corners)[4]) const;

    /// True if the object's place or size in the world may have changed after the last ClearMoved.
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

// Included here, because code that uses objects also needs components. The line stands at the end, because
// Component.h needs the class Object.
#include "engine/scene/Component.h"
