#pragma once

#include "ui/framework/controls/buttons/ButtonText.h"

class Image;
struct ItemCount;

/// A button with a label and a picture: a price, a reward, a sign.
class ButtonTextIcon : public ButtonText {
    COMPONENT(ButtonTextIcon, ButtonText)
public:
    Image* Icon() const { return icon; }
    void SetIcon(Image* value);
    /// How many of which item.
    void SetItemCount(const ItemCount& ic);

protected:
    Ref<Image> icon;
};
