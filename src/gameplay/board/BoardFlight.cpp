/*
 * Moves objects over the board. `Fly` runs a tween whose share from 0 to 1 is turned into a
 * position by `FlightPath::At`, and `Missile::FlyTo` does the same for a picture that it owns.
 * `FlightTarget` remembers what a cell held at the start, and its `HasChanged` can serve as the
 * `turnsOff` of a flight.
 */
#include "gameplay/board/BoardFlight.h"

#include "foundation/MathUtils.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"

#include <numbers>

Vector2 FlightPath::At(Vector2 start, Vector2 target, float share) const {
    // From {0, 0} to {4, 0} with a bend of {0, 4}, the control point is {2, 4} and the object
    // passes {2, 2} at share 0.5.
    const Vector2 control = (start + target) / 2 + bend;
    if (spiral == 0) return Vector2(MathUtils::Bezier2(start, control, target, share));

    constexpr float approach = 0.55f, angle = 1.5f * std::numbers::pi_v<float>;
    const Vector2 entry = target + Vector2(0, spiral);
    if (share < approach)
        return Vector2(
            MathUtils::Bezier3(start, control, entry - Vector2(2 * spiral, 0), entry, share / approach));
    // Runs from 0 to 1 over the rest of the flight. At 0 the position is `entry`, where the
    // approach ended; at 1 the radius is 0 and the object is at the target.
    const float wound = (share - approach) / (1 - approach);
    return target + Vector2(std::sin(wound * angle), std::cos(wound * angle)) * (spiral * (1 - wound));
}

Promise<bool> Fly(Object* object, Vector2 target, FlightPath path, std::function<bool()> turnsOff) {
    if (GamePlayConst::IsHeadless()) {
        object->SetLocalPosition(target);
        co_return true;
    }
    const Vector2 start(object->LocalPosition());
    // Lives in the coroutine's frame, which stays while `co_await` is pending, so the step
    // callback may refer to it.
    bool isOff = false;
    Tween tween = Tween::Value(object, 0.f, 1.f, path.seconds,
                               [=](float share) { object->SetLocalPosition(path.At(start, target, share)); });
    tween.Ease(path.easing);
    if (turnsOff)
        tween.OnStep(object, [&isOff, tween, turnsOff = std::move(turnsOff)] {
            if (isOff || !turnsOff()) return;
            isOff = true;
            tween.Kill();
        });
    try {
        co_await tween.Ending();
    } catch (const Rejection&) {
        // A kill by the step callback is an expected end; any other rejection goes on to the
        // caller.
        if (!isOff) throw;
    }
    co_return !isOff;
}

Missile::Missile(const ChipBaseView& chip, std::string_view name, Vector2 start, ChipType kind)
    : _grid(chip.Grid()) {
    if (GamePlayConst::IsHeadless()) return;
    _object = Object::New(std::string(name), chip.Grid()->ChipsContainer()->Owner());
    _object->SetLocalPosition(start);
    _look = &chip.Look().Launch(_object, name);
    _look->Paint(kind);
}

Missile::~Missile() {
    if (_object) _object->Destroy();
}

Promise<bool> Missile::FlyTo(Vector2 target, FlightPath path, std::function<bool()> turnsOff) {
    if (!_object) {
        co_await _grid->AfterFall();
        co_return !turnsOff || !turnsOff();
    }
    const bool arrived = co_await Fly(_object, target, path, std::move(turnsOff));
    if (arrived) _look->Collect(nullptr);
    co_return arrived;
}

// `_cell` has to be declared before the other members, since `Chips` and `RiceLayers` read it
// during initialisation. `cell` must not be null.
FlightTarget::FlightTarget(CellView* cell)
    : _cell(cell)
    , _chips(Chips())
    , _riceLayers(RiceLayers()) {
    cell->Grid()->EfficiencyHelper().OnPropellerStartFly(cell->Position());
}

FlightTarget::~FlightTarget() {
    if (_cell) _cell->Grid()->EfficiencyHelper().OnPropellerEndFly(_cell->Position());
}

std::array<ChipBaseView*, 3> FlightTarget::Chips() const {
    return {_cell->Chip(), _cell->ChipBottom(), _cell->ChipTop()};
}

int FlightTarget::RiceLayers() const {
    const ChipBaseView* below = _cell->ChipBottom();
    return below && below->Type() == ChipType::RICE ? below->SavedState() : 0;
}

// The null test comes first because the other two dereference `_cell`.
bool FlightTarget::HasChanged() const {
    return !_cell || Chips() != _chips || RiceLayers() != _riceLayers;
}
