#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class Item;
class Text;
class UIChipView;

/// Presents a booster that the player may use from now on. Those that the player already holds fly off when
/// it closes.
class UnlockBoostWindow : public AbstractWindow {
    COMPONENT(UnlockBoostWindow, AbstractWindow)

public:
    /// The scale is that of its picture.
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
