#pragma once

#include "ui/hud/tutorials/AbstractSaveTutor.h"

class PassCafeWindow;
class PassRewardView;

/// The tutorial for the window of the café pass. In each step, a tap anywhere on the screen presses the
/// button that the arrow points at.
class CafePassTutor : public AbstractSaveTutor {
public:
    static constexpr const char* KEY = "tut_cafe_pass";
    static constexpr float SCROLL_DURATION = 2.5f;

    CafePassTutor()
        : AbstractSaveTutor(KEY) {}

    static bool IsTutorNeed();
    static bool IsRunning();

private:
    /// The open window of the café pass. Null if the pass's window is closed or shows no rewards.
    static PassCafeWindow* Window();

    Promise<> Run() override;
    Promise<> OpenPassScreenStep();
    Promise<> GetRewardStep();
    Promise<> ShowInfoStep();
    Promise<> OpenPremiumStep();

    UniversalTutorScreen& NewRewardStep(const PassRewardView& cell, const char* text);
    Promise<> TapThrough(UniversalTutorScreen& step, Ref<BasicButton> button);
};
