#pragma once

#include "engine/draw/SubtreeStyle.h"

/// Draws a thing of the board, with all that lies below it, in the foreground for as long as this lives: over
/// the shade of a lesson, or over the panels while it flies.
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
