/*
 * Keeps a button in step with the state of its advert. A check runs at once and then at intervals,
 * and chooses between hidden, loading and active. Only a change of state touches the group and the
 * click listeners. `_adUpdate` holds the repetition, so a new setup or `StopRewardAdButton` ends
 * it.
 */
#include "ui/framework/controls/buttons/BasicButton.h"

#include "core/Game.h"
#include "engine/time/Streams.h"
#include "engine/ui/CanvasGroup.h"
#include "platform/adverts/RewardedAdvert.h"

void BasicButton::SetupAdRewardButton(UserAdType t, Counted* owner,
                                      std::function<void(const AdOptions&)> onRewardDone, Action onFail,
                                      std::function<bool()> canShowReward) {
    if (!group) group = Owner()->GetOrAdd<CanvasGroup>();
    // No check results in `None`, so the first one after a setup is always applied.
    _adState = AdButtonState::None;
    const Ref<Counted> listener = owner ? owner : this;
    const auto show = [=] {
        Game::AdvertisingController->ShowAdPoint(t, {listener, onRewardDone},
                                                 onFail ? Callback<>(listener, onFail) : nullptr);
    };
    const auto check = [=, this] {
        const AdvertisingController* adverts = Game::AdvertisingController;
        const bool isOffered =
            (!canShowReward || canShowReward()) && adverts && adverts->IsRewardAvailable(t);
        const AdButtonState state = !isOffered                     ? AdButtonState::Hidden
                                    : RewardedAdvert::IsOffered(t) ? AdButtonState::Active
                                                                   : AdButtonState::Loading;
        if (state == _adState) return;
        _adState = state;
        group->alpha = isOffered ? 1 : 0;
        // The object stays active while hidden, so an alpha of 0 alone would still let it take
        // touches.
        group->blocksTouches = isOffered;
        RemoveOnClick();
        if (state == AdButtonState::Active)
            onClick().Add(listener, show);
        else if (state == AdButtonState::Loading)
            SetOnClickAndDoubleClick(this, {}, {}, Game::Localize("ad_loading"));
        _locked = state != AdButtonState::Active; // not by `SetLock`, which would grey the button
    };
    _adUpdate.End();
    _adUpdate = Streams::NowAndInterval(1, this, check);
}

void BasicButton::StopRewardAdButton() {
    _adUpdate.End();
    RemoveOnClick();
}
