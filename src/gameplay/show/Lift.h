#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Draws an object and its children in the foreground, until the Lift is released or destroyed.
class Lift {
public:
    Lift() = default;
    Lift(Object* object, int order);
    Lift(Lift&& other) noexcept;
    Lift& operator=(Lift&& other) noexcept;
    ~Lift() { Release(); }

    void Release();

private:
    Ref<SortingGroup> _group;
    SortingLayer _formerLayer = SortingLayer::Default;
    int _formerOrder = 0;
};
