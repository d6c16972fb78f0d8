#pragma once

#include "profile/HiddenRewards.h"
#include "ui/framework/windows/AbstractWindow.h"

class AutoFlowLayoutStuffer;
class ButtonText;
class Image;
class Text;
class UIChipCountView;

/// A simple list of rewards, which fly to the HUD when the window closes.
class YouGotWindow final : public AbstractWindow {
    COMPONENT(YouGotWindow, AbstractWindow)

public:
    /// Opens the window. If `specialIcon` isn't empty, this picture replaces that of the coins.
    static YouGotWindow* Of(const std::vector<ItemCount>& items, const std::string& specialIcon = "");

    void OnDestroyed() override;

    /// A part of the window for items that last for a time, such as endless lives.
    struct TimePlate {
        Ref<Object> plate;
        Ref<Object> row;
        Ref<Text> time;

        RECORD(TimePlate);
    };

private:
    void OnClose() override;
    void Init(const std::vector<ItemCount>& items, const std::string& specialIcon);
    void ShowMoney(const ItemCount& coins, const std::string& specialIcon);
    void ShowItem(const ItemCount& item);
    void ShowTime(const ItemCount& item, const TimePlate& on);
    void Fill(UIChipCountView* chip, const ItemCount& item);

    Ref<ButtonText> buttonConfirm;
    Ref<Text> titleText;
    Ref<Object> moneyHolder;
    Ref<Image> packIcon;
    Ref<Text> packAmount;
    Ref<AutoFlowLayoutStuffer> itemsStuffer;
    TimePlate eternalBoosts;
    TimePlate eternalLives;
    Ref<UIChipCountView> chipTemplate;

    std::vector<std::pair<ItemCount, Ref<Object>>> _views;
    HiddenRewards _held;
};
