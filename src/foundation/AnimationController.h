#pragma once

#include "foundation/AbstractAnimationController.h"

class SpriteRenderer;

/// For things without any animation: they still take part in fades and tints. Every play is over at once.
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
