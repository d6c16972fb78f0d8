#pragma once

#include "ui/windows/bank/BankPanels.h"

class AutoFlowLayout;
class UIChipCountView;
struct ItemCount;

/// A row of the shop that sells several items at once. Boosters and lives that last for a time stand above
/// the other items.
class BankBigItemPanel final : public BankSmallItemPanel {
    COMPONENT(BankBigItemPanel, BankSmallItemPanel)
public:
    /// The part of the row for boosters, or for lives, that are unlimited for some time.
    struct TimeGroup {
        Ref<Object> holder;
        Ref<Object> items;
        Ref<Text> time;

        RECORD(TimeGroup);
    };

private:
    void Fill(const UserBankPackItem& pack) override;
    void SetupItems(const std::vector<ItemCount>& items);
    UIChipCountView* AddChip(const ItemCount& entry, Object* group);
    void AddTimed(const ItemCount& entry, const TimeGroup& group);

    Ref<Text> _desc;
    Ref<UIChipCountView> chipTemplate;
    Ref<Object> topPanelHolder;
    TimeGroup eternalBoosts;
    TimeGroup eternalLives;
    Ref<AutoFlowLayout> regularItems;
};
