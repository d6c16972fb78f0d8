#pragma once

#include "engine/core/Promise.h"
#include "engine/time/Easing.h"
#include "gameplay/board/CellView.h"

#include <array>
#include <functional>
#include <string_view>

class ChipLook;

/// How things fly over the board: along a curve through a point beside the middle of the way.
struct FlightPath {
    Vector2 bend{0, 4}; ///< from the middle to that point
    float seconds = 1;
    Easing easing = Easing::InQuad;
    /// Above 0, the curve ends so far above the target, and from there the flight spirals in, clockwise.
    float spiral = 0;

    Vector2 At(Vector2 start, Vector2 target, float share) const;
};

/// Flies an object to a place in its parent's space. Resolved with true when it is there, with false when
/// `turnsOff` said on the way that it must go elsewhere. On a headless board it is there at once.
Promise<bool> Fly(Object* object, Vector2 target, FlightPath path = {},
                  std::function<bool()> turnsOff = nullptr);

/// Something that a chip sends over the board and that is no chip itself: a rocket, a bubble. It is seen as
/// long as this lives, and not at all on a headless board.
class Missile {
public:
    /// The chip's look dresses it by its name; `kind` gives it a picture or a colour where the name doesn't.
    Missile(const ChipBaseView& chip, std::string_view name, Vector2 start, ChipType kind = {});
    Missile(const Missile&) = delete;
    Missile& operator=(const Missile&) = delete;
    ~Missile();

    /// As Fly; it bursts when it arrives. On a headless board that is after the fall, as a flight takes
    /// longer.
    Promise<bool> FlyTo(Vector2 target, FlightPath path = {}, std::function<bool()> turnsOff = nullptr);

private:
    Ref<GridView> _grid;
    Ref<Object> _object;
    ChipLook* _look = nullptr; ///< lies below the object
};

/// The cell that something is flying to. Others leave it alone as long as this lives, and the flight can ask
/// whether it is still worth while.
class FlightTarget {
public:
    explicit FlightTarget(CellView* cell);
    FlightTarget(const FlightTarget&) = delete;
    FlightTarget& operator=(const FlightTarget&) = delete;
    ~FlightTarget();

    CellView* Cell() const { return _cell; }
    /// A chip was taken from it, another came in, or its rice has lost a layer.
    bool HasChanged() const;

private:
    std::array<ChipBaseView*, 3> Chips() const;
    int RiceLayers() const;

    Ref<CellView> _cell;
    std::array<ChipBaseView*, 3> _chips; ///< only compared
    int _riceLayers;
};
