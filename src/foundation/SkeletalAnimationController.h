#pragma once

#include "foundation/AbstractAnimationController.h"

#include "engine/anim/Skeleton.h"
#include "engine/core/OrderedMap.h"

/// Plays the animations of a skeleton. The two subclasses are for skeletons in the world and in the
/// interface.
class SkeletalAnimationController : public AbstractAnimationController {
    COMPONENT(SkeletalAnimationController, AbstractAnimationController)

public:
    /// The skeleton that this controller plays: the one given to `Init`, or else the first on its object or
    /// below. Active ones come before inactive ones.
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

    /// Throws std::logic_error, as do the next two functions, because a skeleton has no state machine.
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
    OrderedMap<std::string, std::string> _skins; ///< the added skins; each key is the name for `RemoveSkin`
};

/// Plays skeletons in the world, and not in the interface.
class SkeletonAnimationController final : public SkeletalAnimationController {
    COMPONENT(SkeletonAnimationController, SkeletalAnimationController)

public:
    bool HasBone(const std::string& boneName) const override;
    Vector2 GetBoneLocalPosition(const std::string& boneName) const override;
    void AddSkin(const std::string& value, const std::string& customName = "") override;
};

/// A bone of a skeleton in the interface, whose position can be read and set.
struct SkeletonBone {
    Ref<Skeleton> skeleton;
    std::string name;

    explicit operator bool() const { return skeleton; }
    /// The bone's position relative to the whole skeleton.
    Vector2 Position() const { return skeleton->BonePlace(name); }
    void SetPosition(Vector2 position) const { skeleton->SetBonePlace(name, position); }
};

/// The controller of skeletons in the interface.
class SkeletonGraphicAnimationController final : public SkeletalAnimationController {
    COMPONENT(SkeletonGraphicAnimationController, SkeletalAnimationController)

public:
    /// The bone with this name. The result converts to false if the skeleton has no such bone.
    SkeletonBone GetBone(const std::string& boneName) const;
    void SetColor(const Color& color) override;
};
