#pragma once

#include "engine/data/Template.h"
#include "gameplay/chips/ChipLook.h"

class SpriteRenderer;

/// What a chip sends over the board: a picture or a figure, a trail behind it, and a burst where it lands.
class MissileLook final : public Component, public ChipLook {
    COMPONENT(MissileLook, Component)
public:
    /// A sprite without a picture gets that of the kind; trail and burst get its colour.
    void Paint(ChipType kind) override;
    void Collect(const Combination* hit) override;
    void OnLateUpdate() override;

private:
    Object* Missile() const { return Owner()->Parent(); }

    Template _trail;
    Template _burst;
    bool _pointsAhead = false; ///< with the top of its picture
    ChipType _kind = ChipType::UNDEFINED;
    Vector3 _lastPlace;
};
