/*
 * Fills a hint bubble with reward pictures and their factor, and places it with its tail at an
 * anchor. `Init` shows the bubble, fills it and forces the layout before it computes the pivot,
 * because the size depends on the rows that `ShowRewards` has just made.
 */
#include "ui/windows/level/panels/RewardFactorHintView.h"

#include "core/Utils.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/lists/PrototypeList.h"

COMPONENT_FIELDS(RewardFactorHintView, FIELD(_itemsInRow), FIELD(_showPluses), FIELD(_leftPipka),
                 FIELD(_infoText), FIELD(_itemsContainer), FIELD(_rewardsPanelTemplate),
                 FIELD(_hintPlusTemplate), FIELD(_hintItemTemplate));

void RewardFactorHintView::Init(const std::vector<Picture>& sprites, const Object* anchor, int factor) {
    Show(); // hidden objects get no layout
    _infoText->Set(Utils::Localize("difficulty_factor_hint_info", std::to_string(factor)));
    ShowRewards(sprites, factor);
    Layouts::RebuildNow(Owner());
    const Layout2D& layout = Owner()->Layout();
    const float tail = _leftPipka->Layout().position.y;
    // A tail at y -30 in a bubble 120 high gives 1 - 30 / 120 = 0.75, a quarter of the height
    // below the top.
    Owner()->SetPivot({layout.pivot.x, 1 + tail / Owner()->Size().y}); // at the height of the bubble's tail
    Owner()->SetPosition(anchor->Position());
}

void RewardFactorHintView::ShowRewards(const std::vector<Picture>& sprites, int factor) {
    Utils::RemoveAllChilds(_itemsContainer);
    Object* row = nullptr;
    for (std::size_t i = 0; i < sprites.size(); ++i) {
        // Null pictures count too: with 4 in a row, rows begin at indices 0, 4 and 8, whichever
        // pictures are missing.
        if (i % _itemsInRow == 0) {
            row = Object::Copy(_rewardsPanelTemplate, _itemsContainer);
            row->SetActive(true);
        }
        if (sprites[i]) {
            const EmptyHintItem* item = CopyOfPrototype(_hintItemTemplate.Get(), row);
            item->image->SetPicture(sprites[i]);
            item->text->Set("x" + std::to_string(factor));
        }
        if (_showPluses && i + 1 < sprites.size()) Object::Copy(_hintPlusTemplate, row)->SetActive(true);
    }
}
