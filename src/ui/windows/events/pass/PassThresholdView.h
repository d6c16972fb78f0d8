#pragma once

#include "ui/windows/events/pass/PassRewardView.h"

class Text;

/// A row in the list of the pass's steps: the step's number in the middle, the free and the premium reward at
/// the sides.
class PassThresholdView final : public Component {
    COMPONENT(PassThresholdView, Component)

public:
    void Init(const PassThreshold& threshold, bool isLast);
    void UpdateVisual();
    Promise<> RemoveLocks();

    PassThreshold Threshold;
    Ref<PassRewardView> Regular, Premium;
    Ref<BasicButton> CenterButton;

private:
    Ref<Object> _icon; ///< shown in step 0, which has no number
    Ref<Text> _text;
    Ref<Object> _imgDone, _imgCurrent, _imgConnector, _imgPassed;
};
