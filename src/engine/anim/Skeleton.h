#pragma once

#include "engine/anim/Animation.h"
#include "engine/core/Event.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

/// A figure of parts that plays clips, in the world or, on an object with a rectangle, in the interface. Only
/// its time goes on by itself, in the late updates; where the parts are is worked out when somebody looks, so
/// a game that draws nothing pays nothing for it.
class Skeleton final : public WorldGraphic {
    COMPONENT(Skeleton, WorldGraphic)

public:
    float speed = 1;
    bool frozen = false;  ///< stands still where it is, still seen
    float mixSeconds = 0; ///< how long a new clip takes to come out of the one before

    const Animation& GetAnimation() const { return _animation; }
    void SetAnimation(Animation animation);

    /// From its start. False, and nothing changed, when there is no such clip.
    bool Play(std::string_view clip, bool loop);
    /// The running one, or the one-time clip that stands at its end.
    const std::string& Clip() const { return _clip; }
    /// Into the running clip, in seconds; it grows on through the repeats.
    float Time() const { return static_cast<float>(_track.time); }
    void SetTime(float seconds);
    /// A one-time clip has reached its end.
    Event<> ClipEnded;
    Event<const std::string&> ClipEvents;

    /// The pictures of these skins over the parts' own; later ones win.
    void SetSkins(const std::vector<std::string>& names);

    bool HasBone(std::string_view name) const;
    /// As its parent bone sees it, in picture pixels; 0, 0 when there is no such bone.
    Vector2 BonePosition(std::string_view name) const;
    /// It stays there, whatever the clips do.
    void SetBonePosition(std::string_view name, Vector2 position);
    /// As the whole figure sees it.
    Vector2 BonePlace(std::string_view name) const;
    void SetBonePlace(std::string_view name, Vector2 place);
    Vector3 BoneWorldPosition(std::string_view name) const;
    /// Hides the bone's own picture, not those of its parts.
    void SetBoneVisible(std::string_view name, bool visible);

    /// What its pictures cover now, in picture pixels.
    Rect Bounds() const;

    void OnCreated() override;
    void OnLateUpdate() override;
    void CopyState(const Component& original) override;
    void Draw(DrawList& list) override;

private:
    struct Playing {
        const AnimationClip* clip = nullptr;
        double time = 0;
        bool loop = false;
        bool over = false;
    };
    /// How a part is now.
    struct Bone {
        Vector2 at;
        float turn;
        Vector2 scale;
        Color color;
        const std::string* picturePath;
        Affine place;
        Picture picture;
        const std::string* loadedPath = nullptr;
        const std::string* skinPath = nullptr;
        Vector2 heldAt;
        bool held = false;
        bool hidden = false;
    };

    const SortingPlace* OwnPlace() const override;
    float UnitsPerPixel() const;
    void Advance(double seconds);
    void RaiseEvents(const AnimationClip& clip, double from, double to);
    void Pose() const;
    void Apply(const Playing& playing, float share) const;
    Bone* Find(std::string_view name) const;
    static const Picture& PictureOf(Bone& bone);
    Rect PlaceOf(const Bone& bone) const; ///< of its picture, around its own place

    Animation _animation;
    std::string _clip;
    bool _loop = true;
    std::string _skin;
    Playing _track, _before;
    double _mixed = 0; ///< seconds since the last change of clip
    std::vector<std::string> _skins;
    mutable std::vector<Bone> _bones;
    mutable bool _posed = false;
};
