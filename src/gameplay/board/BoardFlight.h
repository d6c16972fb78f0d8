#pragma once

#include "engine/core/Promise.h"
#include "engine/time/Easing.h"
#include "gameplay/board/CellView.h"

#include <array>
#include <functional>
#include <string_view>

class ChipLook;

/// The path of an object that flies over the board. Unless `spiral` is set, it is a quadratic Bézier curve
/// from the start to the target.
struct FlightPath {
    Vector2 bend{0, 4}; ///< control point of the curve, relative to the middle between start and target
    float seconds = 1;
    Easing easing = Easing::InQuad;
    /// If above 0, the object first flies to a point this many cells above the target, and from there in a
    /// clockwise spiral to the target.
    float spiral = 0;

    Vector2 At(Vector2 start, Vector2 target, float share) const;
};

/// Moves an object to the target, a position in the coordinates of the object's parent. Resolved with true
/// when the object is there, or with false when `turnsOff` has returned true on the way: the object then
/// stops. On a headless board the object is at the target at once.
Promise<bool> Fly(Object* object, Vector2 target, FlightPath path = {},
                  std::function<bool()> turnsOff = nullptr);

/// Something that flies over the board but isn't a chip itself, such as a rocket or a bubble. Its picture is
/// destroyed together with this object. On a headless board there is no picture.
class Missile {
public:
    /// Creates a missile at `start` from the template Missiles/`name`. Some templates take their picture or
    /// colours from `kind`: see MissileLook.
    Missile(const ChipBaseView& chip, std::string_view name, Vector2 start, ChipType kind = {});
    Missile(const Missile&) = delete;
    Missile& operator=(const Missile&) = delete;
    ~Missile();

    /// Moves the missile to the target as `Fly` does. On a headless board, resolved when all chips have
    /// fallen.
    Promise<bool> FlyTo(Vector2 target, FlightPath path = {}, std::function<bool()> turnsOff = nullptr);

private:
    Ref<GridView> _grid;
    Ref<Object> _object;
    ChipLook* _look = nullptr;
};

/// Marks a cell as the target of a flight. As long as this object exists, the cell has the score 0 for other
/// propellers and rockets. `HasChanged` tells the flight when it needs another target.
class FlightTarget {
public:
    explicit FlightTarget(CellView* cell);
    FlightTarget(const FlightTarget&) = delete;
    FlightTarget& operator=(const FlightTarget&) = delete;
    ~FlightTarget();

    CellView* Cell() const { return _cell; }
    /// True if a chip has left the cell or come into it after the flight began, or if rice in the cell has
    /// lost a layer.
    bool HasChanged() const;

private:
    std::array<ChipBaseView*, 3> Chips() const;
    int RiceLayers() const;

    Ref<CellView> _cell;
    /// The cell's chips when the flight began; only compared, because they may be destroyed.
    std::array<ChipBaseView*, 3> _chips;
    int _riceLayers;
};
