#pragma once

#include "ui/windows/bank/BankPanels.h"

class AutoFlowLayout;
class UIChipCountView;
struct ItemCount;

/// A pack of several things: its coins under the picture, and beside it what lasts for a time above what is
/// counted. A group that it lacks leaves its room to the others.
class BankBigItemPanel final : public BankSmallItemPanel {
    COMPONENT(BankBigItemPanel, BankSmallItemPanel)
public:
    /// Boosters, or lives, without end for a while.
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
