#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

class Counted;
template <class T>
class Keep;

/// Thrown when code uses an object that doesn't exist, for example through a `Ref` whose object has ended.
class MissingObject : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissingObject(const std::type_info& type);

/// Tells which objects still exist. Each object has a slot in this table, and a `Ref` stores the slot's index
/// and age. When the object ends, the slot's age is increased, which invalidates every `Ref` to the object at
/// once.
struct HandleTable {
    static std::uint32_t Take();
    static void End(std::uint32_t slot);
    static constinit inline std::uint32_t* ages = nullptr;
};

/// Base class of everything that `Ref`, `Keep` and callbacks point to, such as scene objects, components,
/// services and models. An object can end before its memory is freed: a destroyed window no longer exists,
/// but its memory stays as long as a callback, a coroutine or a `Keep` holds it. All these objects must only
/// be used on the main thread.
class Counted {
public:
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;

    bool Exists() const { return !_ended; }
    /// The number of `Keep` handles that hold this object's memory.
    int Keepers() const { return static_cast<int>(_keeps); }
    /// Counts the `Counted` objects in memory, including those whose `Exists()` is false.
    static int Living();
    /// A shared placeholder for any object that no longer exists.
    static Counted* DestroyedMark();

    /// Makes `End` call `onTiedEnded` for this object. Tweens use that to stop as soon as the object ends.
    void MarkTied() { _tied = true; }
    static inline void (*onTiedEnded)(Counted&) = nullptr;

protected:
    Counted();
    virtual ~Counted();

    /// Ends the object's existence: every `Ref` to it tests false from now on.
    void End();

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Keep;

    std::uint32_t _slot;
    std::uint32_t _age;
    std::uint32_t _keeps = 0;
    bool _ended = false;
    bool _tied = false;
};

/// A weak handle to an object. It tests false as soon as the object no longer exists; `->` then throws
/// `MissingObject`.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object)
        : _object(object) {
        if (!object) return;
        // If the object has ended, the age in the table is already higher than the object's, so this handle
        // tests false.
        _slot = object->_slot;
        _age = object->_age;
    }
    template <class U>
        requires std::is_convertible_v<U*, T*> && (!std::is_same_v<U, T>)
    Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Keep<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    T* Get() const { return _object && HandleTable::ages[_slot] == _age ? _object : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const {
        if (T* object = Get()) return object;
        ThrowMissingObject(typeid(T));
    }
    T& operator*() const { return *operator->(); }

    /// True if the handle was set to an object, even if that object no longer exists.
    bool WasSet() const { return _object; }

private:
    T* _object = nullptr;
    std::uint32_t _slot = 0;
    std::uint32_t _age = 0;
};

/// A strong handle: keeps an object in memory, even after the object has ended.
template <class T>
class Keep {
public:
    Keep() = default;
    Keep(std::nullptr_t) {}
    Keep(T* object)
        : _object(object) {
        Hold();
    }
    Keep(const Keep& other)
        : _object(other._object) {
        Hold();
    }
    Keep(Keep&& other) noexcept
        : _object(std::exchange(other._object, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Keep(const Keep<U>& other)
        : Keep(static_cast<T*>(other.Get())) {}
    ~Keep() { Drop(); }
    Keep& operator=(Keep other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }

    T* Get() const { return _object; }
    operator T*() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }

private:
    void Hold() {
        if (_object) ++static_cast<Counted*>(_object)->_keeps;
    }
    void Drop() {
        if (_object && --static_cast<Counted*>(_object)->_keeps == 0) delete static_cast<Counted*>(_object);
    }
    T* _object = nullptr;
};

/// The owner of a tween, a wait or the like; null for none. A `Ref` whose object no longer exists is
/// converted to `Counted::DestroyedMark()` rather than to null, so that the tween ends, too.
class OwnerRef {
public:
    OwnerRef(std::nullptr_t) {}
    template <std::derived_from<Counted> T>
    OwnerRef(T* object)
        : _object(object)
        , _begin(reinterpret_cast<std::uintptr_t>(object))
        , _size(object ? sizeof(T) : 0) {}
    template <class T>
    OwnerRef(const Ref<T>& handle)
        : OwnerRef(handle.Get()) {
        if (handle.WasSet() && !_object) _object = Counted::DestroyedMark();
    }
    /// Takes the owner from any other class that converts to an object's pointer, such as `Keep`.
    template <class Holder>
        requires std::is_class_v<Holder> && std::is_convertible_v<const Holder&, Counted*>
    OwnerRef(const Holder& holder)
        : _object(holder) {}
    /// Makes an owner of `object`; a null pointer counts as an object that no longer exists.
    static OwnerRef OrDestroyed(Counted* object) { return object ? object : Counted::DestroyedMark(); }

    operator Counted*() const { return _object; }
    bool HasMember(const void* member) const {
        return reinterpret_cast<std::uintptr_t>(member) - _begin < _size;
    }

private:
    Counted* _object = nullptr;
    std::uintptr_t _begin = 0;
    std::size_t _size = 0;
};

template <class T, class... Args>
Keep<T> Make(Args&&... args) {
    return Keep<T>(new T(std::forward<Args>(args)...));
}

/// True for functions without captures. Callbacks, events and promises accept such a function without an
/// owner.
template <class F>
concept Captureless = std::is_empty_v<std::remove_cvref_t<F>> ||
                      std::is_function_v<std::remove_pointer_t<std::remove_cvref_t<F>>>;
