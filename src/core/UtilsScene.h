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

/// The functions of `Utils` for scene objects, such as fades, tints and floating texts.
class UtilsScene {
public:
    /// All descendants of the node, each one before its own children. The node itself isn't in the list.
    static std::vector<Object*> GetAllObjectsInTransformList(const Object* node);

    /// Fades everything in the tree except for particles to this opacity. The promise is abandoned if the
    /// object is destroyed before the end.
    static Promise<> Fade(Object* object, float toAlpha, float duration);
    /// Sets the opacity of everything in the tree, except for particles and for skeletons without an
    /// animation controller. `SetColor` leaves out the same ones.
    static void SetTreeAlpha(Object* object, float alpha);
    /// Deleted because the name doesn't say what changes. Use `SetTreeAlpha` for the graphics in a tree, or
    /// `SetGroupAlpha` for the object's `CanvasGroup`.
    static void SetAlpha(Object* object, float alpha) = delete;
    static void SetColor(Object* object, const Color& color);
    static void SetMaskInteraction(Object* object, MaskInteraction mode);

    /// Activates the object and fades it in, or fades it out and then deactivates it. A running fade in the
    /// other direction is reversed, and its promise is resolved at once.
    static Promise<> FadeAndDisable(Object* object, bool active, float duration = 0.5f,
                                    bool createCanvas = true);

    /// Fades the object's `CanvasGroup`, which is added if there is none. The fade begins at `start`, or at
    /// the present opacity.
    static Tween DOFade(Object* node, float end, float duration, std::optional<float> start = {});
    static void SetGroupAlpha(Object* node, float alpha);
    static Promise<> AlphaTween(Text* text, float end, float duration);

    /// Gives the pictures and skeletons in the tree the default material, or the grey one of disabled
    /// controls. Inactive objects are left out unless `includeInactive` is true. With `alpha`, the grey
    /// material is half transparent.
    static void SetEnabled(Object* object, bool enabled, bool alpha = true, bool includeInactive = false);
    static void SetEnabled(Button* button, bool enabled);
    static void SetDisabled(Object* object, bool alpha = true, bool includeInactive = false);
    static void SetDisableState(Object* object, bool disabled);

    /// Shows a short message that floats away and fades: as a child of the node, or above the windows at a
    /// position in the world.
    static void ShowFloatingText(Object* node, const std::string& text, bool fadeIn = false);
    static void ShowFloatingText(Vector3 position, const std::string& text, bool fadeIn = false);
    static void ShowFloatingText(const Component* component, const std::string& text);

    /// Destroys all children, and takes them out of the node before the function returns.
    static void RemoveAllChilds(Object* node);
    static void ForceRebuildLayoutOnNextFrame(Object* node);
    /// Changes the pivot without moving the rectangle on the screen.
    static void SetPivot(Object* node, Vector2 pivot);
};
