/*
 * Changes the look of whole object trees: alpha, color, material and masks, and also shows
 * floating texts and adjusts layouts. Fading works in two ways. `Fade` writes an alpha into each
 * graphic and animation controller that it collected at the start, while `FadeAndDisable` and
 * `DOFade` change the one alpha of a `CanvasGroup`. `FadeAndDisable` keeps its state in a
 * component on the object, so that a later call can join or reverse a fade that is still running.
 */
#include "core/UtilsScene.h"

#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Screens.h"
#include "engine/anim/Skeleton.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/time/ObjectTweens.h"
#include "engine/time/Streams.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"

#include <algorithm>

namespace {
// Adds each child before that child's own descendants. The node itself isn't added.
void List(const Object& node, std::vector<Object*>& list) {
    for (const auto& child : node.Children()) {
        list.push_back(child);
        List(*child, list);
    }
}

/// Lists all descendants of the object, and then the object itself.
std::vector<Object*> Tree(Object* object) {
    auto tree = UtilsScene::GetAllObjectsInTransformList(object);
    // The object comes last, so `Faded::Last` gives the object's own alpha if it has something
    // that can be faded.
    tree.push_back(object);
    return tree;
}

/// All graphics in a tree, except for particles. A skeleton with an animation controller is changed through
/// that controller. Skeletons without one are left out unless `bareFigures` is true.
class Faded {
public:
    explicit Faded(Object* object, bool bareFigures) {
        for (const Object* each : Tree(object)) {
            auto* controller = each->Get<AbstractAnimationController>();
            for (Graphic* graphic : each->GetAll<Graphic>()) {
                if (graphic->Class().IsA(ParticleSystem::StaticClass())) continue;
                const bool isFigure = graphic->Class().IsA(Skeleton::StaticClass());
                // A skeleton beside a controller is skipped in any case, because the controller is
                // recorded below and would otherwise compete with direct changes.
                if (isFigure && (controller || !bareFigures)) continue;
                _graphics.push_back(graphic);
                Note(graphic->color.a);
            }
            if (!controller) continue;
            _controllers.push_back(controller);
            Note(controller->Alpha());
        }
    }

    float Last() const { return _last; }
    // A tree with nothing to fade counts as being at every alpha, so `Fade` finishes at once for
    // it.
    bool AllAt(float alpha) const { return !_any || (_equal && _last == alpha); }

    void Set(float alpha) const {
        // The references are tested on each call, because a tween keeps using this list while
        // objects in it may be destroyed.
        for (Graphic* graphic : _graphics)
            if (graphic) graphic->color.a = alpha;
        for (AbstractAnimationController* controller : _controllers)
            if (controller) controller->SetAlpha(alpha);
    }
    void Set(const Color& color) const {
        for (Graphic* graphic : _graphics)
            if (graphic) graphic->color = color;
        for (AbstractAnimationController* controller : _controllers)
            if (controller) controller->SetColor(color);
    }

private:
    void Note(float alpha) {
        // The comparison must come before `_last` is overwritten. Once two values differ, the
        // result stays false: 1, 0.5, 0.5 leaves `_equal` false and `_last` at 0.5.
        _equal = _equal && (!_any || alpha == _last);
        _last = alpha;
        _any = true;
    }
    std::vector<Ref<Graphic>> _graphics;
    std::vector<Ref<AbstractAnimationController>> _controllers;
    float _last = 1;
    bool _any = false;
    bool _equal = true;
};

/// The fade that `FadeAndDisable` has begun for this object. A second call can wait for the fade's end, or
/// reverse the fade.
class RunningFade : public Component {
    COMPONENT(RunningFade, Component)
public:
    Tween tween;
    // Resolved when the fade ends and also when it is reversed, so that nobody waits for a fade
    // that was killed.
    Promise<> ending;
    // The direction of the fade: true towards alpha 1, false towards 0 and deactivation.
    bool appears = false;
};
COMPONENT_FIELDS(RunningFade);

Promise<> CompletionOf(const Tween& tween, Counted* owner) {
    // The promise starts out pending, and the tween's completion callback settles it.
    const auto done = Promise<>::Pending();
    tween.OnComplete(owner, [end = Settler(done)] { end->ResolveOnce(); });
    return done;
}

/// Gives this material to the pictures and skeletons in the tree. Texts keep theirs, because it defines the
/// look of their letters.
void SetMaterial(Object* object, bool includeInactive, const Material& material) {
    if (!object) return;
    for (Graphic* graphic :
         includeInactive ? object->AllBelowOrInactive<Graphic>() : object->AllBelow<Graphic>())
        for (const ClassInfo* kind :
             {&Image::StaticClass(), &SpriteRenderer::StaticClass(), &Skeleton::StaticClass()})
            if (graphic->Class().IsA(*kind)) graphic->material = material;
}
} // namespace

std::vector<Object*> UtilsScene::GetAllObjectsInTransformList(const Object* node) {
    std::vector<Object*> list;
    List(*node, list);
    return list;
}

Promise<> UtilsScene::Fade(Object* object, float toAlpha, float duration) {
    // Skeletons without a controller are included here, unlike in `SetTreeAlpha` and `SetColor`.
    const Faded faded(object, true);
    if (faded.AllAt(toAlpha)) return Promise<>::Resolved();
    if (duration == 0) {
        faded.Set(toAlpha);
        return Promise<>::Resolved();
    }
    // One value drives the whole tree, starting from the alpha noted last. If the alphas are 1 and
    // then 0.5, both parts continue from 0.5. The function holds its own copy of the list, so
    // objects added during the fade aren't changed.
    return CompletionOf(
        Tween::Value(object, faded.Last(), toAlpha, duration, [faded](float alpha) { faded.Set(alpha); }),
        object);
}

void UtilsScene::SetTreeAlpha(Object* object, float alpha) {
    Faded(object, false).Set(alpha);
}
void UtilsScene::SetColor(Object* object, const Color& color) {
    // The whole color is assigned to the graphics, so their alpha is replaced as well.
    Faded(object, false).Set(color);
}
void UtilsScene::SetMaskInteraction(Object* object, MaskInteraction mode) {
    // Inactive graphics are included, so they already have the right mode when they are shown
    // later.
    for (WorldGraphic* graphic : object->AllBelowOrInactive<WorldGraphic>()) graphic->mask = mode;
}

Promise<> UtilsScene::FadeAndDisable(Object* object, bool active, float duration, bool createCanvas) {
    auto* fade = object->Get<RunningFade>();
    const bool running = fade && fade->tween.Active();
    const bool disappears = running && !fade->appears;
    // The object is already on its way out, so the caller waits for the same end.
    if (disappears && !active) return fade->ending;
    // An object that is fading out is still active, but counts as hidden here. So a call to show
    // it gets past this line and reverses the fade, while a call to show an object that is already
    // visible or appearing returns at once.
    if (active == (object->ActiveSelf() && !disappears)) return Promise<>::Resolved();

    auto* group = createCanvas ? object->GetOrAdd<CanvasGroup>() : object->Get<CanvasGroup>();
    // Without a group nothing is changed, not even the active state.
    if (!group) return Promise<>::Resolved();
    // A reversal keeps the present alpha, so the picture doesn't jump: a fade-out stopped at 0.4
    // rises again from 0.4. Those who waited for the old fade are released here, before a new
    // promise replaces theirs. A fresh fade starts from the opposite end instead.
    if (running) {
        fade->tween.Kill();
        fade->ending.ResolveOnce();
    } else {
        group->alpha = active ? 0 : 1;
    }
    // The group takes no input during the fade; the completion callback allows it again.
    group->interactable = false;
    // The alpha has been set before this, so a newly shown object doesn't flash up at full
    // strength.
    if (active) object->SetActive(true);

    fade = object->GetOrAdd<RunningFade>();
    fade->appears = active;
    fade->ending = Promise<>::Pending();
    fade->tween = FadeTween(group, active ? 1.f : 0.f, duration).OnComplete(object, [fade, group, active] {
        // The object has to stay active until now, or the fade-out couldn't be seen. The promise
        // is resolved last, so those who wait find the final state.
        if (!active) group->Owner()->SetActive(false);
        group->interactable = true;
        fade->ending.ResolveOnce();
    });
    return fade->ending;
}

Tween UtilsScene::DOFade(Object* node, float end, float duration, std::optional<float> start) {
    auto* group = node->GetOrAdd<CanvasGroup>();
    // Without `start`, the fade begins at the group's present alpha.
    group->alpha = start.value_or(group->alpha);
    return FadeTween(group, end, duration);
}
void UtilsScene::SetGroupAlpha(Object* node, float alpha) {
    node->GetOrAdd<CanvasGroup>()->alpha = alpha;
}
Promise<> UtilsScene::AlphaTween(Text* text, float end, float duration) {
    return CompletionOf(FadeTween(text, end, duration), text);
}

void UtilsScene::SetEnabled(Object* object, bool enabled, bool alpha, bool includeInactive) {
    // `alpha` only chooses between the two materials for the disabled look, and has no effect when
    // enabling.
    if (!enabled) return SetDisabled(object, alpha, includeInactive);
    SetMaterial(object, includeInactive, Game::BaseTemplates->DefaultSpriteMaterial);
}
void UtilsScene::SetEnabled(Button* button, bool enabled) {
    // This overload changes both the button's reaction and its look; the one for objects changes
    // materials only.
    button->SetInteractable(enabled);
    SetEnabled(button->Owner(), enabled, false);
}
void UtilsScene::SetDisabled(Object* object, bool alpha, bool includeInactive) {
    SetMaterial(object, includeInactive,
                alpha ? Game::BaseTemplates->DisableMaterialAlpha : Game::BaseTemplates->DisableMaterial);
}
void UtilsScene::SetDisableState(Object* object, bool disabled) {
    SetEnabled(object, !disabled, false);
}

void UtilsScene::ShowFloatingText(Object* node, const std::string& text, bool fadeIn) {
    Screens::FloatTextIn(node, text, fadeIn);
}
void UtilsScene::ShowFloatingText(Vector3 position, const std::string& text, bool fadeIn) {
    Screens::FloatTextAt(position, text, fadeIn);
}
void UtilsScene::ShowFloatingText(const Component* component, const std::string& text) {
    ShowFloatingText(component->Owner(), text);
}

void UtilsScene::RemoveAllChilds(Object* node) {
    while (Object* child = node->Child(0)) {
        child->SetActive(false);
        // Detaching brings the next child to index 0. Without it, the loop would depend on
        // `Destroy` removing the child at once. It also means that the node has no children when
        // this returns.
        child->SetParent(nullptr);
        child->Destroy();
    }
}

void UtilsScene::ForceRebuildLayoutOnNextFrame(Object* node) {
    // The condition is true from the start, so the rebuild waits only until the stream first tests
    // it.
    Streams::OnceWhenTrue(node, [] { return true; }, [node] { Layouts::RebuildNow(node); });
}

void UtilsScene::SetPivot(Object* node, Vector2 pivot) {
    node->SetPivotInPlace(pivot);
}
