#include "app/Stage.h"

#include "core/GameRoot.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/ui/Moment.h"
#include "gameplay/show/LevelSequence.h"

bool Stage::Open(const std::string& scene, int level) {
    if (Moment::Start(scene)) return true;
    if (scene.empty()) return LevelSequence::Open(level);
    const Template shown(scene);
    if (!shown) return false;
    shown.Make(GameRoot::OpenLoaded()->Owner());
    return true;
}
