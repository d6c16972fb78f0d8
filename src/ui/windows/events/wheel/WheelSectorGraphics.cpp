/*
 * Shows a wheel section either as its own picture or as an item with a count, and animates its
 * appearance. Init and AnimateUpdate store the section in TargetSection and hide the object.
 * AppearAnimPlay makes it visible again and reads TargetSection to find the icon to bounce.
 * AnimateUpdate schedules that call itself, but after Init the caller has to make it.
 */
#include "ui/windows/events/wheel/WheelSectorGraphics.h"

#include "config/items/Item.h"
#include "core/TextFormatting.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/TweenUtils.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(WheelSectorGraphics, FIELD(prizeGraphics), FIELD(prize), FIELD(chance),
                 FIELD(backGraphics).Optional());

void WheelSectorGraphics::Init(const WheelSection& section) {
    TargetSection = section;
    prize->Owner()->SetActive(section.Icon.empty());
    prizeGraphics->Owner()->SetActive(!section.Icon.empty());
    if (section.Icon.empty())
        ShowReward(section.Reward);
    else
        IconPlacer::LoadFromAssets(prizeGraphics, "img/icons/" + section.Icon);
    AppearAnimInit();
}

void WheelSectorGraphics::ShowReward(const ItemCount& reward) {
    using enum ItemCountView::ItemCountStyle;
    const Item* item = reward.Item();
    // The reward may have no item. It then gets the X style, and the check for a timed boost below
    // is skipped.
    prize->CountStyle = item && item->IsMoney1() ? COMMON : X;
    prize->SetItemCount(reward);
    // Puts a duration in place of the count, so it has to follow SetItemCount.
    if (item && item->IsEternalBoostAdd())
        prize->CountField()->Set(TextFormatting::GetCharNumericTime(item->ValueToTime(), false));
}

void WheelSectorGraphics::ShowChance(double share) {
    chance->Set(TextFormatting::Percent(share));
}

void WheelSectorGraphics::AnimateUpdate(const WheelSection& section, float delayChange) {
    // A sector that keeps its item and picture is not rebuilt, so the old count stays on show and
    // can run to the new one. A jackpot is set up anew even if its item is the same.
    const bool isSameItem = TargetSection && TargetSection->Reward.ItemId == section.Reward.ItemId &&
                            TargetSection->Icon == section.Icon;
    if (isSameItem && !section.IsJackpot()) {
        // The call reads TargetSection when it runs. By then the new section is stored there, so
        // the count goes from the number still displayed to the new one. With a delayChange of 1,
        // the sector starts to appear at 1 s and the count starts to run at 1.5 s.
        if (TargetSection->Reward.Count != section.Reward.Count)
            DelayedCall::Tied(this, delayChange + APPEAR_ANIM_DUR, [this] {
                prize->SetCountAnimation(prize->Count(), TargetSection->Reward.Count, 1);
            });
        TargetSection = section;
        AppearAnimInit();
    } else {
        Init(section);
    }
    DelayedCall::Tied(this, delayChange, [this] { AppearAnimPlay(); });
}

void WheelSectorGraphics::AppearAnimInit() {
    Utils::SetGroupAlpha(Owner(), 0);
    Owner()->SetActive(false);
}

void WheelSectorGraphics::AppearAnimPlay() {
    if (!TargetSection) return;
    Owner()->SetActive(true);
    // The fade takes 0.25 s, half of APPEAR_ANIM_DUR, and the bounce waits for the same time, so
    // the icon bounces once it is fully visible.
    Utils::DOFade(Owner(), 1, APPEAR_ANIM_DUR / 2);
    const Image* picture = TargetSection->Icon.empty() ? prize->Icon() : prizeGraphics.Get();
    TweenUtils::BounceSequence(picture->Owner(), 0.3f, 0.1f).Delay(APPEAR_ANIM_DUR / 2);
}

void WheelSectorGraphics::SetAlpha(bool visible, float duration) {
    // A request for the state the light already has is dropped, so it does not restart the fade. A
    // real change first kills the running tween, or two tweens would drive the same alpha.
    if (!backGraphics || std::exchange(_isLit, visible) == visible) return;
    _lightTween.Kill();
    _lightTween = FadeTween(backGraphics.Get(), visible ? 1 : 0, duration);
}
