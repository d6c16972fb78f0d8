/*
 * Keeps one hint bubble for each class in a static map and makes it from a template on first use.
 * While a bubble exists, the parent argument has no effect.
 */
#include "ui/framework/windows/HintFactory.h"

#include "core/Game.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "ui/framework/windows/SimpleHintView.h"
#include "ui/hud/HUDController.h"

SimpleHintView* HintFactory::Create(const ClassInfo& type, Object* parent) {
    static OrderedMap<const ClassInfo*, Ref<SimpleHintView>> hints;
    // A new key gets an empty entry. If creation fails below, the entry stays empty, so the next
    // call tries again.
    Ref<SimpleHintView>& hint = hints[&type];
    if (hint) return hint;
    if (!parent && Game::HUD) parent = Game::HUD->HudTopLayer();
    if (!parent) parent = Scene::Find("Canvas");
    // The template is found by the class's name: "TextHint" gives "Kit/TextHint".
    const Template original(std::string("Kit/") + type.Name());
    if (!parent || !original) {
        LogWarning(std::string("There is no hint ") + type.Name());
        return nullptr;
    }
    hint = static_cast<SimpleHintView*>(original.Make(parent)->Get(type));
    return hint;
}
