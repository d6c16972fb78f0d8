#pragma once

#include "profile/HiddenRewards.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Image;
class MarathonChestView;
class TapToContinue;
class Text;

/// Gives the player a daily reward. The player opens one of three chests, and each of them would bring the
/// same reward. An advert may multiply it.
class MarathonChestsWindow final : public AbstractWindow {
    COMPONENT(MarathonChestsWindow, AbstractWindow)
public:
    static MarathonChestsWindow* Of();

private:
    void Init();
    void OnChestClick(MarathonChestView* chosen);
    Promise<> OpenChest(MarathonChestView* chosen);
    void ShowCloseVariants();
    void OnAdBtnClick();
    Promise<> Multiply();
    void CollectAndClose();
    void OnClose() override;

    Ref<Text> _title;
    std::vector<Ref<MarathonChestView>> _chests;
    Ref<Image> _shadow;
    Ref<Object> _buttons;
    Ref<BasicButton> _btnGet, _btnDouble;

    Ref<MarathonChestView> _selected;
    std::vector<ItemCount> _reward;
    HiddenRewards _held;
    Ref<TapToContinue> _prompt;
};
