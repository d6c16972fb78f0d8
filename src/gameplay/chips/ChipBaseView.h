#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "gameplay/board/CellView.h"
#include "gameplay/chips/ChipRules.h"

class ChipLook;
class ChipMoveControllerAbstract;
class SoundManager;

/// The base class of every chip: of the colours and bombs that the player moves, and of all obstacles. Kinds
/// differ in the ChipRules and the virtual functions that they override.
///
/// A hit that takes the chip can destroy its object within the call, for example on a headless board (one
/// that isn't drawn).
class ChipBaseView : public GridElementBaseView, public ChipRules {
    COMPONENT(ChipBaseView, GridElementBaseView)
public:
    ChipBaseView();

    /// Sets up a new chip. What `state` and `param` mean depends on the kind: the chip's hit points or its
    /// colour, for example. Many kinds ignore them.
    virtual void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param);

    ChipType Type() const { return _type; }
    /// Changes the chip's kind, also in the ChipsFactory's lists of live chips.
    void SetType(ChipType type);
    /// The colour in which the chip can be matched, or UNDEFINED if it can't be matched at all.
    ChipColor MatchColor() const { return _matchColor; }
    bool IsHoneyTop() const { return _type == ChipType::HONEY_TOP; }

    /// True while the chip must be neither moved nor matched.
    bool LockedForMoving = false;
    /// While this is true, hits have no effect on the chip.
    bool LockedForDestroying = false;
    /// The value that `LockedForDestroying` gets back after a swap.
    virtual bool WasLockedForDestroyingBeforeSwap() const { return LockedForDestroying; }
    /// True once the chip has been taken or removed, even while its last animation still plays.
    bool IsDestroyed() const { return _isDestroyed; }
    /// True while the chip falls or disappears, which keeps the board from coming to rest.
    bool IsBusy() const;

    // --- Its place ---

    /// The cell at the chip's position, or null outside the section. Another chip may lie in that cell.
    CellView* Cell() const { return _cell; }
    void SetPosition(Vector2Int position) override;
    /// Changes the chip's position on the board, but doesn't move its object.
    void SetPositionWithoutChangeTransform(Vector2Int position);
    void ChangeGrid(GridView* nextGrid);

    int MinX() const;
    int MinY() const;
    /// The middle of the rectangle of cells that the chip covers.
    Vector2 Middle() const;
    /// Calls the action for each cell that the chip would cover at the position `from`.
    template <class F>
    void ForAllCellsInside(Vector2Int from, F&& action) const {
        const Vector2Int end = from + Vector2Int{(Width() - 1) * DeltaPositionFromMainChip().x,
                                                 (Height() - 1) * DeltaPositionFromMainChip().y};
        for (int x = std::min(from.x, end.x); x <= std::max(from.x, end.x); ++x)
            for (int y = std::min(from.y, end.y); y <= std::max(from.y, end.y); ++y)
                if (CellView* cell = CellAt({x, y})) action(*cell);
    }
    template <class F>
    void ForAllCellsInside(F&& action) const {
        ForAllCellsInside(Position(), std::forward<F>(action));
    }

    /// Called after the chip was put into a cell.
    virtual void OnPlaced() {}

    ChipMoveControllerAbstract* MoveController() const { return _moveController; }
    /// True if chips of this kind fall, and no honey holds this one.
    bool Movable() const;
    bool MovableByUser() const { return Movable() && IsSingle(); }

    // --- Hits ---

    /// Hits the chip. `combination` is the match or blast that does so, and may be null. Usually resolved
    /// when the hit's effect is over, and rejected if the chip can't be hit now.
    virtual Promise<> Collect(const CombinationPtr& combination);
    /// Called when a match or a light ball has taken `chip`, which lies beside this one. Some kinds are then
    /// hit, too.
    virtual void OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination);
    /// Removes the chip without the effects of a hit, and frees its cells after so many seconds.
    /// `RemoveWithCount` also counts the chip for the level's goals.
    void Remove(float delayFreeCells);
    void RemoveWithCount(float delayFreeCells);
    /// Usually keeps the chip's cell occupied for at least so many seconds after the chip is taken.
    void KeepCellFor(float seconds) { _timeToFreeCell = std::max(_timeToFreeCell, seconds); }
    /// Takes the chip out of all cells that hold it. Other chips may then fall into them.
    void FreeCells();
    /// Destroys the chip's object at once, without an animation.
    void SetDestroyed();

    /// Runs the action after so many seconds, unless the chip's object is destroyed before that. On a
    /// headless board the action runs at once.
    template <class F>
    void After(float seconds, F&& action) {
        if (GamePlayConst::IsHeadless())
            action();
        else
            DelayedCall::Tied(this, seconds, std::forward<F>(action));
    }

    // --- What the configuration and levels know of it ---

    /// The chip's weight as a target of propellers and mixers.
    int GetPropellerWeight() const;
    /// Reads the weight for GetPropellerWeight() from the configuration. `key` comes from
    /// PropellerWeightKey(). Tests replace this function.
    static int (*ReadPropellerWeight)(ChipType type, const std::string& key);

    virtual int SavedType() const { return static_cast<int>(_type); }
    /// Returns `state` if the level is a snapshot of a running board, otherwise 0. For kinds that ignore the
    /// state that a level file gives them.
    int RecordedState(int state) const;

    // --- What is seen and heard ---

    ChipLook& Look() const { return *_look; }
    /// Finds the ChipLook component on the chip's object, which then draws the chip.
    void FindLook();
    virtual Promise<> Appear();
    /// Shows the chip landing. Only its first landing has a sound.
    virtual void OnDownAnimation();

    std::string ToString() const override;
    void OnDestroyed() override;

protected:
    virtual float TimeToFreeCell() const { return _timeToFreeCell; }
    virtual void PlayAppearSound();
    virtual void PlayCollectSound();
    virtual void CollectInStats();
    /// Called when the chip is taken, before it frees its cells.
    virtual void OnTaken() {}
    virtual Promise<> GetFreeCellPromiseOnCollect();
    /// Shows how the chip disappears. `Take` waits for the promise before it destroys the chip's object.
    virtual Promise<> CollectAnimation(const CombinationPtr& combination);
    virtual void OnChipDestroyed();

    /// Takes the chip off the board with the usual effects of a hit, even if the chip is locked or covered by
    /// honey.
    Promise<> Take(const CombinationPtr& combination);
    /// Counts one chip of this kind for the level's goals, such as for each toast that a toaster makes.
    void CountUnit();
    /// Resolved when a chip that was hit can be hit again: after so many seconds, or on a headless board when
    /// all chips have fallen.
    Promise<> PauseAfterHit(float seconds);
    /// Resolved after so many seconds, even if the chip is destroyed by then. On a headless board it is
    /// resolved at once.
    Promise<> Wait(float seconds) const;
    /// Limits a number from the level to the range from `least` to `most`. Logs a warning if the number was
    /// outside.
    int Bounded(const char* name, int value, int least, int most) const;
    Vector2Int BoundedSize(Vector2Int size) const;

    void CheckNearChipsOnDestroy(const CombinationPtr& combination);
    /// The honey over the chip, if this hit goes to the honey instead of the chip; else null.
    ChipBaseView* HoneyFor(const CombinationPtr& combination) const;
    bool TryCollectHoney(const CombinationPtr& combination);
    void AddAffectedChips();

    void SetMatchColor(ChipColor color) { _matchColor = color; }

    /// Plays an animation clip of the chip. Resolved when the clip has ended, or at once if it loops or the
    /// board is headless.
    Promise<> PlayClip(std::string_view clip, bool loop = false);
    /// Null when the board must be silent, such as on a headless board.
    static SoundManager* Sound();
    void PlayKindSound(int state) const;

private:
    CellView* CellAt(Vector2Int position) const;
    void UncoverHidden();
    Promise<> EndCollectAfter(Promise<> animation, Promise<> cellFreed);
    void EndCollect();

    ChipType _type = ChipType::UNDEFINED;
    ChipColor _matchColor = ChipColor::UNDEFINED;
    Ref<CellView> _cell;
    Ref<ChipMoveControllerAbstract> _moveController;
    ChipLook* _look;
    float _timeToFreeCell = GamePlayConst::TIME_TO_FREE_CELL();
    bool _isDestroyed = false;
    bool _completelyDestroyed = false;
    bool _hasLanded = false;
};

/// Casts a chip to its class, as in As<ChipLightball>(cell->Chip()). Null if the chip is of another class.
template <class T>
T* As(ChipBaseView* chip) {
    return chip && chip->Class().IsA(T::StaticClass()) ? static_cast<T*>(chip) : nullptr;
}
