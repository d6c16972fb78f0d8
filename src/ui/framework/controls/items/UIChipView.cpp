/*
 * Fills a rectangle with a copy of a template. Chips and boosters have templates of their own, and
 * other items get a general one into which their picture is loaded. SetItem and SetChip destroy
 * the last copy unless told otherwise; InstantiateIcon then makes, fits and perhaps animates the
 * new one. UIChipCountView adds a label with a number and a prefix.
 */
#include "ui/framework/controls/items/UIChipView.h"

#include "config/items/Item.h"
#include "config/items/ItemCount.h"
#include "core/ChipType.h"
#include "core/Game.h"
#include "core/HudFactory.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/layout/RectScalers.h"

#include <limits>

COMPONENT_FIELDS(UIChipView, FIELD(scaleTemplateToFit), FIELD(_rect).Optional());
COMPONENT_FIELDS(UIChipCountView, FIELD(_count), FIELD(_prefix), FIELD(_hideCountIfOne));

void UIChipView::SetItem(const ::Item* item, bool animate, bool deletePrevious) {
    if (deletePrevious && _templateInst) _templateInst->Destroy();
    // The old copy is already gone here, so a null item empties the view unless `deletePrevious`
    // is false.
    if (!item) return;
    if (!_rect) _rect = Owner();
    const Object* original = nullptr;
    if (item->IsChip())
        original = Game::HudChipFactory->GetChipTemplate(item->ChipType());
    else if (item->IsBoost())
        original = Game::HudChipFactory->GetBoostTemplate(item->BoostType());
    else
        CreateItemIcon(item);
    // For other items `original` is still null: CreateItemIcon has made the content, and this call
    // only runs the animation.
    InstantiateIcon(original, animate, item->ChipType() == ChipType::VERTICAL_BOMB);
}

void UIChipView::SetChip(ChipType type, bool animate, bool deletePrevious) {
    if (deletePrevious && _templateInst) _templateInst->Destroy();
    InstantiateIcon(Game::HudChipFactory->GetChipTemplate(type), animate);
    CurrentType = type;
}

void UIChipView::InstantiateIcon(const Object* original, bool animate, bool needRotate) {
    SetIcon(original, needRotate);
    if (!animate) return;
    // A running animation must end first, or the view's scale of this moment would become its normal one.
    _pop.Complete();
    _pop = ScaleTween(Owner(), Owner()->Scale(), 0.5f).From(Vector3(0, 0, 0)).Ease(Easing::InOutCubic);
}

void UIChipView::SetIcon(const Object* original, bool needRotate) {
    // A null template leaves the present content as it is.
    if (!original) return;
    if (!_rect) _rect = Owner();
    Object* made = Object::Copy(original, _rect);
    made->SetActive(true);
    made->SetFirst();
    if (needRotate) made->SetRotation(90);
    _templateInst = made;
    Fit(made);
}

void UIChipView::Fit(Object* made) const {
    if (scaleTemplateToFit) {
        made->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        // The scaler stays on the copy and fits it again in each update, so the copy follows later
        // changes of `_rect`.
        auto* scaler = made->GetOrAdd<RectScalerToFit>();
        scaler->target = _rect;
        // Scales at once, without waiting for the scaler's first update.
        scaler->ScaleToFit();
    } else {
        made->SetAnchors({0, 0}, {1, 1});
        // With anchors at the corners and no offsets, the copy has exactly the size of `_rect`.
        made->SetOffsets({}, {});
    }
    made->SetLocalPosition(_rect->OwnRect().Center());
}

void UIChipView::CreateItemIcon(const ::Item* item) {
    // An avatar or frame without a view of its own falls through to the general template.
    if (item->IsProfileItem() && ItemCountView::GetExtraForProfileItem(item, _rect)) return;
    Object* made = Object::Copy(Game::HudChipFactory->GetItemChipTemplate(), _rect);
    made->SetActive(true);
    made->SetFirst();
    made->SetAnchors({0, 0}, {1, 1});
    made->SetOffsets({}, {});
    IconPlacer::LoadItemImage(made->Get<Image>(), item, false);
    _templateInst = made;
}

void UIChipCountView::SetItemCount(const ItemCount& itemCount) {
    // Uses the defaults of SetItem: no animation, and the previous copy is destroyed.
    SetItem(itemCount.Item());
    SetCount(itemCount.Count);
}

void UIChipCountView::SetCount(int count) {
    if (!_count) return;
    // The order must match the values of Prefix, which serve as the index: X is 2 and turns 3 into
    // "x3".
    static constexpr const char* prefixes[] = {"", "+", "x"};
    // Comes before the prefix is added, so "∞" stands alone.
    if (count == std::numeric_limits<int>::max())
        _count->Set("∞");
    else if (count == 1 && _hideCountIfOne)
        _count->Set("");
    else
        _count->Set(prefixes[static_cast<int>(_prefix)] + std::to_string(count));
}

void UIChipCountView::EnableCount(bool enable) {
    Util::SetActive(_count.Get(), enable);
}

Text* UIChipCountView::GetCountText() const {
    return _count;
}
