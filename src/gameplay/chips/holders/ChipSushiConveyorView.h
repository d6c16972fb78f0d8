#pragma once

#include "gameplay/chips/holders/ChipShelfBaseView.h"

/// One tile of a sushi conveyor. After each move of the player, all plates on the conveyor move on by one
/// tile. A ring runs clockwise. If the conveyor has two ends, the plate that leaves it at one end comes in
/// again at the other.
class ChipSushiConveyorView : public ChipShelfBaseView {
    COMPONENT(ChipSushiConveyorView, ChipShelfBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    void OnPlaced() override;

    /// The tile to which the plate on this one moves next. Null if the tiles form neither a line nor a ring.
    ChipSushiConveyorView* NextConveyor() const { return _next; }
    ChipSushiConveyorView* PreviousConveyor() const { return _previous; }

protected:
    bool Joins(const ChipTiledBaseView& other) const override {
        return &other == _next || &other == _previous;
    }

private:
    using Tiles = std::vector<ChipSushiConveyorView*>;

    Tiles GetAllConveyor() const;
    static Tiles Chain(Tiles tiles);
    void RecalculateConveyors();
    void MakeConveyorMove();

    Ref<ChipSushiConveyorView> _next, _previous;
    bool _drives = false; ///< true for the one tile that moves all plates of the conveyor
};

/// A plate with up to two pieces of sushi. The empty plate stays on the conveyor until all others are empty,
/// too.
class ChipSushiView : public ChipShelfInnerBaseView {
    COMPONENT(ChipSushiView, ChipShelfInnerBaseView)
public:
    /// Moves the plate from this tile to the next one. The next cell holds the plate at once, and an
    /// animation follows.
    Promise<> RideFrom(const ChipSushiConveyorView& tile);

protected:
    int MaxState() const override { return 2; }
    int DefaultState() const override { return 0; }
    void PlayPushAnimation() override { ShowStep(RestClip() + "_m"); }

private:
    Tween _ride;
};
