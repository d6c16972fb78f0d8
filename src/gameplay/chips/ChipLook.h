#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Geometry.h"

#include <span>
#include <string_view>

class Combination;
class Object;

/// Draws one chip, or a missile that flies over the board. The rules of the board call these functions when
/// something happens, and never wait for them. If a rule must wait for an animation clip, ChipClips knows the
/// clip's length.
class ChipLook {
public:
    virtual ~ChipLook() = default;

    /// Draws the chip as one of this kind.
    virtual void Paint(ChipType kind) {}
    /// While `coming` is true, hides the part of a new chip that is still above its first cell.
    virtual void ComeIn(bool coming) {}
    virtual void SetOrder(int order) {}
    virtual void Hide(bool hidden) {}
    virtual void Appear() {}
    /// Plays one idle clip after another.
    virtual void Idle() {}
    /// Draws the chip as one piece with equal neighbours. `sides` has a bit for each of them, in the order of
    /// CellView::NEAR_CELLS_WITH_CORNERS.
    virtual void Join(unsigned sides) {}
    virtual void Land() {}
    /// Shows the chip being taken off the board. `hit` is the match or blast that takes it, or null.
    virtual void Collect(const Combination* hit) {}
    /// Lets a copy of the chip fly to the cell where its match makes a bomb.
    virtual void BecomeBomb(Vector2Int place, float seconds) {}
    virtual void ShakeBoard() {}

    // --- Blockers ---

    /// Shows the effect of a hit, such as crumbs. `Collect` shows that the chip is taken.
    virtual void Hit() {}
    /// Shows that something from the chip, such as a jar or a toast, goes to a goal of the level.
    virtual void Yield() {}
    /// Fits the drawing to the number of cells, for kinds whose size the level chooses.
    virtual void Resize(Vector2Int cells) {}
    virtual void ShowHitPoints(int left, int most) {}
    /// Shows a number on the chip, and fills its bar to `share`, from 0 to 1.
    virtual void ShowCount(int count, float share) {}
    virtual void SetSkin(ChipColor color) {}
    /// Shows the things that the chip holds, each by its colour. A thing that was taken is UNDEFINED.
    virtual void ShowItems(std::span<const ChipColor> items) {}
    /// Draws the chip `length` cells long in this direction. When it gets shorter, the change takes so many
    /// seconds.
    virtual void Stretch(Vector2Int direction, int length, float seconds) {}
    /// Shows how the chip leaves a conveyor at one end, in this direction, and comes in again at the other.
    virtual void LeaveBelt(Vector2Int direction, float seconds) {}
    /// Returns the point where batteries and other things that the chip counts land, relative to the chip's
    /// own cell.
    virtual Vector2 LandingPoint() const { return {}; }
    /// Creates the look of a missile. `name` is a template in the folder Missiles.
    virtual ChipLook& Launch(Object* missile, std::string_view name) { return Nothing(); }

    // --- Bombs ---

    /// Shows the level of an upgraded bomb or of its fragment. Level 1 has no mark.
    virtual void ShowLevel(int level) {}
    /// Shows that two swapped bombs meet at this one.
    virtual void MeetBomb() {}
    /// Lets two swapped bombs swing around each other for so many seconds, until they merge.
    virtual void MergeWith(Object* other, float seconds) {}
    /// Lets the two halves of a line bomb fly off, one along the direction and one against it.
    virtual void FlyApart(Vector2Int direction) {}
    /// Draws a ray from a light ball to a chip of this kind. `makesBomb` is true if the light ball turns
    /// chips into bombs.
    virtual void ShowRay(Vector2Int target, ChipType kind, bool makesBomb, float seconds) {}
    virtual void HideRays() {}

    virtual void Play(std::string_view clip, bool loop) {}

    static ChipLook& Nothing();
};
