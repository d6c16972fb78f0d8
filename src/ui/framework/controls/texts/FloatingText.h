#pragma once

#include "engine/data/Template.h"
#include "engine/scene/Object.h"
#include "engine/time/TweenSequence.h"

#include <optional>
#include <string>

class CanvasGroup;
class Text;

/// A short message that pops up where something happened, drifts off and fades. What is set right after it
/// was made counts for its whole way, which begins in the next frame. A still one stays until Kill.
class FloatingText : public Component {
    COMPONENT(FloatingText, Component)
public:
    Vector3 moveTargetVector{0, 120}; ///< how far it drifts
    float TWEEN_DURATION = 2;         ///< of the drift, and of the fading; longer where there is more to read
    float FADE_IN_DURATION = 0.5f;
    bool FadeIn = false;
    /// As word of a purchase does, wherever the player goes. What doesn't ends behind the next curtain.
    bool HoldsEverywhere = false;

    const std::string& GetText() const;
    /// Nothing: the text that asks for a second tap.
    void SetText(const std::optional<std::string>& text);

    /// Over all windows, at a place of the world. Null when there is no HUD.
    static FloatingText* SpawnFloatingText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                           const Template* templateExtra = nullptr);
    static FloatingText* SpawnFloatingStillText(Vector3 posGlobal, const std::optional<std::string>& txt,
                                                const Template* templateExtra = nullptr);
    /// At a share of the screen, from its lower left corner.
    static FloatingText* SpawnFloatingStillText(float viewPortX, float viewPortY,
                                                const std::optional<std::string>& txt,
                                                const Template* templateExtra = nullptr);
    /// As a child of an object, which it leaves with.
    static FloatingText* SpawnIn(Object* parent, const std::optional<std::string>& txt, bool fadeIn = false,
                                 const Template* templateExtra = nullptr);

    /// A text with a size of its own stays where it is put, even if it sticks out of the screen.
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
    Ref<Object> ground; ///< makes it readable over whatever lies there
    Ref<::CanvasGroup> canvasGroup;
    Easing easing = Easing::Linear;
    TweenSequence _sequence;
    bool _still = false;
    bool _needFixPosition = true;
};
