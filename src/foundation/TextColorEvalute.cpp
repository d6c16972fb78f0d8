/*
 * Recolours the letters of a text late in each frame, with gradient colours that depend on the
 * time and on each corner's x.
 */
#include "foundation/TextColorEvalute.h"

#include "engine/time/Clock.h"
#include "engine/ui/Text.h"

#include <cmath>

COMPONENT_FIELDS(TextColorEvalute, FIELD(_target), FIELD(TimeMultiplier), FIELD(_evalute));

void TextColorEvalute::OnStart() {
    if (!_target) _target = Owner()->Get<Text>();
}

void TextColorEvalute::OnLateUpdate() {
    if (!_target) return;
    constexpr double ahead[] = {0, 0.15, 0.1, 0}; // the gradient reaches a letter's upper corners first
    const double time = Clock::Time() * TimeMultiplier;
    for (TextLetter& letter : _target->Letters().Letters())
        for (std::size_t corner = 0; corner < letter.corners.size(); ++corner) {
            const double place = time + letter.corners[corner].x * _evalute + ahead[corner];
            // Subtracting the floor wraps the place into the gradient's range, also below zero:
            // 1.25 becomes 0.25, and -0.25 becomes 0.75.
            letter.colors[corner] = ColorGradient.At(static_cast<float>(place - std::floor(place)));
        }
}

void TextColorEvalute::OnDestroyed() {
    if (_target) _target->LayOutAgain();
}
