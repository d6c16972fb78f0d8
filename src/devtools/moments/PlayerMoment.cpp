#include "devtools/moments/PlayerMoment.h"

#include "flow/GameRoot.h"

void PlayerMoment::AtLevel(int level) {
    GameRoot::OpenLoaded();
}
