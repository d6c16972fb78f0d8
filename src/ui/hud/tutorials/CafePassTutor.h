#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class PassCafeWindow;
class PassRewardView;

/// Leads through the window of the café pass: the first free reward, the bar and its rules, the premium side.
/// A tap anywhere does what the arrow points at.
class CafePassTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_cafe_pass";
    static constexpr float SCROLL_DURATION = 2.5f;

    CafePassTutor()
        : AbstractSaveTutor(KEY) {}

    static bool IsTutorNeed();
    static bool IsRunning();

private:
    /// Null once it closes. A message may lie over it.
    static PassCafeWindow* Window();

    Promise<> Run() override;
    Promise<> OpenPassScreenStep();
    Promise<> GetRewardStep();
    Promise<> ShowInfoStep();
    Promise<> OpenPremiumStep();

    UniversalTutorScreen& NewRewardStep(const PassRewardView& cell, const char* text);
    Promise<> TapThrough(UniversalTutorScreen& step, Ref<BasicButton> button);
};
