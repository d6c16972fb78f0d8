#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class CellView;
class ChipBaseView;
class GridView;

/// Lets a chip fall cell by cell. In each cell the controller decides where the chip goes next, or that it
/// has landed. `CheckMove` starts the fall, for example when a cell below the chip becomes free.
///
/// During a step, the chip is already stored in its target cell, but still has the position of its old cell.
/// The cells that the chip leaves become free in the first frame of the step.
class ChipMoveControllerAbstract : public Component {
    COMPONENT(ChipMoveControllerAbstract, Component)
public:
    bool IsMoving() const { return _isMoving; }
    bool IsMovingByTime() const { return _isMovingByTime; }
    CellView* MovingToCell() const { return _movingToCell; }

    /// Starts the chip's fall into the next cell. False if the chip can't fall now. Without `force`, the call
    /// may start a search for matches, but does nothing on a headless board.
    bool CheckMove(bool force);
    virtual bool CanMoveDownTo(int deltaX) const = 0;

    /// Moves the chip into a neighbouring cell. Resolved when the chip is there.
    Promise<> MoveTo(Vector2Int target);
    /// Moves the chip straight to any cell, in `time` seconds after a delay. Rejected if the chip is
    /// destroyed on the way.
    Promise<> MoveToByTime(Vector2Int target, float time, float delay);
    void MoveForce(Vector2Int target);

    /// Raised with the chip's new position, such as after each cell of a fall.
    Event<Vector2Int> OnMoved;
    void OnMove();

    void OnCreated() override;
    void OnUpdate() override;

protected:
    virtual void StartStep(Vector2Int target);
    virtual bool TryNextStep() = 0;
    virtual void LockTarget(bool locked) = 0;
    virtual void LeaveOldCells() = 0;

    const Ref<GridView>& Grid() const;
    bool MayLeave(const CellView* cell) const;
    /// Puts the chip into the target cell. Another chip that still lies there is removed, and counted for the
    /// level's goals.
    void EnterTarget(Vector2Int target);

    ChipBaseView* _chip = nullptr; ///< the chip that this component moves

private:
    /// Sets the chip's position to the target, and unlocks the target cell.
    void EndStep(Vector2Int target);
    void Arrive();
    void Land();

    Ref<CellView> _movingToCell;
    Vector2Int _target;
    Promise<> _currentMovePromise;
    Vector2 _currentSpeed; ///< cells per frame
    int _speed = 0;        ///< frames that a step takes
    int _curMovingFrame = 0;
    bool _isMoving = false;
    bool _isMovingByTime = false;
    bool _wasFreeCell = false;
};

/// Moves a chip that covers one cell. Colour chips and bombs also fall diagonally, into a neighbouring column
/// that is blocked above.
class ChipMoveController : public ChipMoveControllerAbstract {
    COMPONENT(ChipMoveController, ChipMoveControllerAbstract)
public:
    bool CanMoveDownTo(int deltaX) const override;

protected:
    bool TryNextStep() override;
    void LockTarget(bool locked) override;
    void LeaveOldCells() override;

private:
    bool IsWayFree(int deltaX) const;
    /// True if the first chip from this position upwards blocks the column.
    bool IsBlockedAbove(Vector2Int place) const;
    bool HasRoomBelow(Vector2Int place) const;
};

/// Moves a chip that covers several cells. Such a chip falls only straight down, and needs all the cells
/// below it to be free.
class ChipMoveController2x2 : public ChipMoveControllerAbstract {
    COMPONENT(ChipMoveController2x2, ChipMoveControllerAbstract)
public:
    bool CanMoveDownTo(int deltaX) const override;

protected:
    bool TryNextStep() override;
    void LockTarget(bool locked) override;
    void LeaveOldCells() override;

private:
    bool CanPlaceOn(Vector2Int anchor) const;
    bool CanNotPlaceOn(Vector2Int anchor) const;
};
