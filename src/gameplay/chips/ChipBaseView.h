#pragma once

#include "core/ChipTypeUtils.h"
#include "engine/core/Promise.h"
#include "engine/time/DelayedCall.h"
#include "gameplay/board/CellView.h"
#include "gameplay/chips/ChipRules.h"

class ChipLook;
class ChipMoveControllerAbstract;
class SoundManager;

/// The base of every chip: its kind, its cell and its locks, and the one way in which any hit takes effect
/// (Collect). Kinds differ by the ChipRules that they override, and by the steps below. On a headless board
/// every rule runs to its end within the call; otherwise the chip keeps its cell for a while and its object
/// lives until its last clip has played.
class ChipBaseView : public GridElementBaseView, public ChipRules {
    COMPONENT(ChipBaseView, GridElementBaseView)
public:
    ChipBaseView();

    /// State and parameter are those of the cell's definition; most kinds have no use for them.
    virtual void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param);

    ChipType Type() const { return _type; }
    /// Live chips are listed by their kind.
    void SetType(ChipType type);
    /// The colour by which it can be matched; UNDEFINED for all that cannot.
    ChipColor MatchColor() const { return _matchColor; }
    bool IsHoneyTop() const { return _type == ChipType::HONEY_TOP; }

    /// Must not be moved or matched now.
    bool LockedForMoving = false;
    /// Must not be hit now: a hit is refused.
    bool LockedForDestroying = false;
    /// What a swap, which locks the chip for its own time, gives back afterwards.
    virtual bool WasLockedForDestroyingBeforeSwap() const { return LockedForDestroying; }
    /// Its end has begun. This never goes back.
    bool IsDestroyed() const { return _isDestroyed; }
    /// Does it keep the board from coming to rest?
    bool IsBusy() const;

    // --- Its place ---

    /// The cell at its position, which need not hold it.
    CellView* Cell() const { return _cell; }
    void SetPosition(Vector2Int position) override;
    /// For a chip that is drawn somewhere else just now.
    void SetPositionWithoutChangeTransform(Vector2Int position);
    void ChangeGrid(GridView* nextGrid);

    int MinX() const;
    int MinY() const;
    /// Of the rectangle that it covers.
    Vector2 Middle() const;
    /// Column by column from the bottom; places outside the section are left out.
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

    /// It was put into a cell.
    virtual void OnPlaced() {}

    ChipMoveControllerAbstract* MoveController() const { return _moveController; }
    /// It falls, and no honey holds it.
    bool Movable() const;
    bool MovableByUser() const { return Movable() && IsSingle(); }

    // --- Hits ---

    /// Every hit comes this way. Resolved when the chip is gone, or at once when nothing happens; rejected
    /// when it refuses the hit.
    virtual Promise<> Collect(const CombinationPtr& combination);
    /// A neighbour was taken by a match.
    virtual void OnCollectNear(ChipBaseView* chip, const CombinationPtr& combination);
    /// Taken off without a hit: no effect, no sound, and no count unless asked for.
    void Remove(float delayFreeCells);
    void RemoveWithCount(float delayFreeCells);
    /// The hit that is coming wants the cell to stay taken for so many seconds.
    void KeepCellFor(float seconds) { _timeToFreeCell = std::max(_timeToFreeCell, seconds); }
    /// Empties the layers that hold this chip, which may start a refill.
    void FreeCells();
    /// Ends the object at once.
    void SetDestroyed();

    /// Runs the action after so many seconds unless the chip ends first; at once on a headless board.
    template <class F>
    void After(float seconds, F&& action) {
        if (GamePlayConst::IsHeadless())
            action();
        else
            DelayedCall::Tied(this, seconds, std::forward<F>(action));
    }

    // --- What the configuration and levels know of it ---

    /// How much propellers, mixers and the bot want to hit it: by its kind and, for some kinds, its state.
    int GetPropellerWeight() const;
    /// From the configuration; the key is a state, or "default". Tests put their own here.
    static int (*ReadPropellerWeight)(ChipType type, const std::string& key);

    virtual int SavedType() const { return static_cast<int>(_type); }
    /// The state that it was made with if its board is made from a snapshot; else 0.
    int RecordedState(int state) const;

    // --- What is seen and heard ---

    ChipLook& Look() const { return *_look; }
    /// The chip that a template made shows itself with what lies beside it.
    void FindLook();
    virtual Promise<> Appear();
    /// Only its first landing is heard, or cascades would drown in them.
    virtual void OnDownAnimation();

    std::string ToString() const override;
    void OnDestroyed() override;

protected:
    virtual float TimeToFreeCell() const { return _timeToFreeCell; }
    virtual void PlayAppearSound();
    virtual void PlayCollectSound();
    virtual void CollectInStats();
    /// It has just been counted; its cell is still its own.
    virtual void OnTaken() {}
    virtual Promise<> GetFreeCellPromiseOnCollect();
    /// Resolved when the chip has nothing more to show.
    virtual Promise<> CollectAnimation(const CombinationPtr& combination);
    virtual void OnChipDestroyed();

    /// The end that a hit brings, without asking locks or honey: for chips that know their time has come.
    Promise<> Take(const CombinationPtr& combination);
    /// One of the several things that it holds for a goal is given up.
    void CountUnit();
    /// How long a chip stays deaf after a hit: so many seconds, on a headless board until all has fallen.
    Promise<> PauseAfterHit(float seconds);
    /// A wait that also ends when the chip has gone meanwhile. None on a headless board.
    Promise<> Wait(float seconds) const;
    /// A number from the level, cut to what the kind allows; the log tells if it had to be.
    int Bounded(const char* name, int value, int least, int most) const;
    Vector2Int BoundedSize(Vector2Int size) const;

    void CheckNearChipsOnDestroy(const CombinationPtr& combination);
    /// The honey that takes this hit in the chip's place, or null.
    ChipBaseView* HoneyFor(const CombinationPtr& combination) const;
    bool TryCollectHoney(const CombinationPtr& combination);
    void AddAffectedChips();

    void SetMatchColor(ChipColor color) { _matchColor = color; }

    /// Shown by the look; resolved when the clip has played, at once for a looping one.
    Promise<> PlayClip(std::string_view clip, bool loop = false);
    /// Null while the board is headless or there is no sound.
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

/// The chip as a kind, null if it is of another: As<ChipLightball>(cell->Chip()).
template <class T>
T* As(ChipBaseView* chip) {
    return chip && chip->Class().IsA(T::StaticClass()) ? static_cast<T*>(chip) : nullptr;
}
