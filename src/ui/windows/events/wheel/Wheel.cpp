/*
 * Turns the wheel to a given sector and derives the rest from its rotation. OnUpdate compares the
 * rotation with that of the last frame, which drives IsRotating, the light of the sector under the
 * pointer and the kick of the arrow. The frame's animation follows IsRotating once its opening
 * clip has ended. Sectors must be set up before they are shown, and the light stays off while they
 * appear.
 */
#include "ui/windows/events/wheel/Wheel.h"

#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/windows/events/wheel/WheelSectorGraphics.h"

COMPONENT_FIELDS(Wheel, FIELD(spinObject), FIELD(sectors), FIELD(wheelSkeleton), FIELD(arrow));

static constexpr float HIDE_APPEAR_SECTOR_TIME = 0.1f;

void Wheel::OnCreated() {
    arrow->SetScale(0);
    _lastRotation = spinObject->Rotation();
    _lastSector = CurrentSector();
}

// With 8 sectors, rotation 90 gives 270 / 360 * 8 = 6. Rotation 0 gives 8, which the modulo turns
// into 0. There must be at least one sector.
int Wheel::CurrentSector() const {
    return static_cast<int>((360 - spinObject->Rotation()) / 360 * static_cast<float>(SectorCount())) %
           SectorCount();
}

WheelSectorGraphics* Wheel::GetSector(int id) const {
    return sectors[std::clamp(id, 0, SectorCount() - 1)];
}

void Wheel::SetupSectors(const std::vector<WheelSection>& sections) {
    for (std::size_t i = 0; i < std::min(sectors.size(), sections.size()); ++i) sectors[i]->Init(sections[i]);
    ShowChances(sections);
}

Promise<> Wheel::AnimateSectorsChange(const std::vector<WheelSection>& sections) {
    constexpr float interval = 0.2f;
    for (std::size_t i = 0; i < std::min(sectors.size(), sections.size()); ++i)
        sectors[i]->AnimateUpdate(sections[i], interval * static_cast<float>(i + 1));
    ShowChances(sections);
    // With 8 sectors the last one gets a delay of 1.6 s, so the wait is 1.6 s plus the length of
    // one animation.
    return DelayedCall::Wait(
        WheelSectorGraphics::APPEAR_ANIM_DUR + interval * static_cast<float>(SectorCount()), this);
}

void Wheel::ShowChances(const std::vector<WheelSection>& sections) {
    const std::size_t count = std::min(sectors.size(), sections.size());
    double all = 0;
    for (std::size_t i = 0; i < count; ++i) all += sections[i].Chance;
    // Chances are weights, not percentages: 1 and 3 are shown as 0.25 and 0.75. If the sum is 0,
    // nothing is shown, which avoids a division by zero.
    for (std::size_t i = 0; i < count && all > 0; ++i) sectors[i]->ShowChance(sections[i].Chance / all);
}

void Wheel::AppearAnimationStart() {
    _animAppearDone = false;
    DelayedCall::Tied(this, 0.5f, [this] { _animAppearDone = true; });
    float delay = 0.3f;
    for (WheelSectorGraphics* sector : sectors) {
        DelayedCall::Tied(sector, delay, [sector] { sector->AppearAnimPlay(); });
        delay += 0.125f;
    }
    ResetSectors();
    OpenFrame();
}

Promise<> Wheel::OpenFrame() {
    // The old subscription ends first, so that a spin cannot replace the opening clip.
    _frameFollowsSpin.End();
    co_await wheelSkeleton->Play("open");
    if (!Exists() || !wheelSkeleton) co_return;
    ScaleTween(arrow, 1, 0.5f).Ease(Easing::OutBack);
    _frameFollowsSpin = IsRotating.Subscribe(this, [this](bool isRotating) {
        isRotating ? wheelSkeleton->PlaySequence({"push", "idle"}, true) : wheelSkeleton->Play("idle", true);
    });
}

void Wheel::ForceShowSectors() {
    for (WheelSectorGraphics* sector : sectors) sector->AppearAnimPlay();
}

Promise<> Wheel::SpinForSector(int sector, int extraRounds, float duration) {
    // The sum of the start rotation and the angle is a whole number of turns minus the sector's
    // middle. With 8 sectors, sector 2 and 3 extra rounds from rotation 0: the middle is 112.5,
    // the angle 1440 - 112.5 = 1327.5, and the wheel stops at 247.5, where CurrentSector gives 2.
    const float middle = (static_cast<float>(sector) + 0.5f) * 360 / static_cast<float>(SectorCount());
    const float angle = static_cast<float>(extraRounds + 1) * 360 - middle - spinObject->Rotation();
    return TurnTween(spinObject, angle, duration).Ending();
}

void Wheel::OnUpdate() {
    IsRotating = std::exchange(_lastRotation, spinObject->Rotation()) != spinObject->Rotation();
    // The exchange comes before the test of the flag, so the last sector stays up to date even
    // while the sectors appear.
    if (std::exchange(_lastSector, CurrentSector()) == CurrentSector() || !_animAppearDone) return;
    Light(_lastSector, HIDE_APPEAR_SECTOR_TIME);
    arrow->SetRotation(-22); // the edge of a sector pushes the pointer aside
    RotateTween(arrow, 0, 0.15f);
}

void Wheel::Light(int sector, float duration) {
    // The number -1 matches no sector and so switches all lights off.
    for (int i = 0; i < SectorCount(); ++i) sectors[i]->SetAlpha(i == sector, duration);
}
