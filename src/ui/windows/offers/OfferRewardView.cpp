/*
 * Chooses between the item view and the chest by the number of rewards; an empty list hides both.
 */
#include "ui/windows/offers/OfferRewardView.h"

#include "ui/framework/controls/items/ItemCountView.h"

COMPONENT_FIELDS(OfferRewardView, FIELD(_single), FIELD(_chest));

void OfferRewardView::Show(const std::vector<ItemCount>& rewards) {
    _chest->SetActive(rewards.size() > 1);
    _single->Owner()->SetActive(rewards.size() == 1);
    if (rewards.size() == 1) _single->SetItemCount(rewards.front());
}
