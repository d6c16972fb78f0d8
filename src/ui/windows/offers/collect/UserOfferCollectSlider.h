#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class OfferRewardView;
class Slider;
class Text;
class UIChipView;
class UserOfferCollectBase;

/// How far the current step of a collect offer has come: its chip, a bar, and its reward. See
/// Offers/CollectSlider.
class UserOfferCollectSlider final : public Component {
    COMPONENT(UserOfferCollectSlider, Component)
public:
    /// With `needAnim` the bar rises from nothing.
    void Init(UserOfferCollectBase* offer, bool needAnim);
    /// Resolved when the bar has come to rest. Once the offer is over it stays as it is.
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
