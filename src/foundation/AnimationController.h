#pragma once

#include "foundation/AbstractAnimationController.h"

class SpriteRenderer;

/// The controller of objects that have no animation. Their sprites can be faded and tinted, and the promise
/// of `Play` is resolved at once or a frame later.
class AnimationController final : public AbstractAnimationController {
    COMPONENT(AnimationController, AbstractAnimationController)

public:
    Promise<> Play(const std::string& animation, bool loop = false) override { return OverAtOnce(); }
    Promise<> OnCompleteCurrentAnimation() override { return Promise<>::Resolved(); }
    bool Enabled() const override { return _enabled; }
    void SetEnabled(bool enabled) override { _enabled = enabled; }

    float Alpha() const override { return _alpha; }
    void SetAlpha(float alpha) override;
    void SetColor(const Color& color) override;
    bool HasBone(const std::string& boneName) const override;
    Vector2 GetBoneLocalPosition(const std::string& boneName) const override;

private:
    const std::vector<Ref<SpriteRenderer>>& Renderers();

    float _alpha = 1;
    bool _alphaIsValid = true;
    bool _enabled = false;
    bool _renderersKnown = false;
    std::vector<Ref<SpriteRenderer>> _renderers;
};
