/*
 * Sets its object's `Text` once, on creation, unless the key is empty.
 */
#include "core/Localized.h"

#include "core/Game.h"
#include "engine/scene/Object.h"
#include "engine/ui/Text.h"

COMPONENT_FIELDS(Localized, FIELD(_key));

void Localized::OnCreated() {
    if (!_key.empty()) Get<Text>()->Set(Game::Localize(_key));
}
