#pragma once

#include "profile/HiddenRewards.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class ItemCountView;
class TapToContinue;
class Text;

/// Tells a player without a team, only once, why to join one and which reward that brings.
class CommunityJoinRewardWindow : public AbstractWindow {
    COMPONENT(CommunityJoinRewardWindow, AbstractWindow)
public:
    /// Opens the window if the player could join a first team now, and hasn't seen the window yet.
    static void Of();

private:
    void Init();

    Ref<ButtonText> _btnJoin;
    Ref<ItemCountView> _reward;
};

/// Shows the reward for joining a team for the first time. When the window closes, the menu's main tab opens,
/// and the reward flies to the counters there.
class CommunityJoinRewardCompleteWindow : public AbstractWindow {
    COMPONENT(CommunityJoinRewardCompleteWindow, AbstractWindow)
public:
    static CommunityJoinRewardCompleteWindow* Of(const std::vector<ItemCount>& reward, HiddenRewards held);

private:
    void Init();
    void OnClose() override;

    Ref<TapToContinue> _tap;
    Ref<Text> _whatNext;
    Ref<ItemCountView> _reward;
    std::vector<ItemCount> _items;
    HiddenRewards _held;
};
