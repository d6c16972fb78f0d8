/*
 * Draws a chip and animates what happens to it, from its arrival to its collection or merging. The
 * pictures hang below `_content`, which is scaled, hidden and reordered, while the chip's own
 * object marks its place on the board. Copies and particles that are left behind become children
 * of the chip's parent, so they don't depend on the chip's being visible. Clips are played on the
 * skeleton that Figure() finds below `_content`.
 */
#include "gameplay/show/ChipBaseLook.h"

#include "core/UtilsScene.h"
#include "engine/anim/Skeleton.h"
#include "engine/core/Random.h"
#include "engine/data/EnumText.h"
#include "engine/draw/SubtreeStyle.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "gameplay/board/GridView.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipClips.h"
#include "gameplay/level/LevelScreens.h"
#include "gameplay/level/PlayfieldView.h"
#include "gameplay/show/BoardShow.h"
#include "gameplay/show/ParticlesView.h"
#include "gameplay/show/ShakeEffect.h"
#include "gameplay/show/chips/MissileLook.h"

#include <cmath>
#include <numbers>

COMPONENT_FIELDS(ChipBaseLook, FIELD(_content), FIELD(_collectParticlesTemplate).Optional(),
                 FIELD(_appearParticlesTemplate).Optional(), FIELD(_hitParticlesTemplate).Optional(),
                 FIELD(_growsIn), FIELD(_hasLastClip));

namespace {
constexpr float GrowSeconds = 0.3f;
constexpr float PlainIdleShare = 0.7f;
/// A chip that lands moves a little too far down, then a little too far up, and then back.
constexpr float DownSeconds = 5 / 60.f, RestSeconds = 6 / 60.f;
/// So many seconds before two merged bombs go off, the board begins to shake.
constexpr float ShakeLead = 0.03f;
constexpr float SwingWidth = 0.6f; ///< how far two merging bombs swing to each side, in cells
constexpr float Sink = -0.06f, Rise = 0.03f, Squash = 0.08f;

// Sets the pose for a moment of the landing. The height is -0.06 after 5/60 s, 0.03 after 10/60 s
// and 0 after 16/60 s. The chip is flattest at the lowest point, with a scale of 1.08 by 0.92, and
// has its normal shape again when the rise ends.
void ShowLanding(Object* content, float time) {
    const float down = Easing::At(Easing::OutCubic, std::min(time / DownSeconds, 1.f));
    const float upTime = std::clamp((time - DownSeconds) / DownSeconds, 0.f, 1.f);
    const float up = Easing::At(Easing::OutCubic, upTime);
    const float rest =
        Easing::At(Easing::InOutQuad, std::clamp((time - 2 * DownSeconds) / RestSeconds, 0.f, 1.f));
    const float squash = Squash * (down - Easing::At(Easing::InOutQuad, upTime));
    content->SetLocalPosition({0, Sink * down + (Rise - Sink) * up - Rise * rest});
    content->SetScale({1 + squash, 1 - squash, 1});
}
} // namespace

GridView* ChipBaseLook::Grid() const {
    return Get<ChipBaseView>()->Grid();
}

Vector3 ChipBaseLook::Middle() const {
    const ChipBaseView* chip = Get<ChipBaseView>();
    if (chip->IsSingle()) return Owner()->LocalPosition();
    // The chip's object stands at its position cell, so a chip of several cells needs the way from
    // there to its middle.
    return Owner()->LocalPosition() + Vector3(chip->Middle() - Vector2(chip->Position()));
}

Picture ChipBaseLook::CellPicture(const std::string& path) {
    const Picture picture = Picture::Load(path);
    return picture.With(picture.Pivot(), PixelsPerCell);
}

// The copy hangs beside the chip, not below it, and destroys itself when it has shrunk to nothing.
// Callers may add a movement, but must not keep it longer than `seconds`.
Object* ChipBaseLook::LeaveCopy(float seconds) const {
    Object* copy = Object::Copy(_content, Owner()->Parent());
    copy->SetLocalPosition(Owner()->LocalPosition());
    ScaleTween(copy, 0, seconds).Ease(Easing::InQuad).OnComplete(copy, [copy] { copy->Destroy(); });
    return copy;
}

ParticlesView* ChipBaseLook::Leave(const Template& effect) const {
    ParticlesView* particles = ParticlesView::Create(Owner()->Parent(), effect);
    if (particles) particles->SetLocalPosition(Middle())->FreeWhenCompleted();
    return particles;
}

void ChipBaseLook::Paint(ChipType kind) {
    // A figure that came with its own animation keeps it. Only an empty one, or one that an
    // earlier call has filled, gets the animation of `kind`, so a chip can be painted again when
    // its kind changes.
    if (Skeleton* figure = Figure(); figure && (!figure->GetAnimation() || _hasFigureOfKind)) {
        const std::string path = ChipClips::PathOf(kind);
        figure->SetAnimation(Animation::Load(path));
        _hasFigureOfKind = true;
        if (!figure->GetAnimation()) LogError("A chip can't be seen: there is no animation " + path);
    }
}

void ChipBaseLook::ComeIn(bool coming) {
    // While the chip is coming in, it shows only inside the masks that BoardShow puts on the cells
    // where chips appear.
    UtilsScene::SetMaskInteraction(_content, coming ? MaskInteraction::Inside : MaskInteraction::None);
}

void ChipBaseLook::SetOrder(int order) {
    if (auto* group = _content->Get<SortingGroup>())
        group->order = order;
    else if (auto* graphic = _content->Get<WorldGraphic>())
        graphic->order = order;
}

void ChipBaseLook::Hide(bool hidden) {
    _content->SetActive(!hidden);
}

void ChipBaseLook::Appear() {
    if (!_appearParticlesTemplate.Path().empty()) Leave(_appearParticlesTemplate);
    // Grows from nothing to the scale that the content has now, which needn't be 1.
    if (_growsIn) ScaleTween(_content, _content->Scale(), GrowSeconds).From(Vector3()).Ease(Easing::OutBack);
}

void ChipBaseLook::Idle() {
    Skeleton* figure = Figure();
    // Plays one clip without looping, and is called again when it ends, so each round draws anew:
    // the plain clip in 70% of cases, otherwise a variant. The chain stops when the chip is
    // destroyed.
    const auto next = [this, figure] {
        if (Get<ChipBaseView>()->IsDestroyed()) return;
        figure->Play(
            Random::Share() < PlainIdleShare ? "idle" : "idle_" + std::to_string(Random::Whole(2, 5)), false);
    };
    figure->ClipEnded.Add(this, next);
    next();
}

void ChipBaseLook::Land() {
    constexpr float seconds = 2 * DownSeconds + RestSeconds;
    _landing.Kill();
    // The value runs evenly from 0 to `seconds` in just that time, so it equals the time passed.
    // Another easing would distort the phases, which ShowLanding() eases by itself.
    _landing = Tween::Value(_content.Get(), 0.f, seconds, seconds, [content = _content.Get()](float time) {
                   ShowLanding(content, time);
               }).Ease(Easing::Linear);
}

bool ChipBaseLook::FlyToGoal() {
    return LevelScreens::FlyToGoal(Get<ChipBaseView>()->Type(), Owner()->Parent()->ToWorld(Middle()));
}

void ChipBaseLook::Collect(const Combination* hit) {
    StopMoving();
    // FlyToGoal() must stay on the left of the condition, because it also starts the flight. A
    // chip with a last clip flies too, but its content stays visible for that clip.
    if (FlyToGoal() && !_hasLastClip) Hide(true);
    if (!_collectParticlesTemplate.Path().empty()) Leave(_collectParticlesTemplate);
}

// A copy flies to the bomb's cell and shrinks to 70%, while the chip itself is hidden at once.
// `place` is in cells, and serves directly as a position because a cell is one unit wide.
void ChipBaseLook::BecomeBomb(Vector2Int place, float seconds) {
    StopMoving();
    Object* copy = Object::Copy(_content, Owner()->Parent());
    copy->SetLocalPosition(Owner()->LocalPosition());
    LocalMoveTween(copy, Vector2(place), seconds).Ease(Easing::InBack).OnComplete(copy, [copy] {
        copy->Destroy();
    });
    ScaleTween(copy, 0.7f, seconds).Ease(Easing::InQuad);
    Hide(true);
}

void ChipBaseLook::ShakeBoard() {
    ShakeEffect::Run(Grid()->Owner(), 10, 0.5f, 6);
}

// --- Blockers ---

void ChipBaseLook::Hit() {
    if (!_hitParticlesTemplate.Path().empty()) Leave(_hitParticlesTemplate);
}

void ChipBaseLook::Resize(Vector2Int cells) {
    Object* figure = Figure()->Owner();
    // Moves the figure from the first cell to the middle of the area, and fits it to the shorter
    // side. For 2 by 2 cells this gives an offset of (0.5, 0.5) and scale 1, for 3 by 3 cells (1,
    // 1) and 1.5.
    figure->SetLocalPosition(Vector2(cells - Vector2Int{1, 1}) / 2);
    figure->SetScale(static_cast<float>(std::min(cells.x, cells.y)) / 2);
}

void ChipBaseLook::SetSkin(ChipColor color) {
    Figure()->SetSkins({ToLower(EnumText(color))});
}

// Shows a jump as two halves: a copy moves off in `direction` and shrinks, while the real content
// grows from nothing.
void ChipBaseLook::LeaveBelt(Vector2Int direction, float seconds) {
    LocalMoveTween(LeaveCopy(seconds), Vector2(direction), seconds).Relative();
    StopMoving();
    ScaleTween(_content, 1, seconds).From(Vector3());
}

ChipLook& ChipBaseLook::Launch(Object* missile, std::string_view name) {
    return *Template("Missiles/" + std::string(name)).Make<MissileLook>(missile);
}

// --- Bombs ---

void ChipBaseLook::ShowLevel(int level) {
    if (_levelMark) _levelMark->Destroy();
    // Level 1 has no mark. The mark is a child of the content, so it is hidden, scaled and copied
    // with it.
    if (level > 1) _levelMark = Template("Effects/Level" + std::to_string(level)).Make(_content);
}

void ChipBaseLook::MeetBomb() {
    Leave(Template("Effects/Meeting"));
}

/// Puts this bomb on the other one, and swings both from side to side, in opposite directions.
void ChipBaseLook::MergeWith(Object* other, float seconds) {
    auto* partner = other->Get<ChipBaseLook>();
    if (!partner) return;
    Owner()->SetLocalPosition(other->LocalPosition());
    // Both bombs use the order of this one, so that the swing alone decides which is in front.
    const int order = Get<ChipBaseView>()->SortOnCollect();
    const auto swing = [order, seconds](ChipBaseLook* bomb, float side) {
        Object* content = bomb->_content;
        Tween::Value(content, 0.f, 1.f, seconds, [=](float share) {
            const float angle = share * 2 * std::numbers::pi_v<float>;
            // Equals -side * sin(angle), and a negative value means in front. At a quarter of the
            // swing, this bomb is at x = 0.6 with scale 1.2 and the higher order, and its partner
            // at -0.6 with scale 0.8. At three quarters they have changed roles, and at the end
            // both are back at the middle with scale 1.
            const float nearness = side * std::cos(angle + std::numbers::pi_v<float> / 2);
            content->SetLocalPosition({side * SwingWidth * std::sin(angle), 0});
            content->SetScale(1 - 0.2f * nearness);
            bomb->SetOrder(order + (nearness < 0 ? 1 : 0));
        }).Ease(Easing::InOutSine);
    };
    swing(this, 1);
    swing(partner, -1);
    // For a merge of 0.5 seconds, the shaking starts after 0.47.
    DelayedCall::Tied(this, seconds - ShakeLead, [this] { ShakeBoard(); });
}

// --- The figure ---

Skeleton* ChipBaseLook::Figure() const {
    // Inactive objects are searched too, so the figure is found even while Hide() has switched the
    // content off.
    return _content->FirstBelowOrInactive<Skeleton>();
}

void ChipBaseLook::Play(std::string_view clip, bool loop) {
    if (Skeleton* figure = Figure()) figure->Play(clip, loop);
    // A direct child named "fly" is visible only during the clip of that name; the next clip
    // played through here hides it. Idle() plays on the figure directly, and doesn't switch it.
    for (const auto& part : _content->Children())
        if (part->Name() == "fly") part->SetActive(clip == "fly");
}
