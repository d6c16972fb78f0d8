#pragma once

#include "engine/data/Template.h"
#include "engine/draw/Picture.h"
#include "engine/time/Tween.h"
#include "gameplay/chips/ChipLook.h"

class GridView;
class ParticlesView;
class Skeleton;

/// Draws a chip. Its content is an object with the pictures or the animated figure. Animations such as the
/// landing move the content, because the rules of the board move the chip's own object.
class ChipBaseLook : public Component, public ChipLook {
    COMPONENT(ChipBaseLook, Component)
public:
    static constexpr float PixelsPerCell = 90; ///< pixels of a picture, not of the screen
    static Picture CellPicture(const std::string& path);

    Object* Content() const { return _content; }

    /// Gives the figure the animation of this kind of chip, unless the template has chosen another.
    void Paint(ChipType kind) override;
    void ComeIn(bool coming) override;
    void SetOrder(int order) override;
    void Hide(bool hidden) override;
    void Appear() override;
    void Idle() override;
    void Land() override;
    void Collect(const Combination* hit) override;
    void BecomeBomb(Vector2Int place, float seconds) override;
    void ShakeBoard() override;
    void Hit() override;
    void Yield() override { FlyToGoal(); }
    /// Fits a figure that is drawn for two by two cells into the cells of the chip.
    void Resize(Vector2Int cells) override;
    void SetSkin(ChipColor color) override;
    void LeaveBelt(Vector2Int direction, float seconds) override;
    ChipLook& Launch(Object* missile, std::string_view name) override;
    void ShowLevel(int level) override;
    void MeetBomb() override;
    void MergeWith(Object* other, float seconds) override;
    void Play(std::string_view clip, bool loop) override;

protected:
    /// Creates an effect in the middle of the chip. The effect stays there even if the chip is destroyed.
    ParticlesView* Leave(const Template& effect) const;
    /// Stops the landing animation, which moves and scales the content.
    void StopMoving() const { _landing.Kill(); }
    /// Lets the chip's icon fly to the goal that has counted the chip. False if no icon flies.
    bool FlyToGoal();
    GridView* Grid() const;
    /// The middle of the chip, in the coordinates of the chip's parent.
    Vector3 Middle() const;
    /// Creates a copy of the content at the chip's position. The copy shrinks to nothing in so many seconds,
    /// even if the chip is destroyed.
    Object* LeaveCopy(float seconds) const;

    Template _collectParticlesTemplate;
    Template _appearParticlesTemplate;
    Template _hitParticlesTemplate;

private:
    Skeleton* Figure() const;

    Ref<Object> _content;
    Ref<Object> _levelMark;
    bool _growsIn = false;
    bool _hasLastClip = false; ///< true if the last clip stays visible while the chip's icon flies to a goal
    bool _hasFigureOfKind = false;
    Tween _landing;
};
