/*
 * Fills a shop row that sells several items at once. SetupItems sorts the entries: coins go into
 * the amount text, timed lives and boosters into their groups in the top panel, and the rest
 * become chips with a count. The layout is chosen last, because it depends on where the entries
 * went.
 */
#include "ui/windows/bank/BankBigItemPanel.h"

#include "config/items/Item.h"
#include "core/TextFormatting.h"
#include "engine/ui/AutoFlowLayout.h"
#include "engine/ui/Text.h"
#include "offers/bank/UserBankItem.h"
#include "offers/bank/UserBankPackItem.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

RECORD_FIELDS(BankBigItemPanel::TimeGroup, FIELD(holder), FIELD(items), FIELD(time));
COMPONENT_FIELDS(BankBigItemPanel, FIELD(_desc), FIELD(chipTemplate), FIELD(topPanelHolder),
                 FIELD(eternalBoosts), FIELD(eternalLives), FIELD(regularItems));

void BankBigItemPanel::Fill(const UserBankPackItem& pack) {
    _desc->Set(pack.Name());
    // The bank position's own list comes first; the pack's items serve only when there is no
    // position.
    SetupItems(pack.BankItem() ? pack.BankItem()->BuyItems : pack.Items);
}

void BankBigItemPanel::SetupItems(const std::vector<ItemCount>& items) {
    for (const ItemCount& entry : items) {
        const Item* item = entry.Item();
        // Skipping an entry without an item here lets AddChip and AddTimed use the item unchecked.
        if (!item) continue;
        if (item->IsMoney1())
            _amount->Set(std::to_string(entry.Count));
        else if (item->IsEternalLivesAdd())
            AddTimed(entry, eternalLives);
        else if (item->IsEternalBoostAdd())
            AddTimed(entry, eternalBoosts);
        else
            AddChip(entry, regularItems->Owner())->SetCount(entry.Count);
    }
    // More than five items stand in two rows. So do five items if nothing stands above them.
    const bool areAlone = !topPanelHolder->ActiveSelf();
    // The chips are counted, not the entries, since coins and timed items stand elsewhere. Six
    // chips give max(4, 3), so 4 and 2; nine give 5 and 4.
    const int count = static_cast<int>(regularItems->Owner()->ChildCount());
    regularItems->SetConstrainChildrenCount(count > 5 || areAlone ? std::max(4, (count + 1) / 2) : 0);
    if (areAlone && count <= 3) regularItems->Owner()->SetScale(1.45f);
}

UIChipCountView* BankBigItemPanel::AddChip(const ItemCount& entry, Object* group) {
    group->SetActive(true);
    UIChipCountView* chip = CopyOfPrototype(chipTemplate.Get(), group);
    chip->SetItem(entry.Item());
    return chip;
}

void BankBigItemPanel::AddTimed(const ItemCount& entry, const TimeGroup& group) {
    // Nothing here switches the top panel off again, so it must be inactive before SetupItems for
    // areAlone to be true.
    topPanelHolder->SetActive(true);
    group.holder->SetActive(true);
    group.time->Set(TextFormatting::GetCharNumericTime(entry.Item()->ValueToTime() * entry.Count, true, 1));
    AddChip(entry, group.items)->EnableCount(false); // the item's picture already has an infinity sign
}
