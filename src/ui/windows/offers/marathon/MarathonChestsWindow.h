#pragma once

#include "profile/HeldItems.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class Image;
class MarathonChestView;
class TapToContinue;
class Text;

/// The present of the day, staged as a choice: whichever chest the player picks holds it, and the others show
/// what might have been. An advert multiplies it. There is no way out but to take it.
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
    HeldItems _held;
    Ref<TapToContinue> _prompt;
};
