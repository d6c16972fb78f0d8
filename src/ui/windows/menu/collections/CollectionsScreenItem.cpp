/*
 * Decides what a cell of a bomb row shows and applies it. StateOf works on counts alone, Set binds
 * the recipe, pictures and buttons, and Show switches the parts and stores the state that
 * ActualItemImage reads later.
 */
#include "ui/windows/menu/collections/CollectionsScreenItem.h"

#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(CollectionsScreenItem, FIELD(ItemImage), FIELD(JokerImage), FIELD(CraftButton),
                 FIELD(UseButton), FIELD(_shine));

CollectionsScreenItem::ItemState CollectionsScreenItem::StateOf(int index, int maxIndex,
                                                                const Counts& counts) {
    // Example with maxIndex 4, need 3, in 2, jokersIn 1, out 2 and jokersOut 1: cells 0 and 1 are
    // Use, and cell 2 is CraftOpen because 2 + 1 reaches 3. Cell 3 is CraftClose, and cell 4 shows
    // the joker because 1 > 0. The order matters: a cell that can be crafted takes precedence over
    // a joker.
    if (index < counts.out) return ItemState::Use;
    if (index == counts.out && counts.in + counts.jokersIn >= counts.need) return ItemState::CraftOpen;
    return counts.jokersOut > maxIndex - index ? ItemState::CraftCloseJoker : ItemState::CraftClose;
}

void CollectionsScreenItem::Set(const ChipCollectionCraftItem& chipItem, const Item* jokerOutItem,
                                Callback<> onCraftClick, Callback<> onUseClick) {
    ChipItem = chipItem;
    IconPlacer::LoadItemImage(ItemImage, chipItem.Out.Item());
    if (jokerOutItem) IconPlacer::LoadItemImage(JokerImage, jokerOutItem);
    SetUpButton(CraftButton, "craft", this, [onCraftClick] { onCraftClick(); });
    SetUpButton(UseButton, "use", this, [onUseClick] { onUseClick(); });
}

void CollectionsScreenItem::Show(ItemState state) {
    LastState = state;
    const bool isEmpty = state == ItemState::CraftClose || state == ItemState::CraftOpen;
    CraftButton->Owner()->SetActive(isEmpty);
    if (isEmpty) CraftButton->SetLock(state == ItemState::CraftClose);
    UseButton->Owner()->SetActive(state == ItemState::Use);
    _shine->SetActive(state == ItemState::Use);
    Utils::SetEnabled(ItemImage->Owner(), !isEmpty, true, true);
    JokerImage->Owner()->SetActive(state == ItemState::CraftCloseJoker);
}

Image* CollectionsScreenItem::ActualItemImage() const {
    return LastState == ItemState::CraftCloseJoker ? JokerImage : ItemImage;
}
