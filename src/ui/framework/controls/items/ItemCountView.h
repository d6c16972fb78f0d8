#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

#include <optional>

class Image;
class Item;
class Text;

/// An item with a number: a reward, a price, a stack. The number can count up or down with small bounces.
/// Avatars and frames are shown as the player would wear them.
class ItemCountView : public Component {
    COMPONENT(ItemCountView, Component)
public:
    enum class ItemCountStyle {
        COMMON = 0,    ///< 5
        X = 1,         ///< x5
        PLUS = 2,      ///< +5
        SLASH = 3,     ///< 5/10
        INFINITY_ = 4, ///< ∞
        X_ON_TAPE = 5  ///< x5, on the ribbon if there is one
    };
    static constexpr const char* BASE_PATH = "img/"; ///< of icons that replace an item's own
    static constexpr float TEXT_ALPHA_TIME = 0.25f;

    ItemCountStyle CountStyle = ItemCountStyle::COMMON;
    bool HideIfNull = false;   ///< nothing is seen without an item; otherwise its place stays
    bool NoCountIfOne = false; ///< numbers up to 1 aren't shown

    ::Item* GetItem() const { return _item; }
    /// Resolved with the icon's picture.
    virtual Promise<Picture> SetItem(::Item* item, const std::string& replaceIconPath = "");
    /// What the player really gets: see ItemCount::CheckAlternatives.
    virtual Promise<Picture> SetItemCount(const ItemCount& value, std::string replaceIconPath = "");
    void SetItemWithoutImage(::Item* item);
    ItemCount GetItemCount() const;

    int Count() const { return _count; }
    virtual void SetCount(int c);
    /// The second number of SLASH.
    void SetCount2(int c);
    virtual std::string GetCountText() const;
    virtual void UpdateItemCount();
    virtual void UpdateCountVisibility();
    /// Number and icon stand side by side again at once.
    void ForceCountRebuildLayout();
    void RemoveReplaceIcon() { _replaceIconPath.clear(); }

    void SetAlphaText(float alpha, bool instant);
    float Alpha() const { return _alpha; }
    void SetAlpha(float value);
    Tween SetAlphaAnimation(float a, float time, std::optional<float> changeStart = {});
    virtual Tween SetCountAnimation(int start, int end, float time);

    Image* Icon() const { return icon; }
    Text* CountField() const { return count; }

    /// The player with this avatar or frame; null where there is no such view.
    static Object* GetExtraForProfileItem(const ::Item* item, Object* parent);

protected:
    /// Counts in whole steps; `show` gets each once.
    Tween Counting(float start, float end, float time, std::function<void(float)> show);

    Ref<Image> icon;
    Ref<Text> count;
    Service<::Item> _item;
    int _count = 0;
    int _count2 = 0;
    std::string _replaceIconPath;

private:
    void Clear();
    void Bounce();

    Ref<Object> _extra;
    bool _wasCountSet = false;
    Tween _textAlpha;
    Tween _bounce;
    float _alpha = 1;
};
ENUM_NAMES(ItemCountView::ItemCountStyle, ENUM_NAME(COMMON), ENUM_NAME(X), ENUM_NAME(PLUS), ENUM_NAME(SLASH),
           {4, "INFINITY"}, ENUM_NAME(X_ON_TAPE));
