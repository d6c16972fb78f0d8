#pragma once

#include "core/ChipType.h"
#include "engine/core/Geometry.h"

#include <string_view>

class Combination;
class Object;

/// What the player sees of one chip. The chip's rules tell it what happens, and never wait for it: how long a
/// clip holds up a rule stands in ChipClips. A component beside the chip that is also a ChipLook is found by
/// itself; without one, and on a headless board, nothing is shown.
class ChipLook {
public:
    virtual ~ChipLook() = default;

    /// The chip became this kind.
    virtual void Paint(ChipType kind) {}
    /// A new chip slides in at the upper edge of its cell and is seen only below it.
    virtual void ComeIn(bool coming) {}
    virtual void SetOrder(int order) {}
    virtual void Hide(bool hidden) {}
    virtual void Appear() {}
    /// Of a kind that moves while it waits: one idle clip after another.
    virtual void Idle() {}
    /// Drawn as one with like chips; a bit for each neighbour that is one, in the order of
    /// CellView::NEAR_CELLS_WITH_CORNERS.
    virtual void Join(unsigned sides) {}
    virtual void Land() {}
    /// It is being taken off the board; `hit` may be null.
    virtual void Collect(const Combination* hit) {}
    /// A copy of it flies to the cell where its match makes a bomb.
    virtual void BecomeBomb(Vector2Int place, float seconds) {}
    virtual void ShakeBoard() {}

    // --- Bombs ---

    /// The decoration of upgraded bombs; 1 is none.
    virtual void ShowLevel(int level) {}
    /// Two bombs were swapped, and this is where they go off.
    virtual void MeetBomb() {}
    /// Swings around the other bomb until both are one.
    virtual void MergeWith(Object* other, float seconds) {}
    /// Both halves of a line bomb leave, one along the direction and one against it.
    virtual void FlyApart(Vector2Int direction) {}
    /// From a light ball to a chip of this kind.
    virtual void ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) {}
    virtual void HideRays() {}

    virtual void Play(std::string_view clip, bool loop) {}

    static ChipLook& Nothing();
};
