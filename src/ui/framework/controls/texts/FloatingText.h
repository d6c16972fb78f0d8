#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/time/TweenSequence.h"

#include <optional>
#include <string>

class CanvasGroup;
class Text;

/// A short message that moves by `moveTargetVector` and fades out. Its properties can still be set right
/// after its creation, because the animation begins in `OnStart`. A "still" text neither moves nor fades: its
/// caller ends it by `Kill`.
class FloatingText : public Component {
    COMPONENT(FloatingText, Component)
public:
    Vector3 moveTargetVector{0, 120}; ///< how far the text moves, in canvas units
    float TWEEN_DURATION = 2; ///< seconds for which the text moves and fades out; more for a longer text
    float FADE_IN_DURATION = 0.5f;
    bool FadeIn = false;
    /// True to keep the text when the player enters or leaves a level; false to destroy it when the loading
    /// screen appears.
    bool HoldsEverywhere = false;

    const std::string& GetText() const;
    /// Sets the text. Without a value, it becomes the sentence that asks for a second tap.
    void SetText(const std::optional<std::string>& text);

    /// Shows a text above all windows, at a position in the world. Null if there is no HUD.
    static FloatingText* SpawnFloatingText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                           const Template* templateExtra = nullptr);
    static FloatingText* SpawnFloatingStillText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                                const Template* templateExtra = nullptr);
    /// Shows a still text at a position on the screen: from 0 to 1 on each axis, counted from the lower left
    /// corner.
    static FloatingText* SpawnFloatingStillText(float viewPortX, float viewPortY,
                                                const std::optional<std::string>& txt,
                                                const Template* templateExtra = nullptr);
    /// Shows a text as a child of `parent`, so that it disappears together with the parent.
    static FloatingText* SpawnIn(Object* parent, const std::optional<std::string>& txt, bool fadeIn = false,
                                 const Template* templateExtra = nullptr);

    /// Gives the text a fixed size. The text may then stick out of the screen.
    FloatingText* SetTextSize(float width, float height);
    void Kill();

    void OnStart() override;
    void OnDestroyed() override { _sequence.Kill(); }

private:
    static FloatingText* Make(const Template& original, Object* parent);
    float ReadingTime() const;
    void FitGround();
    void FixPosition();

    Ref<Text> text;
    Ref<Object> ground; ///< the background that keeps the letters readable
    Ref<::CanvasGroup> canvasGroup;
    Easing easing = Easing::Linear;
    TweenSequence _sequence;
    bool _still = false;
    bool _needFixPosition = true;
};
