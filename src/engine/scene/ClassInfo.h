#pragma once

#include "engine/core/FieldTable.h"

class Component;

/// Flags for those functions of Component that are only called if the component's class overrides them.
enum Hook : std::uint8_t {
    HookUpdate = 1,
    HookFixedStep = 2,
    HookLateUpdate = 4,
    HookRectChanged = 8,
    HookChildrenChanged = 16
};

/// Describes a component class, or the class Object, at run time.
class ClassInfo : public FieldTable {
public:
    using Maker = Component* (*)();

    ClassInfo(const char* name, const ClassInfo* base, std::ptrdiff_t baseOffset, FieldRows own, Maker make,
              std::uint8_t hooks);

    bool IsA(const ClassInfo& other) const {
        return other._depth < _line.size() && _line[other._depth] == &other;
    }
    const ClassInfo* Parent() const { return _depth ? _line[_depth - 1] : nullptr; }
    bool Has(Hook hook) const { return _hooks & hook; }
    bool CanBeMade() const { return _make; }
    Component* New() const { return _make(); }

    /// The fields that may hold a reference, directly or within another value, such as a list. `Object::Copy`
    /// goes through them, so that references within the copied tree point into the copy.
    const std::vector<const Field*>& References() const;

    /// The class with this name; null if there is none.
    static const ClassInfo* Find(std::string_view name);

private:
    /// All base classes, beginning with the root class, and then this one.
    std::vector<const ClassInfo*> _line;
    std::size_t _depth;
    Maker _make;
    std::uint8_t _hooks;
    mutable std::vector<const Field*> _references;
    mutable bool _referencesKnown = false;
};

template <class T>
ClassInfo::Maker MakerOf() {
    if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
        return nullptr;
    else
        return []() -> Component* { return new T(); };
}

/// Declares a component class: COMPONENT(StarView, Component) is the first line in the class, and
/// COMPONENT_FIELDS(StarView, FIELD(_icon), FIELD(_count)) stands in its source. Templates can't set a member
/// that is left out there, and copies take it over only by `CopyState`.
#define COMPONENT(Type, BaseType)                                                                            \
public:                                                                                                      \
    using Self = Type;                                                                                       \
    using Base = BaseType;                                                                                   \
    static const ClassInfo& StaticClass();                                                                   \
    const ClassInfo& Class() const override {                                                                \
        return StaticClass();                                                                                \
    }                                                                                                        \
                                                                                                             \
private:

#define HAS_HOOK(method, hook)                                                                               \
    (std::is_same_v<decltype(&Self::method), void (Component::*)()> ? 0 : static_cast<int>(hook))

#define COMPONENT_FIELDS(Type, ...)                                                                          \
    const ClassInfo& Type::StaticClass() {                                                                   \
        static constexpr FieldRows rows = {__VA_ARGS__};                                                     \
        static const ClassInfo info(                                                                         \
            #Type, &Base::StaticClass(), BaseOffset<Type, Base>(), rows, MakerOf<Type>(),                    \
            HAS_HOOK(OnUpdate, HookUpdate) | HAS_HOOK(OnFixedStep, HookFixedStep) |                          \
                HAS_HOOK(OnLateUpdate, HookLateUpdate) | HAS_HOOK(OnRectChanged, HookRectChanged) |          \
                HAS_HOOK(OnChildrenChanged, HookChildrenChanged));                                           \
        return info;                                                                                         \
    }                                                                                                        \
    [[maybe_unused]] static const ClassInfo& known##Type = Type::StaticClass()
