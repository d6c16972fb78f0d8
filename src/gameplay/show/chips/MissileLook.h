#pragma once

#include "engine/data/Template.h"
#include "gameplay/chips/ChipLook.h"

class SpriteRenderer;

/// Draws a missile that a chip sends over the board, with a trail and a burst if the template has them.
class MissileLook final : public Component, public ChipLook {
    COMPONENT(MissileLook, Component)
public:
    /// Gives the missile the picture of this kind of chip, unless its template has a picture or an animated
    /// figure. The trail and the burst get the colour of the kind.
    void Paint(ChipType kind) override;
    void Collect(const Combination* hit) override;
    void OnLateUpdate() override;

private:
    Object* Missile() const { return Owner()->Parent(); }

    Template _trail;
    Template _burst;
    bool _pointsAhead = false; ///< true if the top of the picture points in the direction of flight
    ChipType _kind = ChipType::UNDEFINED;
    Vector3 _lastPlace;
};
