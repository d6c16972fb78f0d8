#include "gameplay/board/BoardFlight.h"

#include "foundation/MathUtils.h"
#include "gameplay/board/CellsEfficiencyHelper.h"
#include "gameplay/board/ChipsContainerView.h"
#include "gameplay/board/GamePlayConst.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipLook.h"

Promise<bool> Fly(Object* object, Vector2 target, FlightPath path, std::function<bool()> turnsOff) {
    if (GamePlayConst::IsForceAnimation()) {
        object->SetLocalPosition(target);
        co_return true;
    }
    const Vector3 start = object->LocalPosition();
    const Vector3 control = (start + Vector3(target)) / 2 + Vector3(path.bend);
    bool isOff = false;
    Tween tween = Tween::Value(object, 0.f, 1.f, path.seconds, [=](float share) {
        object->SetLocalPosition(MathUtils::Bezier2(start, control, target, share));
    });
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
        if (!isOff) throw;
    }
    co_return !isOff;
}

Missile::Missile(const ChipBaseView& chip, std::string_view name, Vector2 start, ChipType kind) {
    if (GamePlayConst::IsForceAnimation()) return;
    _object = Object::New(std::string(name), chip.Grid()->ChipsContainer()->Owner());
    _object->SetLocalPosition(start);
    _look = &chip.Look().Launch(_object, name);
    _look->Paint(kind);
}

Missile::~Missile() {
    if (_object) _object->Destroy();
}

Promise<bool> Missile::FlyTo(Vector2 target, FlightPath path, std::function<bool()> turnsOff) {
    if (!_object) co_return true;
    const bool arrived = co_await Fly(_object, target, path, std::move(turnsOff));
    if (arrived) _look->Collect(nullptr);
    co_return arrived;
}

FlightTarget::FlightTarget(CellView* cell)
    : _cell(cell)
    , _chips(Chips()) {
    cell->Grid()->EfficiencyHelper().OnPropellerStartFly(cell->Position());
}

FlightTarget::~FlightTarget() {
    if (_cell) _cell->Grid()->EfficiencyHelper().OnPropellerEndFly(_cell->Position());
}

std::array<ChipBaseView*, 3> FlightTarget::Chips() const {
    return {_cell->Chip(), _cell->ChipBottom(), _cell->ChipTop()};
}

bool FlightTarget::HasChanged() const {
    return !_cell || Chips() != _chips;
}
