/*
 * Builds the party's progress bar and plays what a chest does when its field is finished. The
 * progress view spaces one chest per field evenly along the bar and hands each of them the same
 * hint object for rewards. For a finished field, the window awaits Open() on that field's chest
 * and then calls Leave().
 */
#include "ui/windows/events/dig/CaribbeanChests.h"

#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Text.h"
#include "events/dig/UserTempleBase.h"
#include "foundation/AbstractAnimationController.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/controls/effects/TweenSliderFloat.h"
#include "ui/framework/windows/TextItemCountsHint.h"

COMPONENT_FIELDS(CaribbeanChestView, FIELD(_chest), FIELD(_orderInfoPanel), FIELD(_done),
                 FIELD(_openParticles), FIELD(_orderInfoText), FIELD(_buttonHint));
COMPONENT_FIELDS(CaribbeanChestsProgressView, FIELD(_tweenSlider), FIELD(_chestTemplate), FIELD(_chestsHint));

void CaribbeanChestView::Init(const UserTempleBase& dig, int index, TextItemCountsHint* hint) {
    constexpr int looks[] = {0, 1, 2, 4}, goldenLook = 3;
    // The last chest gets look 3, which the others skip. With six fields the looks are 0, 1, 2, 4,
    // 0 and 3.
    const bool isLast = index + 1 == std::ssize(dig.Fields);
    _chest->AddSkin(std::to_string(isLast ? goldenLook : looks[index % std::size(looks)]));
    _chest->UpdateSkin();

    _orderInfoText->Set(Game::Localize("caribbean_order", {std::to_string(index + 1)}));
    _orderInfoPanel->SetActive(index == dig.CurrentFieldIndex());
    _done->SetActive(index < dig.CurrentFieldIndex());
    const std::vector<ItemCount> reward = dig.Fields[index].Reward;
    _buttonHint->SetTouchable(!reward.empty()); // a finished field has no reward any more
    // The handler owns a copy of the reward, so a tap shows what the field held at the time of
    // Init().
    _buttonHint->SetOnClick(this, [this, hint, reward] { hint->Show(Owner(), reward); });
}

Promise<> CaribbeanChestView::Open(Vector3 place) {
    constexpr float jumpTime = 0.35f, wholeTime = 1;
    Owner()->SetLast();
    MoveTween(_chest->Owner(), place, jumpTime);
    ScaleTween(_chest->Owner(), 0.8f, jumpTime).Ease(Easing::OutBack);
    // Particles and animation start when the chest has landed. The promise resolves 1 second after
    // the start, whatever the length of the animation.
    co_await DelayedCall::Wait(jumpTime, this);
    _openParticles->SetActive(true);
    _chest->PlaySequence({"open", "idle"}, true);
    co_await DelayedCall::Wait(wholeTime - jumpTime, this);
}

void CaribbeanChestView::Leave() {
    ScaleTween(_chest->Owner(), 0, 0.4f).Ease(Easing::InBack);
}

void CaribbeanChestsProgressView::Init(const UserTempleBase& dig) {
    // Five fields leave four gaps, so the chest of field 2 stands at 0.5. The minimum of 1 avoids
    // a division by zero when there is a single field.
    const float gaps = std::max(static_cast<float>(dig.Fields.size()) - 1, 1.f);
    _tweenSlider->Set(static_cast<float>(dig.CurrentFieldIndex()) / gaps, true);
    _chests.Fill(_chestTemplate.Get(), dig.Fields,
                 [&](CaribbeanChestView* chest, const LocalTempleField&, int index) {
                     const Vector2 place{static_cast<float>(index) / gaps, 0.5f};
                     chest->Owner()->SetAnchors(place, place);
                     chest->Init(dig, index, _chestsHint);
                 });
}
