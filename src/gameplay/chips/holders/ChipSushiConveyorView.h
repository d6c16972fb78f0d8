#pragma once

#include "gameplay/chips/holders/ChipShelfBaseView.h"

/// A shelf that is a belt: after each action of the player all its plates ride on by one tile. A ring runs
/// clockwise; on a line the plate at the far end comes in again at the start.
class ChipSushiConveyorView : public ChipShelfBaseView {
    COMPONENT(ChipSushiConveyorView, ChipShelfBaseView)
public:
    void Init(PlayfieldView* playfieldView, GridView* grid, ChipType type, int state, int param) override;
    void OnPlaced() override;

    /// Null on a belt that is no simple line or ring; such a one stands still.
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
    bool _drives = false; ///< one tile moves the whole belt
};

/// Two pieces on a plate, which rides on when they are eaten.
class ChipSushiView : public ChipShelfInnerBaseView {
    COMPONENT(ChipSushiView, ChipShelfInnerBaseView)
public:
    /// The next tile's cell holds it at once; it is seen to follow.
    Promise<> RideFrom(const ChipSushiConveyorView& tile);

protected:
    int MaxState() const override { return 2; }
    int DefaultState() const override { return 0; }
    void PlayPushAnimation() override { ShowStep(RestClip() + "_m"); }

private:
    Tween _ride;
};
