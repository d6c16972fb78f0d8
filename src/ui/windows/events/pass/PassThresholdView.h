#pragma once

#include "ui/windows/events/pass/PassRewardView.h"

class Text;

/// A row of the pass's ladder: the step's number on the line, with a reward at each side.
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
    Ref<Object> _icon; ///< in place of the number 0
    Ref<Text> _text;
    Ref<Object> _imgDone, _imgCurrent, _imgConnector, _imgPassed;
};
