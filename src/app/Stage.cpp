#include "app/Stage.h"

#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/ui/Moment.h"
#include "flow/GameRoot.h"
#include "flow/LevelSequence.h"

bool Stage::Open(const std::string& scene, int level) {
    if (Moment::Start(scene)) return true;
    if (scene.empty()) return LevelSequence::Open(level);
    const Template shown(scene);
    if (!shown) return false;
    shown.Make(GameRoot::OpenLoaded()->Owner());
    return true;
}
