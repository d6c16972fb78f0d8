/*
 * Shows an item's icon with its count. SetItemCount is the full path: it settles which item to
 * show, then SetItem handles the picture and SetCount the number. Both setters skip work when
 * nothing has changed, and `_wasCountSet` tells SetCount whether the text really holds the stored
 * number. The animations go through SetCount and SetAlpha, so the stored values keep step with the
 * display.
 */
#include "ui/framework/controls/items/ItemCountView.h"

#include "config/items/Item.h"
#include "core/BaseTemplates.h"
#include "core/Game.h"
#include "core/Util.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/hud/IProfileItemView.h"

#include <cmath>

COMPONENT_FIELDS(ItemCountView, FIELD(CountStyle), FIELD(icon).Optional(), FIELD(count).Optional(),
                 FIELD(HideIfNull), FIELD(NoCountIfOne));

// --- The item ---

Promise<Picture> ItemCountView::SetItem(::Item* item, const std::string& replaceIconPath) {
    // The extra view belongs to the former item, so it goes first, even if the same item is set
    // again.
    if (_extra) _extra->Destroy();
    _extra = nullptr;
    // The prefix is added only if absent, so a path read back through GetItemCount can be passed
    // in again unchanged.
    const std::string path = replaceIconPath.empty() || replaceIconPath.starts_with(BASE_PATH)
                                 ? replaceIconPath
                                 : BASE_PATH + replaceIconPath;
    const bool isSame = item == _item.Get() && path == _replaceIconPath;
    // The next `SetCount` must write even an unchanged number, because another item may show it differently.
    if (item != _item.Get()) _wasCountSet = false;
    _item = item;
    _replaceIconPath = path;
    if (!item) {
        if (icon && HideIfNull) icon->Owner()->SetActive(false);
        return Promise<Picture>::Resolved();
    }
    if (!icon) return Promise<Picture>::Resolved();
    icon->Owner()->SetActive(true);
    if (item->IsProfileItem()) _extra = GetExtraForProfileItem(item, icon->Owner());
    // A profile item's own view takes the icon's place. The icon's object stays active because it
    // is the parent of that view.
    icon->SetEnabled(!_extra);
    // Loading the same picture again would make the icon vanish until the load ended.
    if (isSame) return Promise<Picture>::Resolved(icon->GetPicture());
    return (path.empty() ? IconPlacer::LoadItemImage(icon, item, true)
                         : IconPlacer::LoadFromAssets(icon.Get(), path, true, true, true))
        .Then(this, [this](const Picture& picture) {
            if (Exists()) UpdateCountVisibility();
            return picture;
        });
}

Object* ItemCountView::GetExtraForProfileItem(const ::Item* item, Object* parent) {
    const Template& view = Game::BaseTemplates->AvatarItemView;
    if (!view) return nullptr;
    Object* made = view.Make(parent);
    if (auto* shows = made->Get<IProfileItemView>()) shows->ShowItem(item);
    return made;
}

Promise<Picture> ItemCountView::SetItemCount(const ItemCount& value, std::string replaceIconPath) {
    const ItemCount real = value.CheckAlternatives();
    if (replaceIconPath.empty())
        replaceIconPath = (real.ItemId == value.ItemId ? value : real).ReplaceIconPath;
    if (::Item* item = real.Item()) {
        const Promise<Picture> shown = SetItem(item, replaceIconPath);
        SetCount(real.Count);
        return shown;
    }
    Clear();
    return SetItem(nullptr);
}

void ItemCountView::Clear() {
    // Makes the next SetCount write its number even if it equals the stored one, since the text is
    // now hidden or empty.
    _wasCountSet = false;
    if (count) {
        if (HideIfNull)
            count->Owner()->SetActive(false);
        else
            count->Set("");
    }
    if (icon) {
        if (HideIfNull)
            icon->Owner()->SetActive(false);
        else
            icon->SetPicture({});
    }
}

void ItemCountView::SetItemWithoutImage(::Item* item) {
    // Icon and text stay as they are until another call updates them.
    _item = item;
}

ItemCount ItemCountView::GetItemCount() const {
    return {_item.Get(), _count, _replaceIconPath};
}

// --- The number ---

std::string ItemCountView::GetCountText() const {
    const std::string number = std::to_string(_count);
    switch (CountStyle) {
    case ItemCountStyle::X:
    case ItemCountStyle::X_ON_TAPE:
        return "x" + number;
    case ItemCountStyle::PLUS:
        return "+" + number;
    case ItemCountStyle::SLASH:
        return number + "/" + std::to_string(_count2);
    case ItemCountStyle::INFINITY_:
        return "∞";
    default:
        return number;
    }
}

void ItemCountView::SetCount(int c) {
    // The flag matters for the first call: a count equal to the initial value must still be
    // written.
    if (c == _count && _wasCountSet) return;
    _count = c;
    UpdateItemCount();
}

void ItemCountView::SetCount2(int c) {
    if (c == _count2 && _wasCountSet) return;
    _count2 = c;
    UpdateItemCount();
}

void ItemCountView::UpdateItemCount() {
    if (count) {
        _wasCountSet = true;
        count->Set(GetCountText());
        // A new number can change the text's width, so the layout around it is rebuilt at once.
        ForceCountRebuildLayout();
    }
    UpdateCountVisibility();
}

void ItemCountView::ForceCountRebuildLayout() {
    Object* around = count ? count->Owner()->Parent() : nullptr;
    if (around && around->HasRect()) Layouts::RebuildNow(around);
}

void ItemCountView::UpdateCountVisibility() {
    // With NoCountIfOne, a count of 1 or 0 is hidden and 2 is shown. The style makes no
    // difference.
    const bool isHidden = (!_item && HideIfNull) || (NoCountIfOne && _count < 2);
    Util::SetActive(count.Get(), !isHidden);
}

Tween ItemCountView::Counting(float start, float end, float time, std::function<void(float)> show) {
    return Tween::Value(this, start, end, time, std::move(show)).Ease(Easing::OutQuad);
}

Tween ItemCountView::SetCountAnimation(int start, int end, float time) {
    if (!Owner()) return {};
    // Stored directly and written without SetCount's comparison, so the starting number appears
    // even if it was already the count.
    _count = start;
    UpdateItemCount();
    return Counting(static_cast<float>(start), static_cast<float>(end), time, [this](float value) {
        const int shown = static_cast<int>(std::nearbyint(value));
        // Many frames round to the same number. Counting from 0 to 3 bounces at most once for each
        // new number, not once per frame.
        if (shown == _count) return;
        Bounce();
        SetCount(shown);
    });
}

void ItemCountView::Bounce() {
    // A second bounce during the first would start from the enlarged scale: 1.1 times 1.1 gives
    // 1.21, and the text would come back to the wrong size.
    if (!count || _bounce.Active()) return;
    Object* text = count->Owner();
    _bounce = ScaleTween(text, text->Scale() * 1.1f, 0.1f).Ease(Easing::InOutQuad).BackAndForth(2);
}

// --- Opacity ---

void ItemCountView::SetAlphaText(float alpha, bool instant) {
    if (!count || count->color.a == alpha) return;
    _textAlpha.Kill();
    if (instant)
        count->color.a = alpha;
    else
        _textAlpha = FadeTween(count.Get(), alpha, std::abs(alpha - count->color.a) * TEXT_ALPHA_TIME);
}

void ItemCountView::SetAlpha(float value) {
    // Remembered as the start of the next SetAlphaAnimation. SetAlphaText does not change it.
    _alpha = value;
    if (count) count->color.a = value;
    if (icon) icon->color.a = value;
}

Tween ItemCountView::SetAlphaAnimation(float a, float time, std::optional<float> changeStart) {
    return Tween::Value(this, changeStart.value_or(_alpha), a, time,
                        [this](float value) { SetAlpha(value); });
}
