/*
 * Fades and tints the sprites below an object that has no animation, and lets child objects stand
 * for bones. The sprites are looked up once and then kept, whereas particle systems are looked up
 * at each change of the alpha.
 */
#include "foundation/AnimationController.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"

COMPONENT_FIELDS(AnimationController);

const std::vector<Ref<SpriteRenderer>>& AnimationController::Renderers() {
    // The flag is set even if nothing is found, so the search isn't repeated. Sprites added later
    // aren't in the list, and destroyed ones stay in it, which is why callers test each reference.
    if (!std::exchange(_renderersKnown, true))
        for (SpriteRenderer* renderer : Owner()->AllBelow<SpriteRenderer>()) _renderers.push_back(renderer);
    return _renderers;
}

void AnimationController::SetAlpha(float alpha) {
    if (alpha == _alpha && _alphaIsValid) return;
    _alphaIsValid = false;
    _alpha = alpha;
    if (CannotPlay() || !Owner()) return;
    for (const auto& renderer : Renderers())
        if (renderer) renderer->color.a = alpha;
    // Particles aren't faded but switched: they play only at an alpha of exactly 1, and 0.99
    // already stops them.
    for (ParticleSystem* particles : Owner()->AllBelow<ParticleSystem>())
        alpha == 1 ? particles->Play() : particles->Stop();
}

void AnimationController::SetColor(const Color& color) {
    if (CannotPlay() || !Owner()) return;
    for (const auto& renderer : Renderers())
        if (renderer) renderer->color = color;
}

bool AnimationController::HasBone(const std::string& boneName) const {
    return Owner() && Owner()->FindBelow(boneName);
}
Vector2 AnimationController::GetBoneLocalPosition(const std::string& boneName) const {
    return HasBone(boneName) ? Vector2(Owner()->FindBelow(boneName)->LocalPosition()) : Vector2();
}
