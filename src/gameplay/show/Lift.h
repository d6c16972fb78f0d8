#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Draws an object of the board and everything below it in the foreground, for instance above the shade of a
/// lesson, until the Lift is released or destroyed.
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
