#pragma once

#include "engine/core/Kind.h"
#include "engine/core/OrderedMap.h"

#include <iterator>
#include <vector>

[[noreturn]] void ThrowMissingRecord();

/// A record that may be absent. Its class may be incomplete, so a record can contain another one of its own
/// class. Using an absent record throws std::out_of_range.
template <class T>
class Maybe {
public:
    Maybe() = default;
    Maybe(std::nullptr_t) {}
    Maybe(const T& value) { Hold(new T(value)); }
    Maybe(T&& value) { Hold(new T(std::move(value))); }
    Maybe(const Maybe& other)
        : _value(other._value ? other._ways->copy(*other._value) : nullptr)
        , _ways(other._ways) {}
    Maybe(Maybe&& other) noexcept
        : _value(std::exchange(other._value, nullptr))
        , _ways(other._ways) {}
    Maybe& operator=(Maybe other) noexcept {
        std::swap(_value, other._value);
        std::swap(_ways, other._ways);
        return *this;
    }
    ~Maybe() {
        if (_value) _ways->destroy(_value);
    }

    explicit operator bool() const { return _value; }
    bool operator==(std::nullptr_t) const { return !_value; }
    /// The record, or null if it is absent.
    T* Get() { return _value; }
    const T* Get() const { return _value; }
    T* operator->() { return Present(); }
    const T* operator->() const { return Present(); }
    T& operator*() { return *Present(); }
    const T& operator*() const { return *Present(); }

    /// The record; if it is absent, constructs it first.
    T& Make() {
        if (!_value) Hold(new T());
        return *_value;
    }

private:
    struct Ways {
        T* (*copy)(const T&);
        void (*destroy)(T*);
    };

    void Hold(T* value) {
        static constexpr Ways ways{[](const T& from) { return new T(from); }, [](T* held) { delete held; }};
        _value = value;
        _ways = &ways;
    }
    T* Present() const {
        if (!_value) ThrowMissingRecord();
        return _value;
    }

    T* _value = nullptr;
    const Ways* _ways = nullptr;
};

/// A list or a map that tells "absent" from "empty".
template <class Container>
class MaybeMany : public Container {
public:
    MaybeMany() = default;
    MaybeMany(std::nullptr_t) {}
    MaybeMany(Container all)
        : Container(std::move(all))
        , _present(true) {}
    MaybeMany(std::initializer_list<std::iter_value_t<decltype(std::declval<Container&>().begin())>> all)
        : Container(all) {}

    explicit operator bool() const { return _present || this->begin() != this->end(); }
    /// Marks the container as present, so that it is written to JSON even if it is empty.
    Container& Make() {
        _present = true;
        return *this;
    }

private:
    bool _present = false;
};

template <class T>
using MaybeList = MaybeMany<std::vector<T>>;
template <class K, class V>
using MaybeMap = MaybeMany<OrderedMap<K, V>>;

namespace kinds {
template <class Holder, class T>
constexpr Kind MakeMaybe() {
    Kind kind;
    kind.shape = Shape::Optional;
    kind.size = sizeof(Holder);
    kind.element = &kindOf<T>;
    kind.assign = [](void* to, const void* from) { As<Holder>(to) = As<Holder>(from); };
    kind.reset = kind.clear = [](void* member) { As<Holder>(member) = nullptr; };
    kind.count = [](const void* member) -> std::size_t { return static_cast<bool>(As<Holder>(member)); };
    kind.append = [](void* member) -> void* { return &As<Holder>(member).Make(); };
    kind.at = [](void* member, std::size_t) -> void* {
        if constexpr (std::is_base_of_v<T, Holder>)
            return static_cast<T*>(&As<Holder>(member));
        else
            return As<Holder>(member).Get();
    };
    return kind;
}
} // namespace kinds

template <class T>
inline constexpr Kind kindOf<Maybe<T>> = kinds::MakeMaybe<Maybe<T>, T>();
template <class Container>
inline constexpr Kind kindOf<MaybeMany<Container>> = kinds::MakeMaybe<MaybeMany<Container>, Container>();
