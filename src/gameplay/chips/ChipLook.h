#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Geometry.h"

#include <span>
#include <string_view>

class Combination;
class Object;

/// What the player sees of one chip. The chip's rules tell it what happens, and never wait for it: how long a
/// clip holds up a rule stands in ChipClips. The chip finds its look among the components of its object;
/// without one, and on a headless board, nothing is shown.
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

    // --- Blockers ---

    /// A hit that leaves it standing.
    virtual void Hit() {}
    /// It has given one of the things it holds to a goal.
    virtual void Yield() {}
    /// Of a kind whose size the level chooses.
    virtual void Resize(Vector2Int cells) {}
    virtual void ShowHitPoints(int left, int most) {}
    /// The number written on it, and how full its bar is.
    virtual void ShowCount(int count, float share) {}
    virtual void SetSkin(ChipColor color) {}
    /// What it holds, place by place; UNDEFINED where something was taken.
    virtual void ShowItems(std::span<const ChipColor> items) {}
    /// Reaches so many cells this way; when it gets shorter that takes so many seconds.
    virtual void Stretch(Vector2Int direction, int length, float seconds) {}
    /// Rides off one end of its belt, in this direction, while it is seen to come in at the other.
    virtual void LeaveBelt(Vector2Int direction, float seconds) {}
    /// Where things land that fly to it, seen from its own cell.
    virtual Vector2 LandingPoint() const { return {}; }
    /// Dresses what it sends over the board, by a name in templates/Missiles.
    virtual ChipLook& Launch(Object* missile, std::string_view name) { return Nothing(); }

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
