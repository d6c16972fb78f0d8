#pragma once

#include "engine/data/Template.h"
#include "engine/draw/Picture.h"
#include "engine/time/Tween.h"
#include "gameplay/chips/ChipLook.h"

class GridView;
class ParticlesView;
class Skeleton;

/// What is seen of a chip: its drawn content, which may be a figure that plays the clips of its kind, and the
/// particles of its coming and going. The chip's own object moves as the rules say; everything that is only
/// for the eye moves the content. What lies in the content under the name "fly" is seen only in flight.
class ChipFigure : public Component, public ChipLook {
    COMPONENT(ChipFigure, Component)
public:
    static constexpr float PixelsPerCell = 90; ///< of pictures of the board
    static Picture CellPicture(const std::string& path);

    Object* Content() const { return _content; }

    /// Figures that the template leaves open are those of the kind.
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
    /// Its figure is drawn for two by two cells.
    void Resize(Vector2Int cells) override;
    void SetSkin(ChipColor color) override;
    void LeaveBelt(Vector2Int direction, float seconds) override;
    ChipLook& Launch(Object* missile, std::string_view name) override;
    void ShowLevel(int level) override;
    void MeetBomb() override;
    void MergeWith(Object* other, float seconds) override;
    void Play(std::string_view clip, bool loop) override;

protected:
    /// Puts an effect where the chip is, to stay there when the chip has gone.
    ParticlesView* Leave(const Template& effect) const;
    /// What else moves the content ends.
    void StopMoving() const { _landing.Kill(); }
    /// Only chips that a goal of the level waits for.
    bool FlyToGoal();
    GridView* Grid() const;
    /// Of the cells that the chip covers, as the chip's parent sees it.
    Vector3 Middle() const;
    /// A copy of the content that stays where the chip is, and shrinks away.
    Object* LeaveCopy(float seconds) const;

    Template _collectParticlesTemplate;
    Template _appearParticlesTemplate;
    Template _hitParticlesTemplate;

private:
    Skeleton* Figure() const;

    Ref<Object> _content;
    Ref<Object> _levelMark;
    bool _growsIn = false;
    bool _hasLastClip = false; ///< it is seen to the end also when its icon flies to a goal
    bool _hasFigureOfKind = false;
    Tween _landing;
};
