#pragma once

#include "config/items/ItemCount.h"
#include "engine/time/DelayedCall.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class Image;
class Text;

/// A bubble that is visible while the player presses a picture. Several pictures can share one bubble,
/// because each press fills it anew.
class SimpleMouseDownHint : public Component {
    COMPONENT(SimpleMouseDownHint, Component)

public:
    void SetForTarget(Image* image, Object* anchor, Callback<> fill = {});
    void Show(const Object* anchor, const Callback<>& fill = {});
    void Hide(bool instantly = false);

protected:
    /// Seconds from the release of the picture until the bubble fades out.
    virtual float HideDelay() const { return 0; }

private:
    void OnRelease();

    Tween _alphaTween;
    DelayedCall _waitHide;
};

/// A bubble with a text. Its template is Kit/HoldTextHint.
class HoldTextHint : public SimpleMouseDownHint {
    COMPONENT(HoldTextHint, SimpleMouseDownHint)

public:
    void SetForTarget(Image* image, Object* anchor, std::string text);
    void SetText(const std::string& text) const;

private:
    float HideDelay() const override { return 0.4f; }

    Ref<Text> _textAbout;
};

/// A bubble with items. Its template is Kit/MoreItemsHint.
class MoreItemsHint : public SimpleMouseDownHint {
    COMPONENT(MoreItemsHint, SimpleMouseDownHint)

public:
    void SetForTarget(Image* image, Object* anchor, std::vector<ItemCount> counts);
    void SetItems(const std::vector<ItemCount>& counts);

private:
    float HideDelay() const override { return 0.4f; }

    Ref<ItemCountViewWithTape> _itemTemplate;
    PrototypeList<ItemCountViewWithTape> _views;
};
