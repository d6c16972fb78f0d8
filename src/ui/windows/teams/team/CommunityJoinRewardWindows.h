#pragma once

#include "profile/HeldItems.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class ItemCountView;
class TapToContinue;
class Text;

/// Tells a player without a team, once, what one is good for.
class CommunityJoinRewardWindow : public AbstractWindow {
    COMPONENT(CommunityJoinRewardWindow, AbstractWindow)
public:
    /// Decides by itself whether to show.
    static void Of();

private:
    void Init();

    Ref<ButtonText> _btnJoin;
    Ref<ItemCountView> _reward;
};

/// The present for the first team. It flies to the counters when the menu is back on its main tab.
class CommunityJoinRewardCompleteWindow : public AbstractWindow {
    COMPONENT(CommunityJoinRewardCompleteWindow, AbstractWindow)
public:
    static CommunityJoinRewardCompleteWindow* Of(const std::vector<ItemCount>& reward, HeldItems held);

private:
    void Init();
    void OnClose() override;

    Ref<TapToContinue> _tap;
    Ref<Text> _whatNext;
    Ref<ItemCountView> _reward;
    std::vector<ItemCount> _items;
    HeldItems _held;
};
