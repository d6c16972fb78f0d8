/*
 * Keeps track of the enabled screen effects, in the order in which they were enabled.
 */
#include "engine/draw/ScreenEffect.h"

#include <vector>

COMPONENT_FIELDS(ScreenEffect);

namespace {
std::vector<ScreenEffect*> active;
}

const std::vector<ScreenEffect*>& ScreenEffect::Active() {
    return active;
}
void ScreenEffect::OnEnabled() {
    active.push_back(this);
}
void ScreenEffect::OnDisabled() {
    std::erase(active, this);
}
