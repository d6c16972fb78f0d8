/*
 * Keeps an object's sorting group in the foreground for as long as the Lift holds it, then writes
 * back the saved layer and order. A group added here stays on the object and falls back to the
 * default layer and order 0.
 */
#include "gameplay/show/Lift.h"

#include "engine/scene/Object.h"

Lift::Lift(Object* object, int order)
    : _group(object->Get<SortingGroup>()) {
    if (_group) {
        _formerLayer = _group->layer;
        _formerOrder = _group->order;
    } else {
        _group = object->Add<SortingGroup>();
    }
    _group->layer = SortingLayer::Foreground;
    _group->order = order;
}

Lift::Lift(Lift&& other) noexcept {
    *this = std::move(other);
}

Lift& Lift::operator=(Lift&& other) noexcept {
    if (this == &other) return *this;
    // The group held so far must get its old values back before its pointer is overwritten.
    Release();
    _group = std::exchange(other._group, nullptr);
    _formerLayer = other._formerLayer;
    _formerOrder = other._formerOrder;
    return *this;
}

void Lift::Release() {
    SortingGroup* group = std::exchange(_group, nullptr);
    if (!group) return;
    group->layer = _formerLayer;
    group->order = _formerOrder;
}
