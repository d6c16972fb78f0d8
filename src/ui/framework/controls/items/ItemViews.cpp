/*
 * Puts an item's name, description, icon or ribbon on the screen. ItemCountViewWithName only adds
 * to steps of ItemCountView, while ItemDecriptionView loads its icon itself through IconPlacer and
 * remembers the item and the path to spare a second load. ItemCountLoadUtil passes its two fields
 * to a view at the start, and ItemTapeSelector picks one of two pictures.
 */
#include "ui/framework/controls/items/ItemViews.h"

#include "config/items/Item.h"
#include "core/TextFormatting.h"
#include "core/Util.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/items/IconPlacer.h"

COMPONENT_FIELDS(ItemCountViewWithName, FIELD(item_name));
COMPONENT_FIELDS(ItemDecriptionView, FIELD(icon).Optional(), FIELD(description).Optional(),
                 FIELD(HideIfNull));
COMPONENT_FIELDS(ItemCountLoadUtil, FIELD(id), FIELD(count));
COMPONENT_FIELDS(ItemTapeSelector, FIELD(moneyTape), FIELD(itemsTape), FIELD(_img).Optional());

Promise<Picture> ItemCountViewWithName::SetItem(::Item* item, const std::string& replaceIconPath) {
    if (item_name) item_name->Set(item ? item->Name() : "");
    return ItemCountView::SetItem(item, replaceIconPath);
}

// The time is that of all items together: two items of 600 seconds each give the text for 1200
// seconds.
std::string ItemCountViewWithName::GetCountText() const {
    return _item && _item->IsEternalBoostAdd()
               ? TextFormatting::GetCharNumericTime(_item->ValueToTime() * _count, false)
               : ItemCountView::GetCountText();
}

void ItemCountViewWithName::UpdateCountVisibility() {
    // The base class decides first, so that the exception below has the last word.
    ItemCountView::UpdateCountVisibility();
    // For an item that lasts for a time, the label shows that time, even if the count is 1.
    if (_item && _item->IsEternalBoostAdd()) Util::SetActive(count.Get(), true);
}

Text* ItemCountViewWithName::ItemName() const {
    return item_name;
}

void ItemCountViewWithName::DisableItemName() {
    Util::SetActive(item_name.Get(), false);
}

Promise<Picture> ItemDecriptionView::SetItem(::Item* item, const std::string& replaceIconPath) {
    // Must be worked out before the two fields are overwritten, or every request would look like a
    // repeated one.
    const bool isSame = item == _item.Get() && replaceIconPath == _replaceIconPath;
    _item = item;
    _replaceIconPath = replaceIconPath;
    if (description) description->Set(item ? item->Description() : "");
    if (!icon) return Promise<Picture>::Resolved();
    if (!item) {
        if (HideIfNull) icon->Owner()->SetActive(false);
        return Promise<Picture>::Resolved();
    }
    icon->Owner()->SetActive(true);
    // A repeated request loads nothing, and resolves with the picture that the icon has at this
    // moment.
    if (isSame) return Promise<Picture>::Resolved(icon->GetPicture());
    // Remembers the opacity from before the load, so that the icon has it again once a picture
    // arrives.
    const float alpha = icon->color.a;
    return (replaceIconPath.empty()
                ? IconPlacer::LoadItemImage(icon, item, false)
                : IconPlacer::LoadFromAssets(icon.Get(), ItemCountView::BASE_PATH + replaceIconPath))
        .Then(this, [this, alpha](const Picture& picture) {
            if (icon && picture) icon->color.a = alpha;
            return picture;
        });
}

void ItemCountLoadUtil::OnStart() {
    if (auto* view = Get<ItemCountView>()) view->SetItemCount(ItemCount(id, count));
}

void ItemTapeSelector::Set(const ItemCount& i, bool setVisibility) {
    if (!_img) _img = Get<Image>();
    const ::Item* item = i.Item();
    // Without an item, the ribbon is the one for items.
    if (_img) _img->SetPicture(item && item->IsMoney1() ? moneyTape : itemsTape);
    if (setVisibility) Owner()->SetActive(i.Count > 1 || (item && item->Value != 0));
}
