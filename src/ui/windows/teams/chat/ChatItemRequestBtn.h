#pragma once

#include "config/items/ItemCount.h"
#include "engine/core/Promise.h"
#include "engine/scene/Component.h"

class ButtonTextIcon;
class ButtonTextIconTimer;

/// Asks the team for lives or for pieces of a collection, or counts down until that may be done again. A
/// player without a team is led to the teams.
class ChatItemRequestBtn : public Component {
    COMPONENT(ChatItemRequestBtn, Component)
public:
    /// Nothing keeps the player from asking now.
    static bool IsReady(bool forLives);

    /// Without an item the button isn't seen.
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
