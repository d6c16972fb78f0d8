#include "ui/framework/controls/buttons/BasicButton.h"

#include "engine/time/Engine.h"
#include "engine/time/Streams.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/Utils.h"
#include "ui/framework/controls/buttons/AdvertPoints.h"

static const bool known = RegisterReset([] { AdvertPoints::Instance = nullptr; });

void BasicButton::SetupAdRewardButton(UserAdType t, Counted* owner,
                                      std::function<void(const AdOptions&)> onRewardDone, Action onFail,
                                      std::function<bool()> canShowReward) {
    if (!group) group = Owner()->GetOrAdd<CanvasGroup>();
    _adState = AdButtonState::None;
    const auto check = [=, this] {
        const AdvertPoints* points = AdvertPoints::Instance;
        const bool isOffered = (!canShowReward || canShowReward()) && points && points->IsAvailableReward(t);
        const AdButtonState state = !isOffered                  ? AdButtonState::Hidden
                                    : points->IsLoadedReward(t) ? AdButtonState::Active
                                                                : AdButtonState::Loading;
        if (state == _adState) return;
        _adState = state;
        group->alpha = isOffered ? 1 : 0;
        group->blocksTouches = isOffered;
        RemoveOnClick();
        if (state == AdButtonState::Active)
            onClick().Add(owner ? owner : this,
                          [=] { AdvertPoints::Instance->ShowAdPoint(t, onRewardDone, onFail); });
        else if (state == AdButtonState::Loading)
            SetOnClickAndDoubleClick(this, {}, {}, Utils::Localize("ad_loading"));
        _locked = state != AdButtonState::Active; // it isn't greyed
    };
    _adUpdate.End();
    _adUpdate = Streams::NowAndInterval(1, this, check);
}

void BasicButton::StopRewardAdButton() {
    _adUpdate.End();
    RemoveOnClick();
}
