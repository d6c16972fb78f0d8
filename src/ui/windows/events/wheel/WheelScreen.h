#pragma once

#include "ui/hud/menu/MenuScreen.h"

class Text;
class Wheel;
class WheelGame;

/// The wheel of fortune as a tab, for a menu that has room for one. Before its level it can only be looked
/// at.
class WheelScreen final : public MenuScreen {
    COMPONENT(WheelScreen, MenuScreen)
public:
    void OnShow() override;

private:
    void ShowLocked();

    Ref<WheelGame> normalContainer;
    Ref<Object> noLevelContainer;
    Ref<Wheel> wheelNoLevel;
    Ref<Text> jackpotAmountFreeNotEnoughLevel, txtLevelNeed;
};
