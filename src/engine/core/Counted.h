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

/// Thrown when a handle is used whose object is gone. Inside a promise chain it rejects the chain.
class MissingObject : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissingObject(const std::type_info& type);

/// Says which objects still exist. A handle remembers a slot and the slot's age; ending an object makes the
/// slot older, so that every handle to it is out of date at once, wherever it is kept.
struct HandleTable {
    static std::uint32_t Take();
    static void End(std::uint32_t slot);
    static constinit inline std::uint32_t* ages = nullptr;
};

/// The base of everything that handles and callbacks point to: scene objects, components, services, models.
/// Existing and having memory are two things: a window that was destroyed no longer exists, yet its memory
/// stays until the last callback or coroutine that holds it has run. Made with Make, used on the main thread.
class Counted {
public:
    Counted(const Counted&) = delete;
    Counted& operator=(const Counted&) = delete;

    bool Exists() const { return !_ended; }
    /// How many hold its memory.
    int Keepers() const { return static_cast<int>(_keeps); }
    /// How many of them there are in memory, ended or not: for tests that look for leaks.
    static int Living();
    /// Stands for any object that is gone.
    static Counted* Gone();

    /// Something (a tween, say) wants to hear at once when this object ends.
    void MarkTied() { _tied = true; }
    static inline void (*onTiedEnded)(Counted&) = nullptr;

protected:
    Counted();
    virtual ~Counted();

    /// From here on every handle to this object tests false.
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

/// The handle that fields hold. It does not keep the object: it tests false once the object is gone, and
/// using it then throws MissingObject.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object)
        : _object(object) {
        if (!object) return; // an object that has ended gives a handle that is out of date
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

    /// True when it once pointed to something, even if that is gone now.
    bool WasSet() const { return _object; }

private:
    T* _object = nullptr;
    std::uint32_t _slot = 0;
    std::uint32_t _age = 0;
};

/// Keeps the memory of an object, whether or not the object still exists.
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

/// Whose a tween, a wait or a step is: nobody's, or an object's. A handle whose object is gone is not taken
/// for nobody, so that what is tied to it is over at once.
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
        if (handle.WasSet() && !_object) _object = Counted::Gone();
    }
    /// For the other holders of objects, such as Keep.
    template <class Holder>
        requires std::is_class_v<Holder> && std::is_convertible_v<const Holder&, Counted*>
    OwnerRef(const Holder& holder)
        : _object(holder) {}
    /// Where nobody makes no sense, as for what a tween moves.
    static OwnerRef OrGone(Counted* object) { return object ? object : Counted::Gone(); }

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

/// A callback that captures something must name the object it belongs to, so that nothing it uses is gone
/// when it runs. Functions without captures need no owner.
template <class F>
concept Captureless = std::is_empty_v<std::remove_cvref_t<F>> ||
                      std::is_function_v<std::remove_pointer_t<std::remove_cvref_t<F>>>;
