#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

class ButtonTextIcon;
class ButtonTextIconTimer;

/// A button that asks the team for lives or for pieces of a collection, or counts down until the player may
/// ask again. If the player has no team, the button opens the teams' tab.
class ChatItemRequestBtn : public Component {
    COMPONENT(ChatItemRequestBtn, Component)
public:
    /// True if the pause after the last request is over, and the player has few enough unused gifts from the
    /// team.
    static bool IsReady(bool forLives);

    /// Sets the button's text and the item to ask for. Without an item, the button is hidden.
    void Init(const std::string& text, const ItemCount* itemCount);
    void Refresh();

private:
    Promise<> OnSendRequestClick();

    Ref<ButtonTextIcon> btnMain;
    Ref<ButtonTextIconTimer> btnWithTimer;
    Ref<Object> alarm;
    std::vector<Ref<class Image>> itemIcons;

    ItemCount _itemCount;
    bool _isLive = false;
};
