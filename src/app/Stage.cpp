#include "app/Stage.h"

#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Moment.h"

namespace {
/// Shown until the game has a start of its own.
constexpr const char* Welcome = "Welcome";

Object* NewCanvas() {
    Object* canvas = Object::NewRect("Canvas");
    canvas->Add<Canvas>();
    canvas->Add<EventSystem>();
    return canvas;
}
} // namespace

bool Stage::Open(const std::string& scene) {
    if (Moment::Start(scene)) return true;
    const Template shown(scene.empty() ? Welcome : scene);
    if (!shown) return false;
    shown.Make(NewCanvas());
    return true;
}
