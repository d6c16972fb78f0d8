#pragma once

#include "engine/core/Promise.h"
#include "engine/time/Easing.h"
#include "gameplay/board/CellView.h"

#include <array>
#include <functional>

/// How things fly over the board: along a curve through a point beside the middle of the way.
struct FlightPath {
    Vector2 bend{0, 4}; ///< from the middle to that point
    float seconds = 1;
    Easing easing = Easing::InQuad;
};

/// Flies an object to a place beside it. Resolved with true when it is there, with false when `turnsOff` said
/// on the way that it must go elsewhere. On a headless board it is there at once.
Promise<bool> Fly(Object* object, Vector2 target, FlightPath path = {},
                  std::function<bool()> turnsOff = nullptr);

/// The cell that something is flying to. Others leave it alone as long as this lives, and the flight can ask
/// whether it is still worth while.
class FlightTarget {
public:
    explicit FlightTarget(CellView* cell);
    FlightTarget(const FlightTarget&) = delete;
    FlightTarget& operator=(const FlightTarget&) = delete;
    ~FlightTarget();

    CellView* Cell() const { return _cell; }
    /// A chip was taken from it, or another came in.
    bool HasChanged() const;

private:
    std::array<ChipBaseView*, 3> Chips() const;

    Ref<CellView> _cell;
    std::array<ChipBaseView*, 3> _chips; ///< only compared
};
