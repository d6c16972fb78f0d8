#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Item;
class Text;
class UIChipView;

/// Presents a booster, or a piece for a better bomb, that the player can use from now on. When the window
/// closes, a picture of it flies off, with the number that the player has.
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
