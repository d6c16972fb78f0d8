#pragma once

#include "ui/hud/menu/MenuScreen.h"

class Text;
class Wheel;
class WheelGame;

/// The wheel of fortune as a tab of the menu. The menu has no such tab at present. Until the player reaches
/// the level that unlocks the wheel, the tab shows the prizes, but no button to spin.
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
