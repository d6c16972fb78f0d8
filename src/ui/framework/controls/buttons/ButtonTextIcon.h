#pragma once

#include "ui/framework/controls/buttons/ButtonText.h"

class Image;
struct ItemCount;

/// A button with a label and a picture, such as a price and a coin.
class ButtonTextIcon : public ButtonText {
    COMPONENT(ButtonTextIcon, ButtonText)
public:
    Image* Icon() const { return icon; }
    void SetIcon(Image* value);
    /// Shows the item's picture, and the number of items as the label.
    void SetItemCount(const ItemCount& ic);

protected:
    Ref<Image> icon;
};
