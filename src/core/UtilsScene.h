#pragma once

#include "engine/core/Color.h"
#include "engine/core/Promise.h"
#include "engine/draw/Graphic.h"
#include "engine/time/Tween.h"

#include <optional>
#include <string>
#include <vector>

class Button;
class Component;
class Object;
class Text;

/// The part of Utils that changes how whole trees of the scene look: fades, tints, the greyed look of what
/// can't be used. What a tree shows are its pictures, texts and figures; a figure with an animation
/// controller is faded through that.
class UtilsScene {
public:
    /// All descendants, depth first, without the object itself.
    static std::vector<Object*> GetAllObjectsInTransformList(const Object* node);

    /// Brings everything in the tree to this opacity. Abandoned when the object ends first.
    static Promise<> Fade(Object* object, float toAlpha, float duration);
    /// Like SetColor, this leaves figures without a controller alone.
    static void SetTreeAlpha(Object* object, float alpha);
    /// Say which: of everything in the tree, or of the object's group (SetGroupAlpha).
    static void SetAlpha(Object* object, float alpha) = delete;
    static void SetColor(Object* object, const Color& color);
    static void SetMaskInteraction(Object* object, MaskInteraction mode);

    /// Fades the object's group while it appears, or until it disappears. Asked for the other state
    /// meanwhile, it turns round from where it is; who waited for the first one goes on at once.
    static Promise<> FadeAndDisable(Object* object, bool active, float duration = 0.5f,
                                    bool createCanvas = true);

    /// Of the object's group, which it gets when it has none.
    static Tween DOFade(Object* node, float end, float duration, std::optional<float> start = {});
    static void SetGroupAlpha(Object* node, float alpha);
    static Promise<> AlphaTween(Text* text, float end, float duration);

    /// The greyed look of what can't be used, and back. `alpha` is the half clear variant.
    static void SetEnabled(Object* object, bool enabled, bool alpha = true, bool includeInactive = false);
    static void SetEnabled(Button* button, bool enabled);
    static void SetDisabled(Object* object, bool alpha = true, bool includeInactive = false);
    static void SetDisableState(Object* object, bool disabled);

    /// A short message that drifts off and fades: as a child of the node, or over everything at a place of
    /// the world.
    static void ShowFloatingText(Object* node, const std::string& text, bool fadeIn = false);
    static void ShowFloatingText(Vector3 position, const std::string& text, bool fadeIn = false);
    static void ShowFloatingText(const Component* component, const std::string& text);

    /// The node has no children on return.
    static void RemoveAllChilds(Object* node);
    static void ForceRebuildLayoutOnNextFrame(Object* node);
    /// The rectangle stays where it is on the screen.
    static void SetPivot(Object* node, Vector2 pivot);
};
