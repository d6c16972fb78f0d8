/*
 * Shows hit points as a row of dots, which later calls reuse, and hides the row on collecting.
 */
#include "gameplay/show/chips/HitPointsLook.h"

#include "engine/draw/SpriteRenderer.h"

COMPONENT_FIELDS(HitPointsLook, FIELD(_pips));

namespace {
constexpr float PipDistance = 0.28f;
} // namespace

void HitPointsLook::ShowHitPoints(int left, int most) {
    for (int i = 0; i < most; ++i) {
        Object* pip = _pips->Child(static_cast<std::size_t>(i));
        if (!pip) pip = Object::New("Pip", _pips);
        // Centres the row on its parent: with `most` = 3, the dots stand at -0.28, 0 and 0.28.
        pip->SetLocalPosition({PipDistance * static_cast<float>(2 * i + 1 - most) / 2, 0});
        auto* sprite = pip->GetOrAdd<SpriteRenderer>();
        sprite->picture = CellPicture(i < left ? "chips/pip" : "chips/pip_empty");
        sprite->order = 1;
    }
}

void HitPointsLook::Collect(const Combination* hit) {
    _pips->SetActive(false);
    ChipBaseLook::Collect(hit);
}
