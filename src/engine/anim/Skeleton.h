#pragma once

#include "engine/anim/Animation.h"
#include "engine/core/Event.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Picture.h"

/// A figure that is made of bones with pictures, and plays clips. It is drawn in the world, or in the
/// interface if its object has a rectangle.
class Skeleton final : public WorldGraphic {
    COMPONENT(Skeleton, WorldGraphic)

public:
    float speed = 1;
    bool frozen = false;  ///< stops the clip; the figure stays visible
    float mixSeconds = 0; ///< seconds of the cross-fade from one clip to the next

    const Animation& GetAnimation() const { return _animation; }
    void SetAnimation(Animation animation);

    /// Plays a clip from its beginning. Returns false and changes nothing if there is no such clip.
    bool Play(std::string_view clip, bool loop);
    /// The name of the clip that is playing, or that has stopped at its end.
    const std::string& Clip() const { return _clip; }
    /// Seconds of the clip that were played; they go on growing while the clip is repeated.
    float Time() const { return static_cast<float>(_track.time); }
    void SetTime(float seconds);
    /// Raised when a clip that isn't repeated has reached its end.
    Event<> ClipEnded;
    Event<const std::string&> ClipEvents;

    /// Replaces the bones' own pictures by those of these skins. If several skins have a picture for the same
    /// bone, the last one counts.
    void SetSkins(const std::vector<std::string>& names);

    bool HasBone(std::string_view name) const;
    /// The bone's position relative to its parent bone, in picture pixels; (0, 0) if there is no such bone.
    Vector2 BonePosition(std::string_view name) const;
    /// Moves a bone to this position relative to its parent bone. The animation's clips no longer change that
    /// position.
    void SetBonePosition(std::string_view name, Vector2 position);
    /// The bone's position relative to the whole figure, in picture pixels; (0, 0) if there is no such bone.
    Vector2 BonePlace(std::string_view name) const;
    void SetBonePlace(std::string_view name, Vector2 place);
    Vector3 BoneWorldPosition(std::string_view name) const;
    /// Shows or hides the bone's own picture, but not those of its child bones.
    void SetBoneVisible(std::string_view name, bool visible);

    /// The rectangle that the figure's pictures cover now, including hidden ones, in picture pixels.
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
    /// The present pose of one bone.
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
    Rect PlaceOf(const Bone& bone) const; ///< the picture's rectangle, relative to the bone

    Animation _animation;
    std::string _clip;
    bool _loop = true;
    std::string _skin;
    Playing _track, _before;
    double _mixed = 0; ///< seconds played since the last call of `Play`
    std::vector<std::string> _skins;
    mutable std::vector<Bone> _bones;
    mutable bool _posed = false;
};
