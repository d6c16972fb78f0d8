/*
 * Builds the list of a collect offer's steps and scrolls it to the player's place. Init counts the
 * taken steps, and that one number decides each row's state, which rows get a hint, and where the
 * scroll ends. AddRow copies the row template and lets the row fill itself. The info button leads
 * to the window that presents the offer.
 */
#include "ui/windows/offers/collect/CollectOfferRewardWindow.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "offers/kinds/UserOfferCollect.h"
#include "ui/framework/controls/buttons/BasicButton.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/level/panels/ColorableObject.h"
#include "ui/windows/level/panels/SimpleMouseDownHint.h"
#include "ui/windows/offers/OfferRewardView.h"
#include "ui/windows/offers/collect/CollectOfferEnterWindow.h"
#include "ui/windows/offers/collect/CollectOfferPicture.h"
#include "ui/windows/offers/collect/UserOfferCollectSlider.h"

COMPONENT_FIELDS(CollectStuffRewardView, FIELD(HintPlace), FIELD(HintAnchor), FIELD(_order), FIELD(_reward),
                 FIELD(_done), FIELD(_current), FIELD(_lock), FIELD(_line));
COMPONENT_FIELDS(CollectOfferRewardWindow, FIELD(_frame), FIELD(_backContainer), FIELD(_slider),
                 FIELD(_btnInfo), FIELD(_scroll), FIELD(_rowTemplate), FIELD(_itemsHint), FIELD(_textHint));

static const bool KNOWN = UserOfferCollectCoffeeGrinders::ShowRewardWindow.Answer(
    [](UserOfferCollectBase* offer) { CollectOfferRewardWindow::Of(offer); });

void CollectStuffRewardView::Init(RewardState state, int order, const std::vector<ItemCount>& rewards,
                                  bool isLast) {
    // Steps are counted from 0 in code and from 1 on screen.
    _order->Set(std::to_string(order + 1));
    _reward->Show(rewards);
    _done->SetActive(state == RewardState::Done);
    _current->SetActive(state == RewardState::Current);
    _lock->SetActive(state == RewardState::Future);
    _line->SetActive(!isLast);
}

CollectOfferRewardWindow* CollectOfferRewardWindow::Of(UserOfferCollectBase* offer) {
    return Game::Windows->ScreenChange<CollectOfferRewardWindow>(OtherWindows::Minimize,
                                                                 [&](auto* window) { window->Init(offer); });
}

// Aims one row below the reward, or one above it for the last three and beyond. Of 10 rewards,
// index 3 gives 2/10 = 0.2, and index 8 gives 9/10 = 0.9. Index 0 would give -0.1 and is clamped
// to 0, while index 10, when everything is taken, is clamped to 1. An empty list divides by 1
// instead of 0.
float CollectOfferRewardWindow::VerticalPos(int rewardIndex, int rewardsTotal) {
    const int row = rewardsTotal - rewardIndex < 4 ? rewardIndex + 1 : rewardIndex - 1;
    return std::clamp(static_cast<float>(row) / static_cast<float>(std::max(rewardsTotal, 1)), 0.f, 1.f);
}

void CollectOfferRewardWindow::Init(UserOfferCollectBase* offer) {
    SetOffer(offer);
    _frame->SetByColor(CollectFrameColor(offer->TargetChip));
    ShowCollectScene("offer_reward_back", offer->TargetChip, _backContainer);
    _slider->Init(offer, true);
    _btnInfo->SetOnClick(this, [offer] { CollectOfferEnterWindow::Of(offer); });

    const auto total = static_cast<int>(offer->Thresholds.size());
    // The count also serves as the index of the current step, which holds only if steps are taken
    // in order from the first.
    const auto taken =
        static_cast<int>(std::ranges::count(offer->Thresholds, true, &CollectThreshold::IsTaken));
    // Goes from the last step to the first, so that the first step's row is added last and ends up
    // at the bottom.
    for (int order = total - 1; order >= 0; --order) AddRow(*offer, order, taken);
    // Slides from the bottom to the player's place in half a second.
    Tween::Value(this, 0.f, VerticalPos(taken, total), 0.5f,
                 [this](float at) { _scroll->SetPosition({0, at}); });
    CloseWithOffer();
}

void CollectOfferRewardWindow::AddRow(const UserOfferCollectBase& offer, int order, int taken) {
    using enum CollectStuffRewardView::RewardState;
    const std::vector<ItemCount>& rewards = offer.Thresholds[order].Reward;
    CollectStuffRewardView* row = CopyOfPrototype(_rowTemplate.Get());
    // With 3 steps taken, rows 0 to 2 are Done, row 3 is Current and later ones are Future. When
    // all are taken, no row is Current.
    row->Init(order < taken    ? Done
              : order == taken ? Current
                               : Future,
              order, rewards, order + 1 == std::ssize(offer.Thresholds));
    // Finished rows get no hint; the current and future ones do.
    if (order < taken) return;
    // Several rewards are drawn as a chest, so the hint lists what is inside. Otherwise the hint
    // explains how to make progress, in a text chosen by the chip.
    if (rewards.size() > 1)
        _itemsHint->SetForTarget(row->HintPlace, row->HintAnchor, rewards);
    else
        _textHint->SetForTarget(
            row->HintPlace, row->HintAnchor,
            Game::Localize(UserOfferCollectBase::TextKey("offer_collect_progress_hint", offer.TargetChip)));
}
