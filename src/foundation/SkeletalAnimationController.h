#pragma once

#include "foundation/AbstractAnimationController.h"

#include "engine/anim/Skeleton.h"
#include "engine/core/OrderedMap.h"

/// Plays a figure made of parts. The two kinds below are for the world and for the interface.
class SkeletalAnimationController : public AbstractAnimationController {
    COMPONENT(SkeletalAnimationController, AbstractAnimationController)

public:
    /// The figure it plays: the given one, or the first on its object or below.
    Skeleton* GetAnimator() const;
    void Init(Skeleton* skeleton);

    Promise<> Play(const std::string& animation, bool loop = false) override;
    Promise<> OnCompleteCurrentAnimation() override;
    void Pause() override;
    void Resume() override;
    bool Enabled() const override;
    void SetEnabled(bool enabled) override;
    bool HasAnimation(const std::string& animation) const override;
    std::vector<std::string> GetAnimations() const override;
    float CurrentAnimationTime() const override;
    void GoToDirectTime(float seconds) override;
    void GoToTime(float share) override;

    float Alpha() const override { return _alpha; }
    void SetAlpha(float alpha) override;
    void SetColor(const Color& color) override;
    void SetChildVisible(const std::string& boneName, bool visible) override;
    void SetChildVisibleByPattern(const std::string& boneNamePattern, bool visible) override;

    /// Figures have no state machine: these throw.
    void SetTrigger(const std::string& trigger) override;
    void SetInteger(const std::string& name, int value) override;
    void SetBoolean(const std::string& name, bool value) override;

    void AddSkin(const std::string& value, const std::string& customName = "") override;
    void RemoveSkin(const std::string& value) override;
    void ClearSkin() override;
    void UpdateSkin() override;
    bool HasSkin(const std::string& skinName) const override;

protected:
    void KeepAlpha(float alpha) { _alpha = alpha; }

private:
    bool CanPlay(const std::string& animation) const;
    void OnClipEnded(bool wasEnabled);

    mutable Ref<Skeleton> _skeleton;
    Subscription _ending;
    float _alpha = 1;
    OrderedMap<std::string, std::string> _skins; ///< by the name they are taken off again
};

/// For figures in the world.
class SkeletonAnimationController final : public SkeletalAnimationController {
    COMPONENT(SkeletonAnimationController, SkeletalAnimationController)

public:
    bool HasBone(const std::string& boneName) const override;
    Vector2 GetBoneLocalPosition(const std::string& boneName) const override;
    void AddSkin(const std::string& value, const std::string& customName = "") override;
};

/// A bone of a figure in the interface, to be read and moved; it stays where it was put.
struct SkeletonBone {
    Ref<Skeleton> skeleton;
    std::string name;

    explicit operator bool() const { return skeleton; }
    /// As the whole figure sees it.
    Vector2 Position() const { return skeleton->BonePlace(name); }
    void SetPosition(Vector2 position) const { skeleton->SetBonePlace(name, position); }
};

/// For figures in the interface.
class SkeletonGraphicAnimationController final : public SkeletalAnimationController {
    COMPONENT(SkeletonGraphicAnimationController, SkeletalAnimationController)

public:
    /// Tests false when there is none.
    SkeletonBone GetBone(const std::string& boneName) const;
    void SetColor(const Color& color) override;
};
