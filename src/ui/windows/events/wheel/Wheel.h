#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class WheelSectorGraphics;
struct WheelSection;

/// The view of the wheel of fortune. It only turns to the sector that the caller names: WheelGame chooses the
/// prize. Sectors are numbered counterclockwise from the top.
class Wheel final : public Component {
    COMPONENT(Wheel, Component)
public:
    Observable<bool> IsRotating;

    int SectorCount() const { return static_cast<int>(sectors.size()); }
    /// The number of the sector under the pointer.
    int CurrentSector() const;
    /// The sector with this number. A number out of range gives the first or the last sector.
    WheelSectorGraphics* GetSector(int id) const;

    /// Fills the sectors with the sections of the configuration. Sections for which there is no sector are
    /// left out.
    void SetupSectors(const std::vector<WheelSection>& sections);
    Promise<> AnimateSectorsChange(const std::vector<WheelSection>& sections);
    void AppearAnimationStart();
    void ForceShowSectors();
    /// Switches off the light of every sector.
    void ResetSectors() { Light(-1, 0); }

    /// Turns the wheel. Resolved when the middle of the sector is under the pointer.
    Promise<> SpinForSector(int sector, int extraRounds, float duration);

    void OnCreated() override;
    void OnUpdate() override;

private:
    void ShowChances(const std::vector<WheelSection>& sections);
    Promise<> OpenFrame();
    void Light(int sector, float duration);

    Ref<Object> spinObject;
    std::vector<Ref<WheelSectorGraphics>> sectors;
    Ref<AbstractAnimationController> wheelSkeleton;
    Ref<Object> arrow;

    float _lastRotation = 0;
    int _lastSector = 0;
    bool _animAppearDone = false;
    Subscription _frameFollowsSpin;
};
