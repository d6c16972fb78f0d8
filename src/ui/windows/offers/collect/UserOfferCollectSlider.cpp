/*
 * Draws the collected count of an offer's current step as a bar and as a "count / need" text. Both
 * go through `ShowCount`, which also records the drawn number in `_shown`, so a new glide starts
 * from wherever the last one stopped.
 */
#include "ui/windows/offers/collect/UserOfferCollectSlider.h"

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "offers/kinds/UserOfferCollect.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/windows/offers/OfferRewardView.h"

COMPONENT_FIELDS(UserOfferCollectSlider, FIELD(_slider), FIELD(_progressText), FIELD(_chip), FIELD(_reward));

static constexpr float GlideTime = 1;

void UserOfferCollectSlider::Init(UserOfferCollectBase* offer, bool needAnim) {
    _offer = offer;
    _chip->SetChip(offer->TargetChip);
    UpdateVisual(false, needAnim);
    if (needAnim) UpdateVisual(true);
}

Promise<> UserOfferCollectSlider::UpdateVisual(bool needAnim, bool zeroProgress) {
    if (!Exists() || !_offer || _offer->Removed || _offer->IsAllTaken()) return Promise<>::Resolved();
    _reward->Show(_offer->GetCurrentThreshold()->Reward);
    const int need = _offer->GetCurrentNeed();
    const int count = zeroProgress ? 0 : std::min(_offer->GetCurrentCollected(), need);
    // The old glide has to stop first, or it would go on writing its own counts over the new ones.
    _glide.Kill();
    if (!needAnim || !Owner()->Active() || count == _shown) {
        ShowCount(count, need);
        return Promise<>::Resolved();
    }
    _glide = Tween::Value(this, _shown, count, GlideTime, [this, need](int now) { ShowCount(now, need); });
    return _glide.Ending().EitherWay();
}

void UserOfferCollectSlider::ShowCount(int count, int need) {
    _shown = count;
    // `need` is raised to 1 for the division alone: 5 of 20 gives 0.25, and 0 of 0 gives 0.
    _slider->SetValue(static_cast<float>(count) / static_cast<float>(std::max(need, 1)));
    _progressText->Set(Format("{} / {}", count, need));
}
