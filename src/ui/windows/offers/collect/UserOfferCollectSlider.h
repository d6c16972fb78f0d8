#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class OfferRewardView;
class Slider;
class Text;
class UIChipView;
class UserOfferCollectBase;

/// Shows the progress of a collect offer's current step, with the chip to collect and the step's reward. Its
/// template is Offers/CollectSlider.
class UserOfferCollectSlider final : public Component {
    COMPONENT(UserOfferCollectSlider, Component)
public:
    /// Shows this offer's progress. With `needAnim`, the bar rises from 0.
    void Init(UserOfferCollectBase* offer, bool needAnim);
    /// Updates the bar, or empties it if `zeroProgress` is true. Resolved when the bar has stopped moving.
    Promise<> UpdateVisual(bool needAnim, bool zeroProgress = false);

private:
    void ShowCount(int count, int need);

    Ref<Slider> _slider;
    Ref<Text> _progressText;
    Ref<UIChipView> _chip;
    Ref<OfferRewardView> _reward;

    Ref<UserOfferCollectBase> _offer;
    int _shown = 0;
    Tween _glide;
};
