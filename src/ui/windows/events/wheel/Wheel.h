#pragma once

#include "engine/core/Observable.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class AbstractAnimationController;
class WheelSectorGraphics;
struct WheelSection;

/// The wheel of fortune as it is seen: a disc of sectors in a frame, under a pointer. It knows nothing of
/// prices, and stops where it is told to. Sectors are numbered from the top to the left.
class Wheel final : public Component {
    COMPONENT(Wheel, Component)
public:
    Observable<bool> IsRotating;

    int SectorCount() const { return static_cast<int>(sectors.size()); }
    /// The one under the pointer.
    int CurrentSector() const;
    /// The nearest one for a number that it hasn't.
    WheelSectorGraphics* GetSector(int id) const;

    /// Sections beyond its sectors are left out.
    void SetupSectors(const std::vector<WheelSection>& sections);
    Promise<> AnimateSectorsChange(const std::vector<WheelSection>& sections);
    void AppearAnimationStart();
    void ForceShowSectors();
    /// Puts out all lights.
    void ResetSectors() { Light(-1, 0); }

    /// Resolved when the middle of the sector stands under the pointer.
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
