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

/// Shows an item with a number, such as a reward or a price. An avatar or frame is shown together with the
/// player's present frame or avatar.
class ItemCountView : public Component {
    COMPONENT(ItemCountView, Component)
public:
    enum class ItemCountStyle {
        COMMON = 0,    ///< shows the number as "5"
        X = 1,         ///< shows the number as "x5"
        PLUS = 2,      ///< shows the number as "+5"
        SLASH = 3,     ///< shows two numbers, as in "5/10"
        INFINITY_ = 4, ///< shows "∞" in place of the number
        X_ON_TAPE = 5  ///< shows the number as "x5", on a ribbon if the view has one
    };
    static constexpr const char* BASE_PATH = "img/"; ///< the folder of icons that replace an item's own
    static constexpr float TEXT_ALPHA_TIME = 0.25f;

    ItemCountStyle CountStyle = ItemCountStyle::COMMON;
    /// True to deactivate the icon and the number when `SetItemCount` gets no item; false to only empty them.
    bool HideIfNull = false;
    bool NoCountIfOne = false; ///< true to hide numbers below 2

    ::Item* GetItem() const { return _item; }
    virtual Promise<Picture> SetItem(::Item* item, const std::string& replaceIconPath = "");
    /// Shows an item and its number, or what the player really gets in its place: see
    /// ItemCount::CheckAlternatives.
    virtual Promise<Picture> SetItemCount(const ItemCount& value, std::string replaceIconPath = "");
    void SetItemWithoutImage(::Item* item);
    ItemCount GetItemCount() const;

    int Count() const { return _count; }
    virtual void SetCount(int c);
    /// Sets the second number of the style SLASH: the 10 in "5/10".
    void SetCount2(int c);
    virtual std::string GetCountText() const;
    virtual void UpdateItemCount();
    virtual void UpdateCountVisibility();
    /// Updates the layout around the number at once, and not only before the next drawing.
    void ForceCountRebuildLayout();
    void RemoveReplaceIcon() { _replaceIconPath.clear(); }

    void SetAlphaText(float alpha, bool instant);
    float Alpha() const { return _alpha; }
    void SetAlpha(float value);
    Tween SetAlphaAnimation(float a, float time, std::optional<float> changeStart = {});
    virtual Tween SetCountAnimation(int start, int end, float time);

    Image* Icon() const { return icon; }
    Text* CountField() const { return count; }

    /// Creates a view of the player's picture with this avatar or frame. Null if there is no template for it.
    static Object* GetExtraForProfileItem(const ::Item* item, Object* parent);

protected:
    /// Animates a number from `start` to `end`, and calls `show` in each frame with the present value, which
    /// has fractions.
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
