#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Item;
class Text;
class UIChipView;

/// Presents an item that the player can use from now on, such as a booster.
class UnlockBoostWindow : public AbstractWindow {
    COMPONENT(UnlockBoostWindow, AbstractWindow)

public:
    /// Opens the window. `scale` is the scale of the picture.
    static UnlockBoostWindow* Of(const Item* boost, Vector3 scale = {1, 1, 1});

protected:
    void OnClose() override;

private:
    void Init(const Item* item, Vector3 scale);

    Ref<Text> _title, _subTitle, _desc, _count;
    Ref<UIChipView> _boost;
    Ref<ButtonText> _btn;
    const Item* _item = nullptr;
};
