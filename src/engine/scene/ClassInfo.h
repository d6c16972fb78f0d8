#pragma once

#include "engine/core/FieldTable.h"

class Component;

/// Which hooks a component class really has, so that no frame calls empty ones.
enum Hook : std::uint8_t {
    HookUpdate = 1,
    HookFixedStep = 2,
    HookLateUpdate = 4,
    HookRectChanged = 8,
    HookChildrenChanged = 16
};

/// What is known of a component class at run time: its name, its base, its fields, and how to make one.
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

    /// Members that may point into the tree which a copied component came from.
    const std::vector<const Field*>& References() const;

    /// A class by its name; null if there is none.
    static const ClassInfo* Find(std::string_view name);

private:
    std::vector<const ClassInfo*> _line; ///< from the root class down to this one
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

/// In a component's class, first line: COMPONENT(StarView, Component). In its source:
/// COMPONENT_FIELDS(StarView, FIELD(_icon), FIELD(_count)); members left out are neither in templates nor
/// copied.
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
